/*
 * Shares out a skill's extra strikes over its hits, adds them up as long as the same side keeps
 * striking, and shows the count on a panel that fades in and out. Strikes by the opponent appear
 * on challengerSide, those of the player's side on defenderSide. Each hit that leaves a count
 * above 0 restarts the fade.
 */
#include "combat/hud/overlays/DoubleHitCountController.h"

#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Clamp.h"
#include "engine/ui/motion/TweenKinds.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(DoubleHitCountController, challengerSide, defenderSide, challengerCountWidget, defenderCountWidget,
                 challengerBgGroup, defenderBgGroup)

static void ShowOneChild(const SceneObject& group, size_t number) {
    const ObjectList children = group.GetChildren();
    // An empty group never enters the loop, so the modulo has no zero divisor. With three children
    // a count of 4 shows child 1.
    for (size_t i = 0; i < children.size(); ++i) children[i]->SetActive(i == number % children.size());
}

void DoubleHitCountController::OnEnabled() {
    HidePanels();
    EventManager::AddListener(this, &DoubleHitCountController::OnSenderHit);
}

void DoubleHitCountController::OnDisabled() {
    EventManager::RemoveListener(this, &DoubleHitCountController::OnSenderHit);
}

void DoubleHitCountController::OnSenderHit(const CombatSenderHitEvent& event) {
    CombatSkillEvent& skill = *event.SkillEvent;
    // Rounding up could hand out too many strikes, so those still left are the cap: 5 strikes over
    // three hits of weight 0.3 come to 2, 2 and 1.
    const double share = std::ceil(event.Weight() * float(skill.TotalDoubleHitCount));
    const int32_t hits = std::max(0, int32_t(std::min<double>(share, skill.LeftDoubleHitCount)));
    skill.LeftDoubleHitCount -= hits;

    const bool isOpponent = event.Sender->IsOnOpponentSide();
    const Ref panel = isOpponent ? challengerSide : defenderSide;
    // A hit by the other side starts the count anew.
    activeCount = panel == activeSide ? ClampToInt32(int64_t{activeCount} + hits) : hits;
    if (activeCount < 1) return;

    activeSide = panel;
    challengerSide->SetActive(isOpponent);
    defenderSide->SetActive(!isOpponent);
    (isOpponent ? challengerCountWidget : defenderCountWidget)
        ->SetText(QZ::Localizer::Format("ID_COMBAT_HITTIMES_FORMAT", activeCount));
    ShowOneChild(isOpponent ? *challengerBgGroup : *defenderBgGroup, activeCount);
    if (auto* fade = panel->GetBelow<TweenAlpha>()) {
        fade->onFinished.Add(this, &DoubleHitCountController::OnTweenAlphaFinished);
        fade->SetFactor(0);
        fade->PlayForward();
    }
}

void DoubleHitCountController::OnTweenAlphaFinished() {
    Tween& fade = *Tween::Current();
    // Serves both ends of the fade: after the way in it sends the tween back, and after the way
    // out, near 0, it hides the panels.
    if (fade.GetFactor() < 0.05f) HidePanels();
    else fade.PlayReverse();
}

void DoubleHitCountController::HidePanels() {
    challengerSide->SetActive(false);
    defenderSide->SetActive(false);
}

}  // namespace game
