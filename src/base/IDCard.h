#pragma once

#include <optional>
#include <string_view>

/// Chinese identity numbers (GB 11643): 6 digits for the area, 8 for the date of birth, 3 for the
/// sequence, and a check character.
namespace kelvara::IDCard {

constexpr size_t kLength = 18;
constexpr int kAdult = 18;

/// 0 for a valid number; -3 for a wrong check character, -4 for a wrong date, -1 for anything else.
int isRight(std::string_view id);
bool birthdayIsRight(std::string_view id);
/// The number of days in a month; -1 when there is no such month.
int getDay(int year, int month);
/// The age reached this year, even if the birthday is still to come; nothing when the year of birth
/// isn't a number.
std::optional<int> getAge(std::string_view id);
/// 0 for an adult, -2 for a minor, -1 when the number isn't valid.
int isGamePermission(std::string_view id);

}  // namespace kelvara::IDCard
