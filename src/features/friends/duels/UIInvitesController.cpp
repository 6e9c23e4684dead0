/*
 * Connects the invitations from InvitesManager with the main land's HUD. Notices about duels
 * become messages in a queue. One is taken from the front and played at the end of the frame, and
 * its callback fetches the next. Requests for help with escorts bypass the queue and only switch a
 * button on or off. OnFrame shows the countdown of the player's own escort, based on the state
 * that UpdateBtnState has stored.
 */
#include "features/friends/duels/UIInvitesController.h"

#include "characters/input/JoystickController.h"
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/InvitesManager.h"
#include "features/common/ActivityUtil.h"
#include "scenes/SceneLogicManager.h"
#include "service/Hub.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIInvitesController, EscortButtons, HelpOtherBtn, TransferDartingFlag, TranferDartCountdownLabel,
                 QueueSize, OnRequestHelpBtnClick, OnHandleOtherHelpReqBtnClick)
DESCRIBE_MEMBERS(UIInviteRejectFlyingMessage, m_Context, m_Container)

static constexpr int32_t kEscortActivityId = 9005;
// Below this, the countdown changes from green to red: 179 seconds are red, 180 are still green.
static constexpr int32_t kEscortWarningSeconds = 180;

static Global<Ref<UIInvitesController>> m_Instance;

UIInvitesController* UIInvitesController::Instance() {
    return m_Instance->Get();
}

void UIInvitesController::OnCreated() {
    *m_Instance = this;
    auto* invites = Lumox::Hub::Instance().GetManager<Lumox::InvitesManager>();
    // Without the manager, the HUD still works but receives no notices.
    if (!invites) return;
    // The type of the message decides what is played, so the listener for each event names the
    // matching class.
    invites->OnAcceptListener.Add(this, &UIInvitesController::OnNotice<PKAcceptMessage>);
    invites->OnRejectListener.Add(this, &UIInvitesController::OnNotice<PKRejectMessage>);
    invites->OnInviteListener.Add(this, &UIInvitesController::OnNotice<PKInvitesMessage>);
    invites->OnRemoveListener.Add(this, &UIInvitesController::OnNotice<PKCancelMessage>);
    invites->OnRequestListener.Add(this, &UIInvitesController::OnRequest);
    invites->OnRemoveTargetListener.Add(this, &UIInvitesController::OnRemoveTarget);
}

// Duels

template <class Message>
void UIInvitesController::OnNotice(const Lumox::InviteData& invite) {
    if (!InvitesMessage::IsDuel(invite.Catalog)) return;
    // The constructor of InvitesMessage reads from "intact.invite", so the invitation is wrapped
    // in the same structure.
    PutOneMessage(std::make_shared<Message>(Table{{"intact", Table{{"invite", invite.ToJson()}}}}));
}

void UIInvitesController::PutOneMessage(std::shared_ptr<InvitesMessage> message) {
    // Expired messages go first, so they don't take up places. With a QueueSize of 50 and 50
    // waiting messages, a new one is dropped, but if one of the 50 has expired, the new one gets
    // its place.
    DropExpiredMessages();
    if (std::ssize(m_MessageQueue) >= QueueSize) return;
    m_MessageQueue.push_back(std::move(message));
    PlayOneMessage();
}

void UIInvitesController::DropExpiredMessages() {
    std::erase_if(m_MessageQueue, [](const auto& message) { return message->IsExpire(); });
}

/// For messages that have waited, such as while the player was away from the main land.
void UIInvitesController::PlayWaitingMessage() {
    DropExpiredMessages();
    PlayOneMessage();
}

void UIInvitesController::PlayOneMessage() {
    // Outside the main land, the messages stay in the queue. They get another chance when a new
    // message arrives or the HUD is enabled again.
    if (!SceneLogicManager::isMainlands() || m_MessageQueue.empty()) return;
    auto message = std::move(m_MessageQueue.front());
    m_MessageQueue.pop_front();
    if (GetSceneObject().IsActiveInTree()) StartTask(PlayAtEndOfFrame(std::move(message)));
}

// The message is no longer in the queue, so the task holds it by value and keeps it alive while
// Play runs. The callback leads back to PlayWaitingMessage, which removes what has expired in the
// meantime and starts the next message. This chain ends when the queue is empty.
Task UIInvitesController::PlayAtEndOfFrame(std::shared_ptr<InvitesMessage> message) {
    co_await EndOfFrame();
    message->Play({this, &UIInvitesController::PlayWaitingMessage});
}

// Escorts

void UIInvitesController::OnRequest(const Lumox::InviteData& invite) {
    if (invite.Catalog != InvitesMessage::ESCORT_HELP) return;
    // Requests that are addressed only to other members don't show the button.
    if (std::ranges::any_of(invite.ReceiverUids, AllianceUtil::IsLocalPlayer)) HelpOtherBtn->SetActive(true);
}

// The uid in the removal is text, so the local one is converted before the comparison.
void UIInvitesController::OnRemoveTarget(const Lumox::RemoveData& removal) {
    if (removal.Catalog != InvitesMessage::ESCORT_HELP || removal.TargetUid != ToText(AllianceUtil::GetLocalUid()))
        return;
    // Other members may still need help, so the current list is requested instead of hiding the
    // button at once.
    AllianceEscort::Instance().GetHelpApplyInfo({this, [this](const Value& result) {
                                                     const Table* requests =
                                                         Dot::Find("escortAndRob.helpApply.list", result).As<Table>();
                                                     // Only a list that is present and empty hides the
                                                     // button. An answer without the list leaves it as it
                                                     // is.
                                                     if (requests && requests->Size() == 0)
                                                         HelpOtherBtn->SetActive(false);
                                                 }});
}

// The button needs all four conditions: an alliance, at least one request, at least one remaining
// chance to help, and the activity's opening time. The state of the player's own escort is stored
// for OnFrame, so this must be called again when an escort starts or ends, or the countdown won't
// follow.
void UIInvitesController::UpdateBtnState() {
    HelpOtherBtn->SetActive(
        AllianceUtil::IsJoinedAlliance() && !AllianceEscort::Instance().HelpApplyInfo->HelpApplyList.empty() &&
        AllianceEscortUtil::GetResidueHelpApplyCount() >= 1 && ActivityUtil::IsTimeOk(kEscortActivityId));
    mTransferState = AllianceUtil::IsInTransferDart();
    TransferDartingFlag->SetActive(mTransferState);
}

/// This HUD stays open over the mine, which has no joystick.
static bool IsHeroesHudShown() {
    // The joystick stands for the heroes' HUD: if it is missing or inactive, the escort buttons
    // are hidden.
    const auto* joystick = JoystickController::Instance();
    return joystick && joystick->IsActiveAndEnabled();
}

void UIInvitesController::OnFrame() {
    // This comes before the early return because the buttons depend on the HUD, not on an escort
    // of the player.
    EscortButtons->SetActive(IsHeroesHudShown());
    if (!mTransferState) return;
    const int32_t remaining = Time::After(AllianceEscort::Instance().TransferDartInfo->TransferEndTs);
    const char* colour = remaining > 0 && remaining < kEscortWarningSeconds ? "f53838" : "00ff00";
    // For example, 150 remaining seconds give 2 minutes and 30 seconds, shown as a red "02:30".
    TranferDartCountdownLabel->SetText(Format("[{0}]{1:D2}:{2:D2}[-]", colour, remaining / 60 % 60, remaining % 60));
}

void UIInvitesController::OnRequestHelpBtnClick() {
    GlobalMenuManager::Instance()->Open("ZVApplyHelpUI");
}

void UIInvitesController::OnHandleOtherHelpReqBtnClick() {
    GlobalMenuManager::Instance()->Open("ZVAppliesUI");
}

void UIInviteRejectFlyingMessage::RealPlay(const Value& data) {
    m_Context->SetText(Dot::String("text", data, ""));
    GetSceneObject().SetActive(true);
    // PlayEnd only hides the object, so it can be shown again, and its tweens have to start from
    // the beginning each time.
    RestartTweens(m_Container->GetSceneObject());
}

void UIInviteRejectFlyingMessage::PlayEnd() {
    GetSceneObject().SetActive(false);
    Super::PlayEnd();
}

}  // namespace game
