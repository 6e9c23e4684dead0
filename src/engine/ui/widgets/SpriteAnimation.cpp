/*
 * Steps the Sprite beside it through the atlas pictures that share a prefix. OnFrame gathers time,
 * turns it into whole pictures passed and hands the new index to Show; the list of names is kept
 * until the prefix changes.
 */
#include "engine/ui/widgets/SpriteAnimation.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/widgets/Sprite.h"

namespace engine {

DESCRIBE_MEMBERS(SpriteAnimation, framesPerSecond, namePrefix, loop, snap, isPlaying)

const std::vector<std::string>& SpriteAnimation::GetFrames() {
    const auto* sprite = GetSceneObject().Get<Sprite>();
    if (!sprite || !sprite->GetAtlas() || (!frames.empty() && framesPrefix == namePrefix)) return frames;
    framesPrefix = namePrefix;
    frames.clear();
    for (const SpriteData& picture : sprite->GetAtlas()->sprites) {
        if (picture.name.starts_with(namePrefix)) frames.push_back(picture.name);
    }
    return frames;
}

void SpriteAnimation::Show(size_t newFrame) {
    frame = newFrame;
    if (frame >= GetFrames().size()) return;
    auto* sprite = GetSceneObject().Get<Sprite>();
    sprite->SetSpriteName(frames[frame]);
    if (snap) sprite->MakePixelPerfect();
}

void SpriteAnimation::Play() {
    // A paused animation that stands on its last picture also begins anew.
    if (!isPlaying && frame + 1 >= GetFrames().size()) ResetToBeginning();
    isPlaying = true;
}

void SpriteAnimation::ResetToBeginning() {
    shownFor = 0;
    Show(0);
}

void SpriteAnimation::OnFrame() {
    const size_t count = GetFrames().size();
    if (!isPlaying || count < 2 || framesPerSecond <= 0) return;
    shownFor += GetClock().realDelta;
    // Rounding makes the sum of equal frame times a little too small.
    const auto passed = static_cast<size_t>(shownFor * float(framesPerSecond) + 1e-4f);
    if (passed == 0) return;
    // Keeps the rest for the next picture. The allowance above can make it slightly negative,
    // hence the limit.
    shownFor = std::max(shownFor - float(passed) / float(framesPerSecond), 0.0f);
    isPlaying = loop || frame + passed < count;
    // From picture 1 of 3, two steps lead to 0 in a loop, else to the last, 2.
    Show(loop ? (frame + passed) % count : std::min(frame + passed, count - 1));
}

}  // namespace engine
