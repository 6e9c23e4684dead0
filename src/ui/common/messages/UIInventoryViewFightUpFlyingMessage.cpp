/*
 * Plays the notice of a changed fight rating: a sound, the old value, the difference, tweens, an
 * effect and a counter that runs up to the new value. RealPlay sets the labels and starts the
 * counter as a task, which waits for LabelUpdateDelay before it touches the old value's label.
 * PlayEnd stops the task and the effect, hides the object and lets the base class run the
 * callback.
 */
#include "ui/common/messages/UIInventoryViewFightUpFlyingMessage.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/TextWidget.h"
#include "shell/audio/CorvaneAudio.h"
#include "ui/framework/view3d/ParticleSystemUIComponent.h"

#include <cmath>

namespace game {

DESCRIBE_MEMBERS(UIInventoryViewFightUpFlyingMessage, m_Container, m_UIOldFight, m_UIAddFight, m_FightUpFx,
                 LabelUpdateDeltaSpeed, LabelUpdateDeltaTime, IsUseDeltaTime, LabelUpdateDelay, ForceNumberToInteger)

void UIInventoryViewFightUpFlyingMessage::RealPlay(const Value& data) {
    // The counter runs over the last points only, so that a large rise takes no longer.
    constexpr int64_t kCountedPoints = 10;

    CorvaneAudio::PostEvent("UI/PowerUp", true, &GetSceneObject());
    const int64_t newFight = QZ::Dot::Integer("newfight", data, 0);
    const int64_t oldFight = QZ::Dot::Integer("oldfight", data, 0);
    m_UIOldFight->SetText(ToText(oldFight));
    m_UIAddFight->SetText("+" + ToText(newFight - oldFight));
    GetSceneObject().SetActive(true);

    // A replay must end the earlier count, or two tasks would write to the same label.
    counting.Stop();
    // Without IsUseDeltaTime the step must be positive, or the loop in UpdateLabelWithDelta would
    // never reach its end.
    if (LabelUpdateDeltaSpeed > 0 || (IsUseDeltaTime && LabelUpdateDeltaTime > 0)) {
        // From 1000 to 1200 the count starts at 1190; from 1000 to 1004 it starts at 1000. For a
        // fall the difference is the smaller number, so the count starts at the old rating.
        const int64_t start = newFight - std::min(newFight - oldFight, kCountedPoints);
        counting = StartTask(UpdateLabelWithDelta(double(start), double(newFight)));
    }
    RestartTweensBelow(m_Container->GetSceneObject());
    if (m_FightUpFx) m_FightUpFx->Play();
}

void UIInventoryViewFightUpFlyingMessage::PlayEnd() {
    counting.Stop();
    if (m_FightUpFx) m_FightUpFx->Stop();
    // Hiding can lead back here through OnDisabled; the callback still runs once, as the base
    // class empties it first.
    GetSceneObject().SetActive(false);
    Super::PlayEnd();
}

void UIInventoryViewFightUpFlyingMessage::ShowNumber(double number) {
    m_UIOldFight->SetText(ForceNumberToInteger ? ToText(std::llrint(number)) : ToText(float(number)));
}

// Counts in doubles: above a few million, a float no longer changes by the default step.
Task UIInventoryViewFightUpFlyingMessage::UpdateLabelWithDelta(double previousNumber, double newNumber) {
    co_await Seconds(LabelUpdateDelay);
    if (IsUseDeltaTime) {
        for (float time = 0; time < LabelUpdateDeltaTime; time += GetClock().delta) {
            const int64_t number = std::llrint(std::lerp(previousNumber, newNumber, double(Clamp01(time))));
            m_UIOldFight->SetText(ForceNumberToInteger ? Replace(Format("{0:N0}", number), ",", " ") : ToText(number));
            co_await NextFrame();
        }
    } else {
        const double step = previousNumber < newNumber ? LabelUpdateDeltaSpeed : -LabelUpdateDeltaSpeed;
        // The product is positive while the target lies ahead in either direction. It is 0 at once
        // for equal numbers.
        for (double number = previousNumber; (newNumber - number) * step > 0;) {
            number += step;
            ShowNumber(number);
            co_await NextFrame();
        }
    }
    // The last step may overshoot, so the exact number is written at the end.
    ShowNumber(newNumber);
}

}  // namespace game
