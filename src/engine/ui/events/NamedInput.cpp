/*
 * Answers for a name by adding up the values of its keys in a table of bindings. The three public
 * functions differ in the test of Input that they hand to Sum. A name that isn't in the table
 * matches no row and gives 0.
 */
#include "engine/ui/events/NamedInput.h"

#include "engine/ui/controls/TextInput.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/events/UIEvents.h"

#include <algorithm>

namespace engine::NamedInput {

namespace {

struct Binding {
    std::string_view name;
    Key key;
    /// What the key adds to an axis.
    float value = 1;
};

// A name may have several rows, and each of its keys then works; an axis needs negative values for
// left and down.
constexpr Binding kBindings[] = {
    {"Horizontal", Key::D},          {"Horizontal", Key::Right},  {"Horizontal", Key::A, -1},
    {"Horizontal", Key::Left, -1},   {"Vertical", Key::W},        {"Vertical", Key::Up},
    {"Vertical", Key::S, -1},        {"Vertical", Key::Down, -1}, {"Auto_Button", Key::F},
    {"Charge_Button", Key::Q},       {"AOE_Button", Key::E},      {"Ultimate_Button", Key::R},
    {"Mobility_Button", Key::Space}, {"Start_Button", Key::H},
};

bool AreKeysFree() {
    const SceneObject* selected = UIEvents::Selected();
    return UIEvents::TakesKeys() && !(selected && selected->Get<TextInput>());
}

/// The sum of the values of the name's keys that pass the test.
float Sum(std::string_view name, bool (Input::*test)(Key) const) {
    float sum = 0;
    for (const Binding& binding : kBindings) {
        if (binding.name == name && (GetInput().*test)(binding.key)) sum += binding.value;
    }
    // The focus is looked up only when a key gave a sum.
    return sum != 0 && AreKeysFree() ? sum : 0;
}

}  // namespace

bool WentDown(std::string_view button) {
    return Sum(button, &Input::WentDown) != 0;
}

bool WentUp(std::string_view button) {
    return Sum(button, &Input::WentUp) != 0;
}

float GetAxis(std::string_view axis) {
    // D and Right held together add up to 2, which is cut to 1; A and D cancel out to 0.
    return std::clamp(Sum(axis, &Input::IsDown), -1.f, 1.f);
}

}  // namespace engine::NamedInput
