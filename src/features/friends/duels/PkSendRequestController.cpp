/*
 * Runs the screen on which a challenger waits for an answer. Adding it to the stack starts a
 * countdown and registers listeners, and the screen then closes on a rejection, an accepted duel
 * or the end of the time, whichever comes first. IsStart marks the countdown as running and stops
 * OnFrame from acting before or after it.
 */
#include "features/friends/duels/PkSendRequestController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/alliance/InvitesManager.h"
#include "features/friends/FriendEvents.h"
#include "features/friends/duels/InvitesMessage.h"
#include "gamedata/Messages.h"
#include "shell/events/EventManager.h"
#include "ui/common/util/OpenGuarded.h"

namespace game {

DESCRIBE_MEMBERS(PkSendRequestController, TargetLabel, ProgressBar, OnMyCancelBtnClick)

Task PkSendRequestController::OnAddToStack() {
    ResidueSecond = WaitSecond;
    IsStart = true;
    TargetLabel->SetText(QZ::Localizer::Format("ID_PK_WAITING", SymbolText::Escape(mParam ? mParam.ToText() : "")));
    EventManager::AddListener<PkRejectEvent>({this, [this](auto&) { CloseByItself(); }});
    QZ::Lumox::InvitesManager::Instance().OnAcceptListener.Add(this, [this](const QZ::Lumox::InviteData& invite) {
        // Acceptances of other invitations, such as escorts, arrive through the same listener and
        // must not close this screen.
        if (InvitesMessage::IsDuel(invite.Catalog)) CloseByItself();
    });
    co_await Super::OnAddToStack();
}

Task PkSendRequestController::OnRemoveFromStack() {
    IsStart = false;
    DestroySelf();
    co_return;
}

void PkSendRequestController::OnFrame() {
    if (!IsStart) return;
    ResidueSecond -= QZ::Time::deltaTime();
    // The bar runs from 1 down to 0: with 7.5 of the 10 seconds left, it shows 0.75.
    ProgressBar->SetValue(ResidueSecond / WaitSecond);
    if (ResidueSecond > 0) return;
    // Cleared before closing, so further frames can't show the message again.
    IsStart = false;
    ShowMessage(InvitesMessage::kNoAnswerMsgId);
    CloseByItself();
}

// For the endings that the player doesn't trigger. The cancel button calls Close directly.
void PkSendRequestController::CloseByItself() {
    IgnoreSecondTap();
    Close();
}

}  // namespace game
