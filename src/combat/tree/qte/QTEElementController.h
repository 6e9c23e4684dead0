#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Base of the two kinds of quick-time challenge: the player fills a gauge by touching the element until it holds 100
/// points. One that isn't touched for a while has failed.
class QTEElementController : public Component {
    DESCRIBE(QTEElementController, Component)
public:
    static constexpr float FPS = 30;

    /// Shown while the player works on it; optional.
    Ref<SceneObject> Highlight;
    Ref<SceneObject> TriggerObj;
    /// Tells the player what to do; its tweens play at each good touch.
    Ref<SceneObject> QteInstruction;
    /// Seconds without a touch after which the challenge has failed, unless the server says another time.
    float qteExpireyDuration = 2;

    /// Takes what the server says about the skill in this slot. What is missing keeps its value.
    virtual void SetTriggerData(int32_t index) = 0;
    /// Success goes by the points that the player has made; those that are shown dwindle meanwhile.
    float Percentage() const { return percentage; }
    float ShownPercentage() const { return shownPercentage; }

    void OnEnabled() override;
    void OnFrame() override;
    void OnPress(bool isPress) override;

protected:
    /// The skill's entry in the player's data; none if there isn't any.
    static Value FindSkill(int32_t index);
    /// A number of that entry; with an error, the present value if it is missing.
    static int32_t ReadPoints(const Value& skill, const char* key, int32_t present);
    /// The turn's choices are on their way, so no touch counts any more.
    static bool IsTooLate();
    void AddQtePercentage();
    void PlayInstruction();
    void SetHighlight(bool isShown);
    /// Shows this much of the gauge, from 0 to 1.
    virtual void ShowGauge(float fill) = 0;

    int32_t pointsPerInput = 0;
    /// Points that the shown gauge loses in a second.
    int32_t decay = 0;

private:
    void SetQteSuccessResult(bool isSuccess);

    float percentage = 0;
    float shownPercentage = 0;
    float secondsUntouched = 0;
};

}  // namespace game
