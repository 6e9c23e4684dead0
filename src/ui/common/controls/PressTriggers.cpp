/*
 * Turns raw presses, drags and frames into taps, long presses, repeats and clicks with a cooldown.
 * The timed triggers note the frame of the press and add up frame deltas from the following frame
 * on. The cooldown triggers compare clock times and need no frame updates. UIEventTriggerEx holds
 * one global reference to the running trigger, which serves as a lock across all instances.
 */
#include "ui/common/controls/PressTriggers.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/ui/events/UIEvents.h"

namespace game {

DESCRIBE_MEMBERS(ContinuePressTrigger, m_CallBackPress, mFasterCallBackPress, mFastestCallBackPress, fasterTime,
                 fastestTime, deltTime)
DESCRIBE_MEMBERS(ContinueClickCDTrigger, m_CallBackPress, intervalTime)
DESCRIBE_MEMBERS(ConsecutiveClickCoolTrigger, clickEvent, coolTime)
DESCRIBE_MEMBERS(PressOrClick, deltTime, m_CallBackOnPress, m_CallBackPress, m_CallBackRelease, m_CallBackClick)
DESCRIBE_MEMBERS(UIEventTriggerEx, onPress, onRelease)

/// The delta of that frame is time before the press: a slow frame must not make a tap a long press.
static bool IsThisFrame(int frame) {
    return GetClock().frame == frame;
}

void ContinuePressTrigger::OnPress(bool pressed) {
    isPress = pressed;
    pressFrame = GetClock().frame;
    // Both timers restart at a release too, so no time carries over to the next press.
    pressTimer = 0;
    totalPressTime = 0;
    if (pressed) m_CallBackPress();
}

void ContinuePressTrigger::OnDrag(Vec2) {
    const UITouch* touch = UIEvents::CurrentTouch();
    // Only a new press sets isPress again, so sliding back doesn't resume the repeats.
    if (touch && touch->current != &GetSceneObject()) isPress = false;
}

void ContinuePressTrigger::OnFrame() {
    if (!isPress || IsThisFrame(pressFrame)) return;
    pressTimer += GetClock().delta;
    totalPressTime += GetClock().delta;
    if (pressTimer <= deltTime) return;
    // Time beyond the limit is dropped: with a limit of 0.2 and frames of 0.125 seconds, repeats
    // are 0.25 apart.
    pressTimer = 0;
    const Handlers& faster = totalPressTime >= fastestTime ? mFastestCallBackPress : mFasterCallBackPress;
    // Either limit is enough, so a fastestTime below fasterTime works as well.
    const bool isFast = totalPressTime >= fasterTime || totalPressTime >= fastestTime;
    if (isFast && faster) faster();
    else m_CallBackPress();
}

static void FireIfCool(const Handlers& handlers, std::optional<double>& firedAt, float coolSeconds) {
    const double now = GetClock().time;
    if (firedAt && now - *firedAt < coolSeconds) return;
    // Only a call that fires restarts the cooldown, so rapid clicks can't extend it. It is set
    // before the handlers run, so a click that they cause is already held back.
    firedAt = now;
    handlers();
}

void ContinueClickCDTrigger::OnPress(bool) {
    FireIfCool(m_CallBackPress, firedAt, intervalTime);
}

void ConsecutiveClickCoolTrigger::OnClick() {
    FireIfCool(clickEvent, firedAt, coolTime);
}

void PressOrClick::OnPress(bool pressed) {
    // Still true at a release if OnFrame hasn't made the press a long one. A release after the
    // object was disabled finds false and so isn't a click.
    const bool wasShort = std::exchange(ispress, pressed);
    pressFrame = GetClock().frame;
    pressTimer = 0;
    if (pressed) m_CallBackOnPress();
    else if (wasShort) m_CallBackClick();
    else m_CallBackRelease();
}

void PressOrClick::OnFrame() {
    if (!ispress || IsThisFrame(pressFrame)) return;
    pressTimer += GetClock().delta;
    if (pressTimer <= deltTime) return;
    // Cleared first, so that the long press fires once and its release isn't taken for a tap.
    ispress = false;
    m_CallBackPress();
}

static Global<Ref<UIEventTriggerEx>> current;

UIEventTriggerEx* UIEventTriggerEx::Current() {
    return current->Get();
}

void UIEventTriggerEx::OnPress(bool pressed) {
    // A handler that throws must not block all triggers for good.
    struct Running {
        ~Running() { *current = nullptr; }
    };
    // Drops the whole event, including a release, while any trigger's handlers are running.
    if (*current) return;
    *current = this;
    const Running running;
    if (pressed) onPress();
    else onRelease();
}

}  // namespace game
