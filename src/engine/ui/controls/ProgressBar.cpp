/*
 * Keeps a value from 0 to 1 and draws it on the foreground and the thumb. SetValue bounds and
 * snaps the value first; only a real change is drawn and then reported, so handlers find the bar
 * up to date.
 */
#include "engine/ui/controls/ProgressBar.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Reporter.h"
#include "engine/ui/widgets/Sprite.h"

namespace engine {

DESCRIBE_MEMBERS(ProgressBar, value, foreground, thumb, direction, steps, onChange)

ProgressBar* ProgressBar::Current() {
    return Reporter<ProgressBar>::Current();
}

void ProgressBar::SetValue(float newValue) {
    newValue = Clamp01(newValue);
    // Five steps lie 0.25 apart: 0.3 becomes 1.2, rounds to 1 and gives 0.25. A single step would
    // divide by 0.
    if (steps > 1) newValue = RoundToEven(newValue * float(steps - 1)) / float(steps - 1);
    if (value == newValue) return;
    value = newValue;
    Show();
    Reporter<ProgressBar>::Run(*this, onChange);
}

void ProgressBar::OnCreated() {
    if (!foreground) foreground = GetSceneObject().Get<Widget>();
}

void ProgressBar::Show() {
    if (!foreground) return;
    Vec2 part = GetSeenPart();
    auto* sprite = dynamic_cast<BasicSprite*>(foreground.Get());
    if (sprite && sprite->GetType() == SpriteType::Filled) {
        sprite->SetFillAmount(part.y);
    } else {
        // Mirrors the part: 0 to 0.25 turns into 0.75 to 1.
        const Vec2 seen = IsTurnedRound() ? Vec2(1 - part.y, 1 - part.x) : part;
        foreground->SetDrawRegion(IsVertical() ? Vec4(0, seen.x, 1, seen.y) : Vec4(seen.x, 0, seen.y, 1));
    }
    if (!thumb) return;
    const float end = IsTurnedRound() ? 1 - part.y : part.y;
    const Corners corners = foreground->GetWorldCorners();
    // Half the bar's thickness, which keeps the thumb on its middle line.
    const Vec3 across = IsVertical() ? (corners[3] - corners[0]) * 0.5f : (corners[1] - corners[0]) * 0.5f;
    thumb->SetPosition(Lerp(corners[0], IsVertical() ? corners[1] : corners[3], end) + across);
}

}  // namespace engine
