// Writing and reading 10,000 cards through their field list, against a hand-written loop with the
// same bounds checks and appends. The aim is at most 1.2 times as long.

#include "base/Fields.h"

#include "bench/Ratio.h"
#include "model/Card.h"

namespace kelvara {
namespace {

/// 10,000 cards don't fit into one package.
constexpr int kPackages = 4, kCardsInEach = 2500;
constexpr size_t kCardBytes = 60;

using Cards = std::vector<Card>;

Cards someCards() {
  Cards cards;
  for (int32_t i = 1; i <= kCardsInEach; ++i)
    cards.push_back({int64_t{i} << 20, i % 400, 1.0f * i, 2.0f * i, i % 60, i * 7, i % 6, i % 9,
                     i % 300, i % 50, i % 20, i % 4, i % 100, int16_t(i % 2), int16_t(i % 3)});
  return cards;
}

void writeByHand(const Cards& cards, SocketPackage& out) {
  const auto count = static_cast<uint32_t>(cards.size());
  out.write(&count, 4);
  for (const Card& card : cards) {
    out.write(&card.uid, 8);
    out.write(&card.id, 4);
    out.write(&card.attack, 4);
    out.write(&card.hp, 4);
    out.write(&card.level, 4);
    out.write(&card.exp, 4);
    out.write(&card.stars, 4);
    out.write(&card.locked, 2);
    out.write(&card.bless, 4);
    out.write(&card.lucky, 4);
    out.write(&card.inscription, 4);
    out.write(&card.rune, 4);
    out.write(&card.skin, 4);
    out.write(&card.evolve, 4);
    out.write(&card.extraFlag, 2);
  }
}

bool readByHand(Cards& cards, SocketPackageIn& in) {
  int32_t count = 0;
  if (!in.read(&count, 4)) return false;
  cards.clear();
  cards.reserve(std::min<size_t>(std::max(count, 0), in.left() / kCardBytes));
  for (; count > 0; --count) {
    Card& card = cards.emplace_back();
    if (!(in.read(&card.uid, 8) && in.read(&card.id, 4) && in.read(&card.attack, 4) &&
          in.read(&card.hp, 4) && in.read(&card.level, 4) && in.read(&card.exp, 4) &&
          in.read(&card.stars, 4) && in.read(&card.locked, 2) && in.read(&card.bless, 4) &&
          in.read(&card.lucky, 4) && in.read(&card.inscription, 4) && in.read(&card.rune, 4) &&
          in.read(&card.skin, 4) && in.read(&card.evolve, 4) && in.read(&card.extraFlag, 2))) {
      cards.pop_back();
      return false;
    }
  }
  return true;
}

void Write(benchmark::State& state) {
  const Cards cards = someCards();
  SocketPackage byList, byHand;
  create(cards, byList);
  writeByHand(cards, byHand);
  if (byList.bytes() != byHand.bytes())
    return state.SkipWithError("the field list and the loop write different bytes");

  const auto all = [&](auto write) {
    return [&cards, write] {
      for (int i = 0; i < kPackages; ++i) {
        SocketPackage package;
        write(cards, package);
        benchmark::DoNotOptimize(package);
      }
    };
  };
  compare(state, all(create<Cards>), all(writeByHand));
}

void Read(benchmark::State& state) {
  const Cards cards = someCards();
  SocketPackage written;
  create(cards, written);
  for (const auto read : {parse<Cards>, readByHand}) {
    SocketPackageIn package(written.bytes(), true);
    if (Cards back; !read(back, package) || back != cards)
      return state.SkipWithError("the cards can't be read back as they were written");
  }

  const auto all = [&](auto read) {
    return [&written, read] {
      for (int i = 0; i < kPackages; ++i) {
        SocketPackageIn package(written.bytes(), true);
        Cards back;
        read(back, package);
        benchmark::DoNotOptimize(back);
      }
    };
  };
  compare(state, all(parse<Cards>), all(readByHand));
}

BENCHMARK(Write)->Unit(benchmark::kMicrosecond);
BENCHMARK(Read)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace kelvara

BENCHMARK_MAIN();
