#include "scripting/formulas/FormulaModel.h"

#include <atomic>
#include <benchmark/benchmark.h>
#include <cstdlib>
#include <new>

static std::atomic<int64_t> allocations = 0;

void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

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
