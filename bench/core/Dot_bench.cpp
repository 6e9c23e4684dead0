/*
 * Times how values are read from a parsed reply by dotted paths, and counts the heap allocations
 * made on the way. The reply is parsed once ahead of the loop; each iteration then does eight
 * reads of different kinds and adds the growth of the shared counter.
 */
#include "../Allocations.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"

#include <benchmark/benchmark.h>

namespace QZ {
namespace {

/// Reply handlers read thousands of values this way, so reading must not allocate.
void ReadPaths(benchmark::State& state) {
    const Value reply = JSON::Parse(R"({"result": {"user": {"wallet": {"gold": 1234567, "rate": 0.30000000000000004},
        "name": "a name that is longer than others", "open": true}, "heroes": [{"id": "17"}, {"id": 18}]}})");
    Dot::EmptyObject();  // made at its first use
    int64_t made = 0;
    for (auto _ : state) {
        const int64_t before = allocations;
        benchmark::DoNotOptimize(Dot::Integer("result.user.wallet.gold", reply, 0));
        benchmark::DoNotOptimize(Dot::Double("result.user.wallet.rate", reply, 0));
        benchmark::DoNotOptimize(Dot::Bool("result.user.open", reply, false));
        benchmark::DoNotOptimize(Dot::Find("result.user.name", reply).As<std::string>());
        benchmark::DoNotOptimize(Dot::Long("result.heroes.1.id", reply, 0));
        // The id is the text "17" here but the number 18 above, and the index is written in the
        // other style, so both forms are covered.
        benchmark::DoNotOptimize(Dot::Integer("result.heroes[0].id", reply, 0));
        benchmark::DoNotOptimize(Dot::Array("result.heroes", reply));
        // No member has this name, so a search that finds nothing is measured too.
        benchmark::DoNotOptimize(Dot::Object("result.missing", reply));
        made += allocations - before;
    }
    // The factor must equal the number of reads in the loop.
    state.SetItemsProcessed(state.iterations() * 8);
    state.counters["allocations"] = static_cast<double>(made);
}
BENCHMARK(ReadPaths);

}  // namespace
}  // namespace QZ
