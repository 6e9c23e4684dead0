#pragma once

#include "engine/scene/SceneObject.h"

#include <string>
#include <vector>

namespace engine {

/// Shows pictures of an atlas in turn on the Sprite beside it: those whose names begin alike, in the atlas's order.
class SpriteAnimation : public Component {
    DESCRIBE(SpriteAnimation, Component)
public:
    int framesPerSecond = 30;
    std::string namePrefix;
    bool loop = true;
    /// The sprite takes the size of each picture.
    bool snap = true;

    bool IsPlaying() const { return isPlaying; }
    /// Goes on; one that has ended begins anew.
    void Play();
    void Pause() { isPlaying = false; }
    /// Shows the first picture; it goes on from there if it plays.
    void ResetToBeginning();

    void OnFrame() override;

private:
    const std::vector<std::string>& GetFrames();
    void Show(size_t newFrame);

    bool isPlaying = true;
    size_t frame = 0;
    /// Seconds since the present picture came.
    float shownFor = 0;
    std::vector<std::string> frames;
    std::string framesPrefix;
};

}  // namespace engine
