#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <deque>
#include <string>

namespace game {

class FloatingUIManager;

/// Short notices that rise over the screen and fade. A burst of them plays one after the other.
///
///     FloatingUITextManager::ShowFloatingText(Localizer::GetString("ID_BAG_FULL"));
class FloatingUITextManager : public Component {
    DESCRIBE(FloatingUITextManager, Component)
public:
    /// Draws the texts. It hides its object, so it stands on another one than this component.
    Ref<FloatingUIManager> m_FloatingManager;
    /// Seconds between two texts.
    float m_DelayTime = 0.2f;

    /// Null, with an error, when there is none.
    static FloatingUITextManager* Instance();
    static void ShowFloatingText(const std::string& content);
    /// Drops the texts that wait; those on the screen play on.
    static void ClearQueue();

    void ShowFloatingUI(const Value& data);
    const std::deque<Value>& Waiting() const { return m_DataQueue; }

    void OnCreated() override;
    void OnEnabled() override { StartShowing(); }

private:
    void StartShowing();
    Task RealShow();

    std::deque<Value> m_DataQueue;
    TaskHandle showing;
};

/// On a button that is held to repeat something: releasing it drops the floating texts that still wait.
class ButtonReleaseClearTextTip : public Component {
    DESCRIBE(ButtonReleaseClearTextTip, Component)
public:
    void OnPress(bool pressed) override;
};

}  // namespace game
