#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {
class Sprite;
}

namespace game {

/// Lets a sprite show another picture for a moment, a few times.
class UIBlinker : public Component {
    DESCRIBE(UIBlinker, Component)
public:
    std::string blinkSpriteName;
    Ref<Sprite> _sprite;

    /// So many times, and so many a second.
    void Blink(int blinkCount, float blinkFrequency);

    void OnStarted() override;

private:
    Task Run(int count, float halfPeriod);

    std::string normalSpriteName;
    TaskHandle blinking;
};

}  // namespace game
