/*
 * Measures the cache that tells widgets when values of the player's data change. Player builds the
 * data and binds widgets to paths in it, but the benchmarks themselves decide when the data goes
 * into the cache. They cover small pushes into a full cache, the first large merge, and the
 * binding and release of a screen's widgets.
 */
#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <benchmark/benchmark.h>
#include <memory>
#include <vector>

namespace game {
namespace {

int64_t updates = 0;

struct Widget : IDataLookup {
    // Does no more than count, so the time is that of the cache and not of its listeners.
    void OnLookupUpdate(const std::string&, const Value&) override { ++updates; }
};

/// A player with heroes of a hundred values each, some of which are on the screen.
struct Player {
    Player(int64_t leaves, int64_t widgetCount) {
        ResetGlobals();
        // 100,000 leaves give 1,000 heroes. There must be at least 100 leaves, or the division by
        // heroes below is one by zero.
        const int64_t heroes = leaves / 100;
        Table all;
        for (int64_t hero = 0; hero < heroes; ++hero) {
            Table values;
            for (int i = 0; i < 100; ++i) values.Set("value" + ToText(i), i);
            all.Set(ToText(hero), values);
        }
        data = {{"heroes", all}};
        for (int64_t i = 0; i < widgetCount; ++i) {
            // Goes through all heroes before it takes their next value. With 1,000 heroes, widget
            // 1234 is bound to heroes.234.value1.
            const std::string path = "heroes." + ToText(i % heroes) + ".value" + ToText(i / heroes);
            DataLookupsCache::Instance().AddLookup(path, *widgets.emplace_back(std::make_unique<Widget>()));
        }
    }
    // Runs before the members are destroyed, so the widgets are still alive while the globals are
    // reset.
    ~Player() { ResetGlobals(); }

    Table data;
    std::vector<std::unique_ptr<Widget>> widgets;
};

/// What the server says when ten values have changed.
Table Push(int64_t round) {
    Table changed;
    // The offsets run from 0 to 873, below 1000, so the ten heroes differ: round 950 starts with
    // 950, 47 and 144. The round is the new value, so a hero who comes up again gets a different
    // one. At least 1,000 heroes are needed for all of them to exist.
    for (int64_t i = 0; i < 10; ++i) changed.Set(ToText((round + i * 97) % 1000), Table{{"value0", round}});
    return {{"heroes", changed}};
}

/// Must cost the same however much the player has, and however many widgets are bound.
void PushTenValues(benchmark::State& state) {
    const Player player(state.range(0), state.range(1));
    auto& cache = DataLookupsCache::Instance();
    cache.CacheData(player.data);
    // Set back after the first merge, so that just the updates caused by pushes count.
    updates = 0;
    int64_t round = 0;
    for (auto _ : state) cache.CacheData(Push(++round));
    // The average for one push. In the three sizes below each pushed value has exactly one widget
    // bound to it.
    state.counters["updates"] = benchmark::Counter(static_cast<double>(updates), benchmark::Counter::kAvgIterations);
}
BENCHMARK(PushTenValues)
    ->ArgNames({"leaves", "widgets"})
    ->Args({100'000, 2'000})
    ->Args({1'000'000, 2'000})
    ->Args({1'000'000, 20'000})
    ->Unit(benchmark::kMicrosecond);

/// The first merge after the login.
void MergeLogin(benchmark::State& state) {
    const Player player(state.range(0), 2'000);
    auto& cache = DataLookupsCache::Instance();
    for (auto _ : state) {
        cache.CacheData(player.data);
        state.PauseTiming();
        // Removes the heroes while the clock stands still, so that the next merge again starts
        // without them.
        cache.CacheData({{"heroes", nullptr}});
        state.ResumeTiming();
    }
}
BENCHMARK(MergeLogin)->ArgName("leaves")->Arg(100'000)->Unit(benchmark::kMillisecond);

void OpenAndCloseAScreen(benchmark::State& state) {
    const Player player(100'000, 2'000);
    for (auto _ : state) {
        // Destroyed at the end of each iteration, within the timing: that is the closing of the
        // screen.
        std::vector<std::unique_ptr<Widget>> widgets;
        for (int i = 0; i < 200; ++i) {
            widgets.push_back(std::make_unique<Widget>());
            // The player's own widgets are bound to these 200 paths already, so each path gets a
            // second one here.
            DataLookupsCache::Instance().AddLookup("heroes." + ToText(i) + ".value0", *widgets.back());
        }
    }
}
BENCHMARK(OpenAndCloseAScreen)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
