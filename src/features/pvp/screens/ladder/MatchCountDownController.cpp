/*
 * Ties a ladder search to the time the screen is open. Opening starts the search, OnFrame shows
 * the time spent and gives up when the activity closes or the time runs out, and removal cancels
 * what still runs. IsHaveOpen links these steps.
 */
#include "features/pvp/screens/ladder/MatchCountDownController.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/ActivityUtil.h"
#include "features/pvp/LadderManager.h"
#include "gamedata/Messages.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MatchCountDownController, CountDownLabel, Close)

static constexpr int32_t kTimedOut = 902064;

Task MatchCountDownController::OnAddToStack() {
    co_await Super::OnAddToStack();
    StartTime = GetClock().RealTime();
    IsHaveOpen = true;
    const auto onReply = [this](bool isAccepted) {
        if (isAccepted) return;
        // Cleared before closing, so that OnRemoveFromStack doesn't cancel a search that was
        // refused.
        IsHaveOpen = false;
        Close();
    };
    LadderManager::Instance().StartMatch({this, onReply});
}

Task MatchCountDownController::OnRemoveFromStack() {
    if (std::exchange(IsHaveOpen, false)) LadderManager::Instance().CancelMatch();
    co_await Super::OnRemoveFromStack();
}

void MatchCountDownController::OnFrame() {
    Super::OnFrame();
    if (!IsHaveOpen || !IsOpen()) return;
    const double searched = GetClock().RealTime() - StartTime;
    const int seconds = int(searched);
    // 3725 seconds are shown as 01:02:05; the hours start again at 0 after 23.
    CountDownLabel->SetText(Format("{0:00}:{1:00}:{2:00}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60));
    if (!ActivityUtil::IsTimeOk(LadderManager::kActivityId)) GiveUp(LadderManager::kClosedMessage);
    else if (searched > LadderManager::Instance().Config->TimeoutTime) GiveUp(kTimedOut);
}

void MatchCountDownController::GiveUp(int32_t message) {
    ShowMessage(message);
    // IsHaveOpen stays true here, which makes OnRemoveFromStack cancel the search.
    Close();
}

}  // namespace game
