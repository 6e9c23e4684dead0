#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"
#include "shell/events/GameEvent.h"

#include <optional>

namespace game {

/// A skill icon was released.
struct PressReleaseEvent : GameEvent {};

/// Fires at the press and then repeatedly while held, as for a plus button.
class ContinuePressTrigger : public Component {
    DESCRIBE(ContinuePressTrigger, Component)
public:
    Handlers m_CallBackPress;
    /// These take its place after fasterTime and fastestTime seconds, if they have handlers.
    Handlers mFasterCallBackPress;
    Handlers mFastestCallBackPress;
    float fasterTime = 5;
    float fastestTime = 10;
    /// Seconds between two repeats.
    float deltTime = 0.2f;

    void OnPress(bool pressed) override;
    /// A finger that has slid off the button doesn't hold it any more.
    void OnDrag(Vec2 delta) override;
    void OnFrame() override;
    void OnDisabled() override { isPress = false; }

private:
    bool isPress = false;
    int pressFrame = 0;
    float pressTimer = 0;
    float totalPressTime = 0;
};

/// Fires at a press or release, unless it has fired within the last intervalTime seconds.
class ContinueClickCDTrigger : public Component {
    DESCRIBE(ContinueClickCDTrigger, Component)
public:
    Handlers m_CallBackPress;
    float intervalTime = 0.2f;

    void OnPress(bool pressed) override;

private:
    std::optional<double> firedAt;
};

/// Fires at a click, unless it has fired within the last coolTime seconds.
class ConsecutiveClickCoolTrigger : public Component {
    DESCRIBE(ConsecutiveClickCoolTrigger, Component)
public:
    Handlers clickEvent;
    float coolTime = 2;

    void OnClick() override;

private:
    std::optional<double> firedAt;
};

/// Tells a tap from a long press.
class PressOrClick : public Component {
    DESCRIBE(PressOrClick, Component)
public:
    /// Seconds until a press is a long one.
    float deltTime = 0.3f;
    /// The finger goes down.
    Handlers m_CallBackOnPress;
    /// The press has become a long one, and that press ends.
    Handlers m_CallBackPress;
    Handlers m_CallBackRelease;
    /// A tap ends.
    Handlers m_CallBackClick;

    void OnPress(bool pressed) override;
    void OnFrame() override;
    void OnDisabled() override { ispress = false; }

private:
    /// Held, and not yet long.
    bool ispress = false;
    int pressFrame = 0;
    float pressTimer = 0;
};

/// Handlers for press and release. Presses that the handlers of any such trigger cause are ignored.
class UIEventTriggerEx : public Component {
    DESCRIBE(UIEventTriggerEx, Component)
public:
    Handlers onPress;
    Handlers onRelease;

    /// The trigger whose handlers are running.
    static UIEventTriggerEx* Current();
    void OnPress(bool pressed) override;
};

}  // namespace game
