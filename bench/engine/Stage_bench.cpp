#include "engine/assets/Resources.h"
#include "engine/base/Global.h"
#include "engine/draw/Shot.h"
#include "engine/frame/Frame.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/DrawCall.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/window/Screen.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

const LayerName layers[] = {{8, "Ground"}, {9, "Obstacle"}};

/// A level with 40 figures that move, an effect for each fourth of them, and a bar above each.
Camera& SetUpBattle() {
    ResetGlobals();
    GetInput().Resize(720, 1280);
    AddAssetFolder("assets");
    Clone(*LoadAsset<SceneObject>("Levels/Meadow"));
    auto& camera = SceneObject::Create("camera").Add<Camera>();
    camera.GetSceneObject().SetPosition({0, 12, -16});
    camera.GetSceneObject().LookAt({0, 0, 2});

    auto& root = SceneObject::Create("root");
    root.Add<UIRoot>();
    auto& green = NewAsset<Texture>("green", 1, 1);
    green.Fill(Colour::green);
    for (int i = 0; i < 40; ++i) {
        const bool isHero = i < 20;
        SceneObject& figure =
            Clone(*LoadAsset<SceneObject>("StandIns/Figures/" + std::string(isHero ? "P" : "M") + std::to_string(i)));
        figure.SetPosition({i % 5 * 1.5f - 3, 0, i / 5 * 1.8f - 5});
        figure.SetAngles({0, isHero ? 0 : 180, 0});
        figure.Get<Animator>()->SetInteger("State", i % 2 ? 1 : 9);
        if (i % 4 == 0) Clone(*LoadAsset<SceneObject>("StandIns/Effects/fx_loop" + std::to_string(i)), &figure);

        auto& bar = SceneObject::Create("bar", &root).Add<TextureWidget>();
        bar.SetTexture(&green);
        bar.SetSize(60, 8);
        bar.GetSceneObject().SetPosition(UIRoot::ToWorld(camera.WorldToScreen(figure.GetPosition() + worldUp * 2.2f)));
    }
    RunFrames(10);
    return camera;
}

/// A whole frame, with the processor time of the driver's threads. Run it from the repository.
void DrawsABattle(benchmark::State& state) {
    SetUpBattle();
    TakeScreenshot();
    for (auto _ : state) {
        RunFrame(1 / 60.0f);
        benchmark::DoNotOptimize(TakeScreenshot());
    }
}
BENCHMARK(DrawsABattle)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

/// Our own share of that frame: all that happens before the driver is called. It should stay under a tenth.
void PreparesABattle(benchmark::State& state) {
    const Camera& camera = SetUpBattle();
    for (auto _ : state) {
        RunFrame(1 / 60.0f);
        benchmark::DoNotOptimize(Shot::Take(camera));
        benchmark::DoNotOptimize(Shot::TakeOfScreenTrees(camera.GetAspect()));
        benchmark::DoNotOptimize(GetDrawCalls());
    }
}
BENCHMARK(PreparesABattle)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
