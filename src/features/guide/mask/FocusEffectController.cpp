/*
 * Lays four sheets around the mask's hole and reacts to touches on them. Surround places the
 * sheets and the focus effect, OnScreenClick starts the effect and counts quick touches, and
 * OnPlayEnd or disabling the object allows the effect to start again.
 */
#include "features/guide/mask/FocusEffectController.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/graph/StateMachine.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"
#include "features/guide/GuideManager.h"
#include "features/guide/GuideNodeManager.h"
#include "features/guide/MengBanController.h"
#include "shell/events/GameStateEvents.h"
#include "ui/common/messages/Notices.h"

namespace game {

DESCRIBE_MEMBERS(FocusEffectController, sheets, centre, max_clicks, click_delt, OnPlayEnd, OnScreenClick)

void FocusEffectController::Surround(const Vec2& holeCentre, const Vec2& holeSize) {
    const Vec2 edge = glm::ceil(sheets.at(0)->GetRoot()->GetScreenSize() / 2.f);
    // Coordinates start at the screen's middle. On a 1280 by 720 screen, a hole of 200 by 100 at
    // (100, 50) spans (0, 0) to (200, 100), so the left sheet is 640 wide and the right one 440.
    // Clamping keeps the sheets from getting negative sizes when the hole reaches past the screen.
    const Vec2 low = glm::clamp(glm::floor(holeCentre - holeSize / 2.f), -edge, edge);
    const Vec2 high = glm::clamp(glm::floor(holeCentre + holeSize / 2.f), -edge, edge);
    sheets.at(0)->SetRect(-edge.x, -edge.y, low.x + edge.x, 2 * edge.y);
    sheets.at(1)->SetRect(high.x, -edge.y, edge.x - high.x, 2 * edge.y);
    sheets.at(2)->SetRect(low.x, -edge.y, high.x - low.x, low.y + edge.y);
    sheets.at(3)->SetRect(low.x, high.y, high.x - low.x, edge.y - high.y);
    for (const Ref<Widget>& sheet : sheets) sheet->ResizeCollider();
    centre->SetLocalPosition({holeCentre, 0});
}

void FocusEffectController::Play() {
    state = true;
    RestartTweensBelow(GetSceneObject());
}

static void OfferToLeave() {
    // During combat the touches still count, but there is no offer to leave.
    if (GetGameFlow() && GetGameFlow()->GetActiveStateName() == "CombatView") return;
    AskToConfirm(FocusEffectController::kLeaveMessage, {}, FocusEffectController::Jump);
}

void FocusEffectController::OnScreenClick() {
    if (GuideManager::Instance().GuidNowAnchor() != 0) return;
    const double now = GetClock().time;
    // Touches at 0, 0.4 and 0.8 seconds count as three with the default gap of 0.5; one at 1.5
    // starts again at 1.
    fast_clicks = now - last_click_time <= click_delt ? fast_clicks + 1 : 1;
    last_click_time = now;
    if (fast_clicks >= max_clicks) {
        fast_clicks = 0;
        OfferToLeave();
    }
    if (!state) Play();
}

void FocusEffectController::Jump() {
    MengBanController::Dismiss();
    GuideNodeManager::GetInstance().MainClose();
}

}  // namespace game
