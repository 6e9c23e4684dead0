#pragma once

#include "core/Names.h"

#include <string>

namespace game {

/// "Loading .", "Loading  .", "Loading   .": a line that shows that something goes on.
class LoadingText {
public:
    void Restart() { seconds = 0; }
    /// The line of this frame, in the player's language.
    std::string Next();

private:
    float seconds = 0;
};

}  // namespace game
