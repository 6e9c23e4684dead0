/*
 * Scrolls a label from the lower edge of the screen past the upper one and reports to a callback
 * how far it came. StartScroll sets up text, speed and callback; OnFrame then moves the label and
 * updates the fader. The fader alone decides whether a text is active, so leaving the screen and
 * fading out through EndScroll finish in the same way.
 */
#include "dungeon/hud/story/ScrollingTextHUDLogic.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/UIRoot.h"
#include "shell/util/text/GlobalStringData.h"

namespace game {

DESCRIBE_MEMBERS(ScrollingTextHUDLogic, textLabelObject)

static Global<Ref<ScrollingTextHUDLogic>> instance;

ScrollingTextHUDLogic* ScrollingTextHUDLogic::Instance() {
    return instance->Get();
}

void ScrollingTextHUDLogic::OnEnabled() {
    _textLabel = textLabelObject ? textLabelObject->Get<Label>() : nullptr;
    _textLabelFader = SpriteFader(_textLabel.Get());
}

void ScrollingTextHUDLogic::OnStarted() {
    *instance = this;
}

float ScrollingTextHUDLogic::CalculateCompletionDistance() const {
    const auto screenHeight = static_cast<float>(GetInput().GetScreenHeight());
    if (!_textLabel || !_root) return screenHeight;
    // The label's height is in UI units and is divided by the adjustment to get pixels: 1000
    // pixels of screen and a label of 300 units at 0.5 give 1000 + 600 = 1600.
    return screenHeight + static_cast<float>(_textLabel->GetHeight()) / _root->GetPixelSizeAdjustment();
}

float ScrollingTextHUDLogic::CalculateCompletion() const {
    return IsActive() ? _yScreenPosition / CalculateCompletionDistance() : 0;
}

bool ScrollingTextHUDLogic::StartScroll(const std::string& stringTableKey, float newTime,
                                        const ScrollEndDelegate& callback) {
    if (!_root && _textLabel) _root = textLabelObject->GetInParents<UIRoot>();
    const GlobalStringData& texts = GlobalStringData::Instance();
    // Everything is checked before End, so a failed start leaves a running text and its callback
    // untouched.
    if (!_root || !_textLabel || !texts.GeneralStringTable().contains(stringTableKey)) return false;

    // Must come before the position is reset and the new callback stored, as it reports the old
    // text's progress to the old callback.
    End(CalculateCompletion());
    _onScrollEnd = callback;
    _textLabel->SetText(texts.GetString(stringTableKey));
    _textLabelFader.FadeToOpaque(0);
    _yScreenPosition = 0;
    // A text without a duration ends in the next frame.
    _speedPerSecond = 1 / std::max(newTime, 0.001f);
    SetTextPosition(0);
    return true;
}

void ScrollingTextHUDLogic::EndScroll(float fadeOutTime) {
    _textLabelFader.FadeToTransparent(fadeOutTime);
}

void ScrollingTextHUDLogic::End(float completion) {
    // The member is emptied before the call, so a callback runs only once.
    std::exchange(_onScrollEnd, {})(completion);
}

void ScrollingTextHUDLogic::Scroll() {
    // A duration of 20 seconds gives a speed of 0.05, which over 1600 pixels is 80 pixels per
    // second.
    _yScreenPosition += _speedPerSecond * CalculateCompletionDistance() * GetClock().delta;
    SetTextPosition(_yScreenPosition);
}

void ScrollingTextHUDLogic::SetTextPosition(float yScreenPosition) {
    const Vec2 pixels(static_cast<float>(GetInput().GetScreenWidth()) / 2, yScreenPosition);
    textLabelObject->SetPosition(UIRoot::ToWorld(pixels));
}

void ScrollingTextHUDLogic::OnFrame() {
    if (!IsActive()) {
        // EndScroll may have hidden the text at once.
        if (_onScrollEnd) End(_yScreenPosition / CalculateCompletionDistance());
        return;
    }
    Scroll();
    // Read before the fader can become inactive, because CalculateCompletion returns 0 from then
    // on.
    const float completion = CalculateCompletion();
    if (completion >= 1) _textLabelFader.FadeToTransparent(0);
    _textLabelFader.Update();
    if (!IsActive()) End(completion);
}

}  // namespace game
