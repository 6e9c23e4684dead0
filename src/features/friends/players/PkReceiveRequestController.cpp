/*
 * Shows a duel invitation that runs out. SetMenuData stores the callback and starts the countdown,
 * which OnFrame advances. A button sends its code through the callback, while a timeout or a
 * matching cancel event closes the box without a reply.
 */
#include "features/friends/players/PkReceiveRequestController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/frame/Clock.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/text/SymbolText.h"
#include "engine/ui/widgets/TextWidget.h"
#include "shell/events/EventManager.h"
#include "ui/common/util/OpenGuarded.h"

#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(PkReceiveRequestController, TargetLabel, ProgressBar, AgreeCode, RejectCode, OnAgreeClick,
                 OnRejectClick)

void PkReceiveRequestController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    InviteId = Dot::String("inviteId", param, "");
    const auto* callback = Dot::Find("callBack", param).AsFunction();
    CallBack = callback ? *callback : ValueFunction();
    // Despite its name, "expireTs" is used as a duration. With 10 seconds, the bar stands at 0.75
    // after 2.5 seconds.
    WaitSecond = ResidueSecond = static_cast<float>(Dot::Long("expireTs", param, 0));
    IsStart = true;
    TargetLabel->SetText(Localizer::Format("ID_PK_INVITATION", SymbolText::Escape(Dot::String("fromName", param, ""))));
    // The box opens below a finger that was about to tap the ground.
    IgnoreSecondTap();
}

Task PkReceiveRequestController::OnAddToStack() {
    EventManager::AddListener(this, &PkReceiveRequestController::OnCancelPKListener);
    co_await Super::OnAddToStack();
}

Task PkReceiveRequestController::OnRemoveFromStack() {
    // Pairs with OnAddToStack, so no event reaches the box after its destruction.
    EventManager::RemoveListener(this, &PkReceiveRequestController::OnCancelPKListener);
    DestroySelf();
    co_return;
}

void PkReceiveRequestController::OnFrame() {
    if (!IsStart) return;
    ResidueSecond -= GetClock().delta;
    // Dividing is limited to a positive rest, so a duration of 0 closes the box without a division
    // by zero.
    if (ResidueSecond > 0) return ProgressBar->SetValue(ResidueSecond / WaitSecond);
    // Keeps later frames from closing again.
    IsStart = false;
    CloseByItself();
}

void PkReceiveRequestController::OnCancelPKListener(const PKCancelEvent& cancelled) {
    // Cancelling another invitation leaves this one open.
    if (cancelled.InviteId == InviteId) CloseByItself();
}

void PkReceiveRequestController::CloseByItself() {
    IgnoreSecondTap();
    Close();
}

void PkReceiveRequestController::Reply(int32_t code) {
    std::exchange(CallBack, {})({Value(code)});
    Close();
}

}  // namespace game
