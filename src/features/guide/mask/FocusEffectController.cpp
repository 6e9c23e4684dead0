#include "features/guide/mask/FocusEffectController.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/graph/StateMachine.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"
#include "features/guide/GuideManager.h"
#include "features/guide/GuideNodeManager.h"
#include "features/guide/MengBanController.h"
#include "gamedata/Messages.h"
#include "shell/events/GameState.h"

namespace game {

DESCRIBE_MEMBERS(FocusEffectController, sheets, centre, max_clicks, click_delt, OnPlayEnd, OnScreenClick)

void FocusEffectController::Surround(const Vec2& holeCentre, const Vec2& holeSize) {
    constexpr float kReach = 4000;
    const Vec2 low = glm::floor(holeCentre - holeSize / 2.f);
    const Vec2 high = low + holeSize;
    sheets.at(0)->SetRect(low.x - kReach, low.y - kReach, kReach, 2 * kReach);
    sheets.at(1)->SetRect(high.x, low.y - kReach, kReach, 2 * kReach);
    sheets.at(2)->SetRect(low.x, low.y - kReach, holeSize.x, kReach);
    sheets.at(3)->SetRect(low.x, high.y, holeSize.x, kReach);
    for (const Ref<Widget>& sheet : sheets) sheet->ResizeCollider();
    centre->SetLocalPosition({holeCentre, 0});
}

void FocusEffectController::Play() {
    state = true;
    RestartTweensBelow(GetSceneObject());
}

static void OfferToLeave() {
    if (GetGameFlow() && GetGameFlow()->GetActiveStateName() == "CombatView") return;
    ShowMessage(FocusEffectController::kLeaveMessage, {}, [](int32_t button) {
        if (button == 0) FocusEffectController::Jump();
    });
}

void FocusEffectController::OnScreenClick() {
    if (GuideManager::Instance().GuidNowAnchor() != 0) return;
    const double now = GetClock().time;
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
