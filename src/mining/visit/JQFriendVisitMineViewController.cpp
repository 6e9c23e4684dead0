/*
 * Names the owner of the visited mine, and turns its own removal from the stack into the event
 * that ends the visit. The event tells whether the player asked for it, which holds only after
 * OnCancelButtonClick.
 */
#include "mining/visit/JQFriendVisitMineViewController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/Describe.h"
#include "engine/ui/text/SymbolText.h"
#include "features/friends/FriendManager.h"
#include "mining/MineEvents.h"
#include "mining/MineUtil.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(JQFriendVisitMineViewController, visitNameLabel, InfoView, OnClickInfo, OnClickInfoSucess,
                 OnRuleBtnClick)

std::string JQFriendVisitMineViewController::GetVisitMineName() {
    const FriendPtr owner =
        FriendManager::Instance().MyFriends->Find(MineUtil::Read<int64_t>("visitPlayer.player.uid"));
    return owner ? owner->Name : "";
}

void JQFriendVisitMineViewController::OnFocus() {
    Super::OnFocus();
    visitNameLabel->SetText(QZ::Localizer::Format("ID_Visit_Miner_Belong", SymbolText::Escape(GetVisitMineName())));
}

void JQFriendVisitMineViewController::OnCancelButtonClick() {
    // Must come before the base call, since the removal that this may start reads the flag.
    isPlayersWish = true;
    Super::OnCancelButtonClick();
}

// The callback copies the flag now, so it doesn't need this screen in the next frame, when it may
// be gone.
Task JQFriendVisitMineViewController::OnRemoveFromStack() {
    // Nothing else ends the visit. The listeners open screens, so they must wait until the stack has finished.
    QZ::Coroutines::NextFrame(
        [end = OnLeaveOtherMineEvent{.isPlayersWish = isPlayersWish}] { EventManager::Raise(end); });
    co_await Super::OnRemoveFromStack();
}

}  // namespace game
