#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Sprite;
}

namespace game {

/// Cycles a sprite through a list of pictures.
class SpriteAutoAnim : public Component {
    DESCRIBE(SpriteAutoAnim, Component)
public:
    std::vector<std::string> listSptName;
    Ref<Sprite> sprite;
    /// The time for each picture, in seconds of real time.
    float betweenTime = 0.3f;

    void OnFrame() override;

private:
    double _beforeTime = 0;
    size_t _index = 0;
};

}  // namespace game
