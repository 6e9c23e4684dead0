#pragma once

#include <string_view>

namespace engine {

/// What happens in a frame, in this order.
enum class Phase {
    Input,
    FixedStep,  ///< none, one or several times a frame, each followed by Contacts and FixedTasks
    Contacts,
    FixedTasks,
    Start,  ///< started hooks
    Step,   ///< frame steps
    Tasks,
    Animation,
    Tweens,
    LateStep,
    Layout,
    Draw,
    EndOfFrame,  ///< tasks that wait for the drawn picture
    Destroy
};

/// Registers a function that runs in a phase of every frame. Declared once, as a constant of the part's source file;
/// the parts of one phase run in the order of their names.
class FramePart {
public:
    FramePart(Phase phase, std::string_view name, void (*run)());
};

/// Runs a whole frame, with or without a window. Errors are logged and the frame goes on.
void RunFrame(float realSeconds);

/// For tests: several frames of the same length.
void RunFrames(int count, float realSeconds = 0.1f);

}  // namespace engine
