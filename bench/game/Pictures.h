#pragma once

namespace game {

/// What the game does from one picture to the next: the code of a frame and the geometry of its screens, but no
/// drawing. In milliseconds of the main thread's CPU time, so that neither other programs nor the practice server
/// count.
struct Pictures {
    int count = 0;
    double total = 0;
    double slowest = 0;
};

/// The pictures since the last call.
Pictures TakePictures();

}  // namespace game
