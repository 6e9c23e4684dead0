/*
 * Counts the time in which the player touches nothing and then points at the task tracker's first
 * row. OnFrame does the counting while the tip is switched on, and a touch, a stop or disabling
 * the component goes through Reset, which also removes a tip on show.
 */
#include "features/tasks/PlayerIdleTaskTip.h"

#include "combat/hud/DelayClickGuide.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/Panel.h"
#include "features/guide/OpenGuideManager.h"
#include "scenes/paths/AutoPathMove.h"
#include "ui/framework/stack/UIController.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(PlayerIdleTaskTip, MOVETIME, targetPath, TaskGuide)

void PlayerIdleTaskTip::StartBackTimeForTip() {
    Reset();
    playing = true;
}

void PlayerIdleTaskTip::StopBackTimeForTip() {
    Reset();
    playing = false;
}

void PlayerIdleTaskTip::Reset() {
    lastMoveTime = 0;
    if (std::exchange(showing, false) && TaskGuide) TaskGuide->ClearGuide();
}

/// True if a dialogue or the guide's mask covers the main screen. The tracker may start the tip again meanwhile.
static bool IsCovered(const SceneObject& tracker) {
    const auto* screen = tracker.GetInParents<UIController>();
    return screen && !UIStack::Instance()->IsTop(*screen);
}

void PlayerIdleTaskTip::OnFrame() {
    const bool isWalking = AutoPathMove::Instance() && AutoPathMove::Instance()->IsMoving();
    // These cases pause the count without resetting it: after 2 idle seconds and a walk, 1 more
    // second is enough for a MOVETIME of 3.
    if (!playing || isWalking || GuideManager::Instance().GuideState() || IsCovered(GetSceneObject())) return;
    if (!GetInput().GetTouches().empty()) return Reset();
    if (showing) return;
    lastMoveTime += GetClock().delta;
    if (lastMoveTime < MOVETIME) return;
    // Starts over before ShowTip, which may show nothing. The next try then comes after another
    // full MOVETIME, not in the next frame.
    lastMoveTime = 0;
    ShowTip();
}

static bool IsScrolledAway(const SceneObject& row) {
    const auto* list = row.GetInParents<Panel>();
    // The offset falls as the list scrolls down: at -50 the row counts as scrolled away, at -49 it
    // doesn't.
    return list && -list->GetClipOffset().y >= 50;
}

/// False while the tracker is folded, or shows the team.
static bool CanBeSeen(const SceneObject& row) {
    return row.IsActiveInTree() && row.GetScale().y > 0;
}

void PlayerIdleTaskTip::ShowTip() {
    if (!TaskGuide || OpenGuideManager::Instance().IsGuideReady()) return;
    const SceneObject* target = GetSceneObject().FindPath(targetPath);
    // Not an error: a player without tasks has no row.
    if (!target) return QZ::Debug::Log("Not found target for ={0}", targetPath);
    if (!CanBeSeen(*target) || IsScrolledAway(*target)) return;
    // From here on OnFrame only waits for a touch, even if the row has no buttons.
    showing = true;
    const auto buttons = target->GetAllBelow<Button>();
    if (!buttons.empty()) TaskGuide->StartGuide({buttons.begin(), buttons.end()}, 0, 0.1f, false);
}

}  // namespace game
