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

    /// Optional: shown while the player touches the element.
    Ref<SceneObject> Highlight;
    Ref<SceneObject> TriggerObj;
    /// Tells the player what to do; its tweens play at each good touch.
    Ref<SceneObject> QteInstruction;
    /// Seconds without a touch after which the challenge has failed, unless the server says another time.
    float qteExpireyDuration = 2;

    /// Reads the server's settings for the skill in this slot. Missing ones keep their values.
    virtual void SetTriggerData(int32_t index) = 0;
    /// The points that the player has made, which decide about success. Unlike the shown gauge, they don't shrink over
    /// time.
    float Percentage() const { return percentage; }
    float ShownPercentage() const { return shownPercentage; }

    void OnEnabled() override;
    void OnFrame() override;
    void OnPress(bool isPress) override;

protected:
    /// The skill's entry in the player's data; none if there isn't any.
    static Value FindSkill(int32_t index);
    /// A number of that entry. If it is missing, logs an error and returns the current value.
    static int32_t ReadPoints(const Value& skill, const char* key, int32_t present);
    /// True if the turn's choices were sent already, so further touches are ignored.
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
