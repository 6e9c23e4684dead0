#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

/// It happens a second after a screen was closed, in the middle of the game.
void FreesAnAssetBesideLabels(benchmark::State& state) {
    ResetGlobals();
    for (int i = 0; i < state.range(0); ++i) SceneObject::Create("label").Add<Label>();
    for (int i = 0; i < 1000; ++i) NewAsset<TextAsset>("text");
    for (auto _ : state) {
        NewAsset<TextAsset>("text").GiveUp();
        UnloadUnusedAssets();
    }
    ResetGlobals();
}
BENCHMARK(FreesAnAssetBesideLabels)->Arg(1000)->Arg(10'000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
