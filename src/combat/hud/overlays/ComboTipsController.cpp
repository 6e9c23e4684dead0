/*
 * Answers each skill action by hiding the combo display and, if the action belongs to a combo of
 * the player's side, filling it anew and replaying its animation. The combo's index picks the
 * texts, the background and the colours.
 */
#include "combat/hud/overlays/ComboTipsController.h"

#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/ui/motion/Tween.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(ComboTipsController, container, bgSprite, comboIndexLabel, percentageLabel, gradientTopCols,
                 gradientBottomCols, bgTexes, bgTexFlips, playTween)

static Colour ColourAt(const std::vector<Colour>& colours, size_t step) {
    return colours.empty() ? Colour::white : colours[std::min(step, colours.size() - 1)];
}

void ComboTipsController::OnEnabled() {
    EventManager::AddListener(this, &ComboTipsController::OnSkillAction);
}

void ComboTipsController::OnDisabled() {
    EventManager::RemoveListener(this, &ComboTipsController::OnSkillAction);
}

void ComboTipsController::OnSkillAction(const CombatSkillActionEvent& event) {
    // Hidden before the checks, so that an action outside a combo or by the opponent takes the
    // last display away.
    container->SetActive(false);
    const int64_t combo = event.SkillEvent ? event.SkillEvent->ComboIndex : 0;
    if (combo < 1 || event.Sender->IsOnOpponentSide()) return;

    const auto step = size_t(combo - 1);
    if (!bgTexes.empty()) {
        // ComboIndex 5 is step 4, which with three backgrounds wraps round to entry 1. A missing
        // flip entry counts as no flip.
        const size_t background = step % bgTexes.size();
        bgSprite->SetSpriteName(bgTexes[background]);
        bgSprite->SetFlip(background < bgTexFlips.size() ? bgTexFlips[background] : Flip::Nothing);
    }
    // ComboIndex 1 shows 2 and +110%, ComboIndex 3 shows 4 and +130%.
    comboIndexLabel->SetText(combo + 1);
    percentageLabel->SetText(Format("+{0}%", 100 + combo * 10));
    percentageLabel->SetGradientColours(ColourAt(gradientTopCols, step), ColourAt(gradientBottomCols, step));
    container->SetActive(true);
    for (Tween* tween : container->GetAllBelow<Tween>()) tween->SetFactor(0);
    playTween->Play(true);
}

}  // namespace game
