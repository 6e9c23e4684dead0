/*
 * Runs a countdown that is drawn as the fill amount of a sprite. Updates and activation set the
 * end time, and each frame derives the fill from the time left, so no progress is added up between
 * frames. Subclasses can redirect the drawing through the two virtual methods.
 */
#include "playerdata/widgets/progress/UITimerSpriteDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/widgets/BasicSprite.h"

namespace game {

DESCRIBE_MEMBERS(UITimerSpriteDataLookup, _cacheSprite, OnTimerFinished, m_totalSeconds)

float UITimerSpriteDataLookup::GetSpriteFillAmount() {
    auto* sprite = NamedOrBeside(_cacheSprite);
    return sprite ? sprite->GetFillAmount() : 0;
}

void UITimerSpriteDataLookup::SetSpriteFillAmount(float value) {
    if (auto* sprite = NamedOrBeside(_cacheSprite)) sprite->SetFillAmount(value);
}

void UITimerSpriteDataLookup::Restart() {
    m_time = GetClock().RealTime() + m_totalSeconds;
}

void UITimerSpriteDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    m_totalSeconds = GetDefaultLookupData<int32_t>();
    Restart();
}

void UITimerSpriteDataLookup::OnEnabled() {
    // Only activation clears this flag; a new duration alone doesn't let the handlers run again.
    m_isTimerFinished = false;
    Restart();
}

void UITimerSpriteDataLookup::OnDisabled() {
    SetSpriteFillAmount(1);
}

void UITimerSpriteDataLookup::OnFrame() {
    const double left = m_time - GetClock().RealTime();
    // With 4 of 10 seconds left the fill is 0.4. A duration of 0 never gets to the division.
    if (left > 0) return SetSpriteFillAmount(float(left / m_totalSeconds));
    // The empty sprite is shown for one frame before the callbacks run.
    if (GetSpriteFillAmount() > 0) return SetSpriteFillAmount(0);
    if (std::exchange(m_isTimerFinished, true)) return;
    OnTimerFinished();
}

}  // namespace game
