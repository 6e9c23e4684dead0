#pragma once

#include "ui/common/messages/UIFlyingMessageManager.h"

namespace engine {
class TextWidget;
class Widget;
}  // namespace engine

namespace game {

class ParticleSystemUIComponent;

/// Shows the fight rating rise, from {"oldfight": 1000, "newfight": 1200}. Its template calls PlayEnd when its tweens
/// end.
class UIInventoryViewFightUpFlyingMessage : public UIFlyingMessageComponent {
    DESCRIBE(UIInventoryViewFightUpFlyingMessage, UIFlyingMessageComponent)
public:
    /// The tweens on it and below it animate the notice.
    Ref<Widget> m_Container;
    Ref<TextWidget> m_UIOldFight;
    Ref<TextWidget> m_UIAddFight;
    Ref<ParticleSystemUIComponent> m_FightUpFx;

    /// The counter goes by this step each frame or, with IsUseDeltaTime, runs for so many seconds.
    float LabelUpdateDeltaSpeed = 0.2f;
    float LabelUpdateDeltaTime = 1;
    bool IsUseDeltaTime = false;
    /// Seconds before the counter starts.
    float LabelUpdateDelay = 1;
    bool ForceNumberToInteger = true;

    void RealPlay(const Value& data) override;
    void PlayEnd() override;
    void OnDisabled() override { PlayEnd(); }

private:
    Task UpdateLabelWithDelta(double previousNumber, double newNumber);
    void ShowNumber(double number);

    TaskHandle counting;
};

}  // namespace game
