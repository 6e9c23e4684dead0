/*
 * Runs the gauge that the quick-time challenges share and decides when one has succeeded or
 * failed. Derived classes turn touches into AddQtePercentage, which raises the total and copies it
 * to the shown gauge, while OnFrame shrinks only the shown copy. A total of 100 reports success
 * and too long a wait reports failure, both through QTEController.
 */
#include "combat/tree/qte/QTEElementController.h"

#include "combat/tree/hud/CombatHudController.h"
#include "combat/tree/qte/QTEController.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/Widget.h"
#include "playerdata/tree/DataLookupsCache.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(QTEElementController, Highlight, TriggerObj, QteInstruction, qteExpireyDuration)

constexpr float kFull = 100;

Value QTEElementController::FindSkill(int32_t index) {
    Table skill;
    const std::string path = Format("combat.skillBar[{0}]", index);
    return DataLookupsCache::Instance().SearchDataByID(path, skill) ? Value(skill) : Value();
}

int32_t QTEElementController::ReadPoints(const Value& skill, const char* key, int32_t present) {
    // -1 stands for a missing number, so negative settings are refused as well, while 0 is
    // accepted.
    const int32_t points = Dot::Integer(key, skill, -1);
    if (points < 0) Debug::LogError("{0} is null!!", key);
    return points < 0 ? present : points;
}

bool QTEElementController::IsTooLate() {
    const auto* hud = CombatHudController::Instance();
    return !hud || hud->IsRequestSend();
}

static void SetAlpha(const Ref<SceneObject>& part, float alpha) {
    if (auto* widget = part ? part->GetBelow<Widget>() : nullptr) widget->SetAlpha(alpha);
}

void QTEElementController::SetHighlight(bool isShown) {
    if (Highlight) Highlight->SetActive(isShown);
}

void QTEElementController::PlayInstruction() {
    if (QteInstruction) RestartTweens(*QteInstruction);
}

void QTEElementController::OnEnabled() {
    secondsUntouched = 0;
    float seconds = 0;
    DataLookupsCache::Instance().SearchDataByID("combat.qteExpireyDur", seconds);
    // Only a positive time replaces the field, and it then stays for later showings too.
    if (seconds > 0) qteExpireyDuration = seconds;
    SetHighlight(false);
    SetAlpha(QteInstruction, 1);
    percentage = shownPercentage = 0;
    ShowGauge(0);
}

void QTEElementController::OnPress(bool) {
    secondsUntouched = 0;
}

void QTEElementController::OnFrame() {
    secondsUntouched += GetClock().delta;
    if (secondsUntouched > qteExpireyDuration || IsTooLate()) {
        // Without this, the next frame would report the same wait again.
        secondsUntouched = 0;
        SetQteSuccessResult(false);
    }
    // With a decay of 15, each frame takes 0.5 points, which makes 15 a second at 30 frames. A
    // full gauge no longer shrinks.
    if (shownPercentage > 0 && shownPercentage < kFull) shownPercentage -= float(decay) / FPS;
    ShowGauge(Clamp01(shownPercentage / kFull));
}

void QTEElementController::AddQtePercentage() {
    if (IsTooLate()) return;
    percentage += float(pointsPerInput);
    // A touch also brings back what the gauge has lost: at 20 points per input, a total of 40
    // shown as 31 becomes 60, not 51.
    shownPercentage = percentage;
    if (percentage >= kFull) SetQteSuccessResult(true);
}

void QTEElementController::SetQteSuccessResult(bool isSuccess) {
    SetAlpha(QteInstruction, 0);
    if (auto* panel = QTEController::Instance()) panel->SetQteResult(isSuccess);
}

}  // namespace game
