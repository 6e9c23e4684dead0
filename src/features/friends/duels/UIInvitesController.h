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

/// The part of the main land's HUD that plays notices about duels, and shows the two escort buttons.
class UIInvitesController : public Component {
    DESCRIBE(UIInvitesController, Component)
public:
    /// Shown while an alliance member asks for help with an escort.
    Ref<SceneObject> HelpOtherBtn;
    /// Shown, with a countdown, during the player's own escort.
    Ref<SceneObject> TransferDartingFlag;
    Ref<TextWidget> TranferDartCountdownLabel;
    /// Notices beyond this many are dropped.
    int32_t QueueSize = 50;

    /// Null while there is no HUD.
    static UIInvitesController* Instance();
    void UpdateBtnState();
    void PutOneMessage(std::shared_ptr<InvitesMessage> message);

    void OnRequestHelpBtnClick();
    void OnHandleOtherHelpReqBtnClick();

    void OnCreated() override;
    void OnFrame() override;

private:
    template <class Message>
    void OnNotice(const QZ::Lumox::InviteData& invite);
    void OnRequest(const QZ::Lumox::InviteData& invite);
    void OnRemoveTarget(const QZ::Lumox::RemoveData& removal);
    void PlayOneMessage();
    Task PlayAtEndOfFrame(std::shared_ptr<InvitesMessage> message);

    std::deque<std::shared_ptr<InvitesMessage>> m_MessageQueue;
    bool mTransferState = false;
};

/// A flying message that fades in the "text" of its data.
class UIInviteRejectFlyingMessage : public UIFlyingMessageComponent {
    DESCRIBE(UIInviteRejectFlyingMessage, UIFlyingMessageComponent)
public:
    Ref<TextWidget> m_Context;
    /// Its tween calls PlayEnd.
    Ref<Widget> m_Container;

    void RealPlay(const Value& data) override;
    void PlayEnd() override;
};

}  // namespace game
