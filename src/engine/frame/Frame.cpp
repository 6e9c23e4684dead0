#include "engine/frame/Frame.h"

#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"

#include <algorithm>
#include <map>
#include <stdexcept>

namespace engine {

namespace {

// The parts are constants of the program, so they outlive every reset of its state.
std::map<std::pair<Phase, std::string_view>, void (*)()>& Parts() {
    static auto* parts = new std::map<std::pair<Phase, std::string_view>, void (*)()>;
    return *parts;
}

void Run(Phase phase) {
    for (auto part = Parts().lower_bound({phase, ""}); part != Parts().end() && part->first.first == phase; ++part) {
        Guarded(part->first.second, part->second);
    }
}

struct FixedSteps {
    float owed = 0;
};
Global<FixedSteps> fixedSteps;

void RunFixedSteps() {
    // After a long pause the game goes on slowly instead of catching up for ever.
    constexpr float kMostAtOnce = 0.33f;
    const Clock& clock = GetClock();
    fixedSteps->owed = std::min(fixedSteps->owed + clock.delta, kMostAtOnce);
    // Slow motion may shorten the step to nothing.
    while (clock.fixedStep > 0 && fixedSteps->owed >= clock.fixedStep) {
        fixedSteps->owed -= clock.fixedStep;
        Run(Phase::FixedStep);
        Run(Phase::Contacts);
        Run(Phase::FixedTasks);
    }
}

}  // namespace

FramePart::FramePart(Phase phase, std::string_view name, void (*run)()) {
    Parts().emplace(std::pair(phase, name), run);
}

void RunFrame(float realSeconds) {
    if (RunningCode::IsAny()) throw std::logic_error("a frame can't run inside another one, a hook or a task");
    const RunningCode running;
    GetClock().Advance(realSeconds);
    Run(Phase::Input);
    RunFixedSteps();
    for (int phase = int(Phase::Start); phase <= int(Phase::Destroy); ++phase) Run(Phase(phase));
}

void RunFrames(int count, float realSeconds) {
    for (int i = 0; i < count; ++i) RunFrame(realSeconds);
}

}  // namespace engine
