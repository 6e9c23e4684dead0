#include "../Allocations.h"
#include "scripting/formulas/FormulaModel.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

/// Effects evaluate their formulas at every hit and in every frame, so that must not allocate.
void EvaluateFormula(benchmark::State& state) {
    const FormulaModel formula("-max(Stat_Damage * (1 + ChargeTimeNormalized) ^ 2, 10) * if(DoTStacks > 2, 1.5, 1)");
    formula.Compile();
    int64_t allocated = 0;
    for (auto _ : state) {
        const int64_t before = allocations;
        benchmark::DoNotOptimize(formula.Evaluate([](const std::string& name) { return float(name.size()); }));
        allocated += allocations - before;
    }
    state.counters["allocations"] = double(allocated);
    if (allocated > 0) state.SkipWithError("evaluating a formula has allocated");
}
BENCHMARK(EvaluateFormula);

}  // namespace
}  // namespace game
