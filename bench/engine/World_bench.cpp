/*
 * Measures what the scene adds to plain work. Two benchmarks use the same scene of 10,000 idle
 * components, one calling them in a bare loop and the other running a frame, so the two times can
 * be compared directly. The third clones and destroys a tree of objects whose components have
 * members to copy.
 */
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Frame.h"
#include "engine/scene/World.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

constexpr int kComponents = 10'000;

class Idle : public Component {
    DESCRIBE(Idle, Component)
public:
    // Empty, so that what is measured is reaching the component and not its work.
    void OnFrame() override {}
};
DESCRIBE_MEMBERS(Idle)

class Item : public Component {
    DESCRIBE(Item, Component)
public:
    // Too long for the buffer inside a std::string, so each copy has to allocate.
    std::string label = "a label that is longer than a short one";
    int count = 0;
    float price = 1.5f;
    Vec3 place;
    Ref<SceneObject> icon;
};
DESCRIBE_MEMBERS(Item, label, count, price, place, icon)

std::vector<Idle*> MakeIdleScene() {
    ResetGlobals();
    std::vector<Idle*> components;
    for (int i = 0; i < kComponents; ++i) components.push_back(&SceneObject::Create("object").Add<Idle>());
    return components;
}

// The frame should take at most three times as long as the plain calls.

void CallsVirtualFunctionsInALoop(benchmark::State& state) {
    const std::vector<Idle*> components = MakeIdleScene();
    for (auto _ : state) {
        for (Component* component : components) component->OnFrame();
    }
}
BENCHMARK(CallsVirtualFunctionsInALoop)->Unit(benchmark::kMicrosecond);

void RunsAnIdleFrame(benchmark::State& state) {
    MakeIdleScene();
    // The first frame after the components were added stays outside the timing.
    RunFrame(0.016f);
    for (auto _ : state) RunFrame(0.016f);
}
BENCHMARK(RunsAnIdleFrame)->Unit(benchmark::kMicrosecond);

/// A list of 20 rows with 9 parts each, all with a component, and its end.
void ClonesATreeOf200Objects(benchmark::State& state) {
    ResetGlobals();
    SceneObject& original = SceneObject::CreateTemplate("list");
    for (int i = 0; i < 199; ++i) {
        // Each tenth object becomes a row under the list, and those between go under the newest
        // row: 0 is a row, 1 to 9 are its parts, 10 is the next row. With the list itself that
        // makes 200 objects.
        SceneObject& parent = i % 10 == 0 ? original : *original.GetChildren().back();
        SceneObject& object = SceneObject::Create("part", &parent);
        object.Add<Item>().icon = &parent;
    }
    original.Add<Item>();
    for (auto _ : state) {
        DestroyNow(&Clone(original));
        RunFrame(0.016f);
    }
    DestroyNow(&original);
}
BENCHMARK(ClonesATreeOf200Objects)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
