/*
 * A task switches the sprite between two names, with a pause of half a period after each change.
 */
#include "ui/framework/widgets/UIBlinker.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

DESCRIBE_MEMBERS(UIBlinker, blinkSpriteName, _sprite)

void UIBlinker::OnStarted() {
    // The picture to return to is read once, here; a later change of the sprite's name is undone
    // by the next blink.
    if (_sprite) normalSpriteName = _sprite->GetSpriteName();
}

void UIBlinker::Blink(int blinkCount, float blinkFrequency) {
    if (!_sprite) return;
    blinking.Stop();
    // A frequency of 2 gives pauses of 0.25 seconds.
    blinking = StartTask(Run(blinkCount, 1 / (2 * blinkFrequency)));
}

Task UIBlinker::Run(int count, float halfPeriod) {
    for (int i = 0; i < count; ++i) {
        _sprite->SetSpriteName(blinkSpriteName);
        co_await Seconds(halfPeriod);
        _sprite->SetSpriteName(normalSpriteName);
        co_await Seconds(halfPeriod);
    }
}

}  // namespace game
