/*
 * Compares the cost of a frame and of the draw calls on a screen that stays as it is with the cost
 * when all labels get new texts. Screen builds the widgets in the global scene and clears it again
 * when it goes out of scope, so each benchmark starts from an empty one. An empty frame gives the
 * base to subtract.
 */
#include "engine/base/Global.h"
#include "engine/frame/Frame.h"
#include "engine/ui/widgets/DrawCall.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/UIRoot.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

/// A screen of 1,000 widgets: rows with a background that is anchored to them, an icon and two labels.
struct Screen {
    Screen() {
        ResetGlobals();
        auto& root = SceneObject::Create("root");
        root.Add<UIRoot>();
        auto& window = SceneObject::Create("window", &root);
        window.Add<Panel>();
        for (int i = 0; i < 200; ++i) {
            auto& row = SceneObject::Create("row", &window);
            row.SetLocalPosition({i % 4 * 180 - 270, i / 4 * 24 - 600, 0});
            row.Add<Widget>().SetSize(170, 22);
            auto& background = SceneObject::Create("background", &row).Add<Sprite>();
            background.SetSpriteName("row");
            background.SetAnchor(&row);
            SceneObject::Create("icon", &row).Add<Sprite>().SetSpriteName("icon");
            for (int j = 0; j < 2; ++j) {
                auto& label = SceneObject::Create("label", &row).Add<Label>();
                label.SetText("Lv. 42 攻击力");
                labels.push_back(&label);
            }
        }
        // Work that is done once for new widgets happens here, so that the loops measure a screen
        // that has settled.
        RunFrames(2);
        GetDrawCalls();
    }
    ~Screen() { ResetGlobals(); }

    void ChangeLabels() {
        ++round;
        // Label i shows round + i, so its number grows by one with each call and differs from the
        // one before: label 5 goes from 6 to 7.
        for (size_t i = 0; i < labels.size(); ++i) labels[i]->SetText("Lv. " + std::to_string(round + i) + " 攻击力");
    }

    // Not owned: the labels belong to the scene and may be used until the globals are reset.
    std::vector<Label*> labels;
    size_t round = 0;
};

/// What a frame costs by itself, without any object.
void EmptyFrame(benchmark::State& state) {
    ResetGlobals();
    for (auto _ : state) RunFrame(0.016f);
}
BENCHMARK(EmptyFrame)->Unit(benchmark::kMicrosecond);

void IdleFrame(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) RunFrame(0.016f);
}
BENCHMARK(IdleFrame)->Unit(benchmark::kMicrosecond);

void FrameWithChangedLabels(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) {
        screen.ChangeLabels();
        RunFrame(0.016f);
    }
}
BENCHMARK(FrameWithChangedLabels)->Unit(benchmark::kMicrosecond);

// No frame runs between the calls, so this is the price of asking for draw calls when nothing has
// changed.
void DrawIdle(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) benchmark::DoNotOptimize(GetDrawCalls());
}
BENCHMARK(DrawIdle)->Unit(benchmark::kMicrosecond);

// The time includes setting the 400 texts, not just the draw calls that follow.
void DrawWithChangedLabels(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) {
        screen.ChangeLabels();
        benchmark::DoNotOptimize(GetDrawCalls());
    }
}
BENCHMARK(DrawWithChangedLabels)->Unit(benchmark::kMicrosecond);

}  // namespace
