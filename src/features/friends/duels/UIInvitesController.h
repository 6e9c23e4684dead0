#pragma once

#include "features/friends/duels/InvitesMessage.h"
#include "ui/common/messages/UIFlyingMessageManager.h"

#include <deque>

namespace engine {
class TextWidget;
class Widget;
}  // namespace engine
namespace QZ::Lumox {
struct InviteData;
struct RemoveData;
}  // namespace QZ::Lumox

namespace game {

/// The part of the main land's HUD that plays the notifications about duels, and shows two buttons for escorts.
class UIInvitesController : public Component {
    DESCRIBE(UIInvitesController, Component)
public:
    /// The two buttons for escorts, which belong to the heroes' HUD.
    Ref<SceneObject> EscortButtons;
    /// Shown if an alliance member has asked for help with an escort.
    Ref<SceneObject> HelpOtherBtn;
    /// Shown during the player's own escort, with the remaining time.
    Ref<SceneObject> TransferDartingFlag;
    Ref<TextWidget> TranferDartCountdownLabel;
    /// The maximum number of waiting notifications. Additional ones are dropped.
    int32_t QueueSize = 50;

    /// Null if the HUD doesn't exist.
    static UIInvitesController* Instance();
    void UpdateBtnState();
    void PutOneMessage(std::shared_ptr<InvitesMessage> message);

    void OnRequestHelpBtnClick();
    void OnHandleOtherHelpReqBtnClick();

    void OnCreated() override;
    void OnEnabled() override { PlayWaitingMessage(); }
    void OnFrame() override;

private:
    template <class Message>
    void OnNotice(const QZ::Lumox::InviteData& invite);
    void OnRequest(const QZ::Lumox::InviteData& invite);
    void OnRemoveTarget(const QZ::Lumox::RemoveData& removal);
    void DropExpiredMessages();
    void PlayWaitingMessage();
    void PlayOneMessage();
    Task PlayAtEndOfFrame(std::shared_ptr<InvitesMessage> message);

    std::deque<std::shared_ptr<InvitesMessage>> m_MessageQueue;
    bool mTransferState = false;
};

/// A flying message that shows the "text" in its data.
class UIInviteRejectFlyingMessage : public UIFlyingMessageComponent {
    DESCRIBE(UIInviteRejectFlyingMessage, UIFlyingMessageComponent)
public:
    Ref<TextWidget> m_Context;
    /// When its tween has finished, the template must call PlayEnd.
    Ref<Widget> m_Container;

    void RealPlay(const Value& data) override;
    void PlayEnd() override;
};

}  // namespace game
