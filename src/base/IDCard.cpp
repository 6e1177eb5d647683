#include "base/IDCard.h"

#include <charconv>
#include <chrono>

#include "base/DateTime.h"

namespace kelvara::IDCard {

namespace {

constexpr size_t kYear = 6, kMonth = 10, kDay = 12;  // where they begin

std::optional<int> numberAt(std::string_view id, size_t start, size_t digits) {
  if (id.size() < start + digits) return {};
  const char* end = id.data() + start + digits;
  unsigned number = 0;
  if (std::from_chars(end - digits, end, number).ptr != end) return {};
  return number;
}

char checkCharacter(std::string_view id) {
  constexpr int kWeights[] = {7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2};
  int sum = 0;
  for (size_t i = 0; i < std::size(kWeights); ++i) sum += (id[i] - '0') * kWeights[i];
  return "10X98765432"[(sum % 11 + 11) % 11];
}

}  // namespace

int isRight(std::string_view id) {
  if (id.size() != kLength) return -1;
  if ((id.back() == 'x' ? 'X' : id.back()) != checkCharacter(id)) return -3;
  if (!birthdayIsRight(id)) return -4;
  return id.find_first_not_of("0123456789xX") == id.npos ? 0 : -1;
}

bool birthdayIsRight(std::string_view id) {
  const int year = numberAt(id, kYear, 4).value_or(0), day = numberAt(id, kDay, 2).value_or(0);
  return year > 0 && day > 0 && day <= getDay(year, numberAt(id, kMonth, 2).value_or(0));
}

int getDay(int year, int month) {
  if (month < 1 || month > 12) return -1;
  return static_cast<int>(unsigned{(std::chrono::year(year) / month / std::chrono::last).day()});
}

std::optional<int> getAge(std::string_view id) {
  const std::optional<int> born = numberAt(id, kYear, 4);
  return born ? std::optional(DateTime::now().year - *born) : std::nullopt;
}

int isGamePermission(std::string_view id) {
  if (isRight(id) < 0) return -1;
  return getAge(id) < kAdult ? -2 : 0;
}

}  // namespace kelvara::IDCard
