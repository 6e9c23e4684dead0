#pragma once

#include <string_view>

/// Buttons and axes by name, so that the game needn't know the keys. NamedInput.cpp has the bindings. An unknown name
/// never moves, and none does while the player types into a text field or no camera takes keys.
namespace engine::NamedInput {

/// True if the button went down in this frame.
bool WentDown(std::string_view button);
bool WentUp(std::string_view button);
/// From -1 to 1; positive is right or up.
float GetAxis(std::string_view axis);

}  // namespace engine::NamedInput
