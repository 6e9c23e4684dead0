/*
 * Moves a sprite on to the next name in a list whenever betweenTime has passed.
 */
#include "features/guide/mask/SpriteAutoAnim.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

DESCRIBE_MEMBERS(SpriteAutoAnim, listSptName, sprite, betweenTime)

void SpriteAutoAnim::OnFrame() {
    const double now = GetClock().RealTime();
    if (listSptName.empty() || now - _beforeTime < betweenTime) return;
    _beforeTime = now;
    // The index advances first: with three names, the order is 1, 2, 0.
    _index = (_index + 1) % listSptName.size();
    sprite->SetSpriteName(listSptName[_index]);
}

}  // namespace game
