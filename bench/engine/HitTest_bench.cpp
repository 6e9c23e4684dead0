#include "engine/base/Global.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/events/HitTest.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

/// What a mouse costs in each frame: the search for what lies below it, on a screen of 1,000 widgets of which each
/// third can be touched.
void FindsWhatLiesBelowTheMouse(benchmark::State& state) {
    ResetGlobals();
    auto& root = SceneObject::Create("root");
    root.Add<UIRoot>();
    for (int i = 0; i < 1000; ++i) {
        auto& object = SceneObject::Create("widget", &root);
        object.SetLocalPosition({i % 20 * 36 - 360, i / 20 * 25 - 625, 0});
        object.Add<Widget>().SetSize(36, 25);
        if (i % 3 == 0) object.Add<BoxCollider>().size = {36, 25, 0};
    }
    for (auto _ : state) benchmark::DoNotOptimize(FindHit({360, 640}, ControlScheme::Mouse));
}
BENCHMARK(FindsWhatLiesBelowTheMouse)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
