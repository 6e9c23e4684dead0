/*
 * Shows the saved hours and, on confirmation, asks the server to start the boost. The hours are
 * read once when the dialog opens, and both the label and the check use that number. A successful
 * reply is merged first, then announced to the rest of the game, and at last the dialog closes.
 */
#include "mining/tasks/JQActivateGainUIController.h"

#include "characters/control/ControlEvents.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "features/tasks/TaskManager.h"
#include "features/tasks/TaskSystem.h"
#include "mining/MineUtil.h"
#include "mining/tasks/JQTaskUIController.h"
#include "service/PaidAPI.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/screens/LoadingSpinner.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQActivateGainUIController, GainTimeLabel, OnSureBtnClick, OnCancelClick)

static void AnnounceBoost() {
    const ActivateBuffEvent boost{.StartTS = MineUtil::Read<int32_t>("player.currentBuff.startTime"),
                                  .EndTS = MineUtil::Read<int32_t>("player.currentBuff.expireTime")};
    // A boost that has already expired isn't announced.
    if (Time::Now() >= boost.EndTS) return;
    Debug::Log("startTime diff now:{0}", Time::FromPosixTime(Time::Since(boost.StartTS)).Format("HH:mm:ss"));
    EventManager::Raise(boost);
}

Task JQActivateGainUIController::OnAddToStack() {
    AddHour = JQTaskUIController::GetBankedHours();
    GainTimeLabel->SetText(Localizer::Format("ID_ActiveGain_TotalTime", AddHour));
    co_await Super::OnAddToStack();
}

void JQActivateGainUIController::OnSureBtnClick() {
    // With no full hour saved, no request is sent.
    if (AddHour < 1) return ShowTip("ID_ActiveGain_ZeroTime");
    ActivateComputeBuff();
}

void JQActivateGainUIController::ActivateComputeBuff() {
    const auto payment = Lumox::Payment::Begin("ActivateComputeBuff", {});
    if (!payment) return;
    LoadingSpinner::Show();
    // The dialog may be gone when the reply arrives, so it is held as a Ref and checked. The boost
    // is announced either way.
    Lumox::TaskManager::Instance().ActivateComputeBuff([payment, dialog = Ref(this)](Lumox::Response& response) {
        // Comes before the check for errors, so that a failed request also ends the payment and
        // hides the spinner.
        payment->End();
        LoadingSpinner::Hide();
        // Also shows an error to the player, who would otherwise wait for the boost.
        if (!TaskSystem::MergeReply(response, "Error in ActivateComputeBuff: ")) return;
        // Reads the boost's times from the player's data, so the reply must be merged by now.
        AnnounceBoost();
        ShowTip("ID_ActiveGain_ActiveSc");
        if (dialog) dialog->Close();
    });
}

}  // namespace game
