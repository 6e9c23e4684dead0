/*
 * Keeps the fighters in a list that is rotated so that the one to act stands first, and shows its
 * first three standing fighters. Each rotation puts a snapshot of three into a queue. A snapshot
 * is shown at once if nothing is sliding, or else when the running slide ends and calls back, so
 * quick turns are shown one after the other. Until the list has been filled, the calls for a turn
 * do nothing.
 */
#include "combat/hud/TurnOrderTrack.h"

#include "combat/CombatDriver.h"
#include "combat/CombatLogic.h"
#include "combat/fighter/Combatant.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/widgets/Widget.h"

namespace game {

DESCRIBE_MEMBERS(ZVCombatMoveIconProgress, listGO, AnimationEnd)
DESCRIBE_MEMBERS(TurnOrderTrack, CurrentActionPortrait, ReadyActionPortrait, ThreeActionPortrait, BackActionPortrait,
                 moveIconProgress, bgIconProgress)

constexpr Colour kOwnColour{79 / 255.f, 227 / 255.f, 42 / 255.f, 1};
constexpr Colour kOpponentColour{245 / 255.f, 56 / 255.f, 56 / 255.f, 1};

/// Uses the fighter on the stage, since the record is ahead of it.
static bool HasFallen(const CombatCharacterPtr& record) {
    // Without a driver or a fighter at that index the record counts as standing.
    const auto* driver = CombatDriver::Current();
    const Combatant* fighter = driver ? driver->GetCombatant(record->Index) : nullptr;
    return fighter && fighter->Data == record && !fighter->IsAlive();
}

void ZVCombatMoveIconProgress::Move(float moveTime) {
    // Still reports the end, so that waiting changes go on.
    if (listGO.size() < 2) return AnimationEnd();
    // Local positions, which stay valid when the window is resized.
    for (size_t i = homes.size(); i < listGO.size(); ++i)
        homes.push_back({listGO[i]->GetLocalPosition(), listGO[i]->GetLocalScale()});
    isMove = true;
    // With homes at x 0, 100 and 200, the second object slides from 0 to 100 and the third from
    // 100 to 200. Only the last one's move reports the end, so it is reported once.
    for (size_t i = 1; i < listGO.size(); ++i) {
        SceneObject& object = *listGO[i];
        object.SetLocalPosition(homes[i - 1].position);
        object.SetLocalScale(homes[i - 1].scale);
        Motion slide{.seconds = moveTime, .ease = Ease::OutExpo, .local = true};
        ScaleTo(object, homes[i].scale, slide);
        if (i + 1 == listGO.size()) slide.onFinished = {this, &ZVCombatMoveIconProgress::AnimationEnd};
        MoveTo(object, homes[i].position, slide);
    }
}

void ZVCombatMoveIconProgress::AnimationEnd() {
    // Cleared first, since the callback may start the next slide, which sets it again.
    isMove = false;
    onTweenEnd();
}

void TurnOrderTrack::InitActionOrder(CombatCharacterList fighters) {
    if (!order.empty() || fighters.empty()) return;
    order = std::move(fighters);
    std::ranges::stable_sort(order, CombatCharacterComparer());
    if (order.size() < 2) QZ::Debug::LogError("_actionOrderList.Count < 3");
    moveIconProgress->onTweenEnd = {this, &TurnOrderTrack::ShowNextChange};
    QueueChange();
}

void TurnOrderTrack::Advance(const CombatCharacterPtr& fighter) {
    const auto actor = std::ranges::find(order, fighter);
    if (actor == order.end()) return;
    // From A, B, C, a turn of B gives C, A, B.
    std::rotate(order.begin(), actor + 1, order.end());
    QueueChange();
}

void TurnOrderTrack::BeginWith(const CombatCharacterPtr& fighter) {
    const auto shown = std::ranges::find_if_not(order, HasFallen);
    const auto actor = std::ranges::find(order, fighter);
    // The fighter is already in front after a normal Advance, and needs no second slide.
    if (actor == shown || actor == order.end()) return;
    std::rotate(order.begin(), actor, order.end());
    QueueChange();
}

void TurnOrderTrack::QueueChange() {
    CombatCharacterList standing = order;
    std::erase_if(standing, HasFallen);
    if (standing.empty()) return;
    // The remainder repeats fighters when fewer than three stand: two give A, B, A.
    waitingChanges.Enqueue({standing[0], standing[1 % standing.size()], standing[2 % standing.size()]});
    if (!moveIconProgress->IsMoving()) ShowNextChange();
}

void TurnOrderTrack::ShowNextChange() {
    if (waitingChanges.empty()) return;
    const Front front = waitingChanges.Dequeue();
    const std::array portraits{CurrentActionPortrait, ReadyActionPortrait, ThreeActionPortrait};
    // Must take the old portrait before the loop replaces it.
    BackActionPortrait->SetTextureName(CurrentActionPortrait->TextureName());
    for (size_t i = 0; i < portraits.size(); ++i) {
        portraits[i]->SetTextureName(front[i]->Portrait);
        const bool isOwn =
            !CombatLogic::Instance().Ready() || CombatLogic::Instance().IsPlayerOrChallengerSide(front[i]->TeamId);
        portraits[i]
            ->GetSceneObject()
            .FindPath("TeamColor")
            ->Get<Widget>()
            ->SetColour(isOwn ? kOwnColour : kOpponentColour);
    }
    // Shorter than the portraits' slide, whose end may start the next change.
    if (bgIconProgress) bgIconProgress->Move(0.5f);
    moveIconProgress->Move(0.6f);
}

}  // namespace game
