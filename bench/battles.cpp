// Whole battles a second on one core, with eight cards of the sample data a side, and how many of
// their steps allocate memory. The aim is that they do so only for new cards and lent skills.

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "base/Files.h"
#include "bench/FullBattle.h"
#include "config/ConfigManager.h"
#include "config/TextStrings.h"
#include "tools/battle/BattleRun.h"

namespace {
int64_t allocations = 0;
}

[[gnu::noinline]] void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace kelvara {
namespace {

std::vector<BattleInputs> setups() {
  Files::instance().setSearchPaths({PROJECT_DIR "/sample/data"});
  TextStrings::init();  // some tables refer to texts
  ConfigManager::instance().loadConfig("");
  std::vector<BattleInputs> all;
  for (uint32_t number = 0; number < 100; ++number)
    all.emplace_back(BattleInputs{fullBattle(number)}).live = true;
  return all;
}

void WholeBattles(benchmark::State& state) {
  const std::vector<BattleInputs> all = setups();
  int64_t battles = 0, steps = 0, stepsThatAllocate = 0;
  for ([[maybe_unused]] auto _ : state) {
    BattleRun run([](const BattleRun&, const GameEvent&) {});
    run.start(all[battles++ % all.size()]);
    for (bool over = false; !over && run.steps < kMostBattleSteps;) {
      const int64_t before = allocations;
      over = run.step();
      stepsThatAllocate += allocations > before;
    }
    steps += run.steps;
  }
  using benchmark::Counter;
  state.counters["battles"] = Counter(static_cast<double>(battles), Counter::kIsRate);
  state.counters["steps per battle"] = Counter(static_cast<double>(steps), Counter::kAvgIterations);
  state.counters["steps that allocate"] =
      Counter(static_cast<double>(stepsThatAllocate), Counter::kAvgIterations);
}
BENCHMARK(WholeBattles);

}  // namespace
}  // namespace kelvara

BENCHMARK_MAIN();
