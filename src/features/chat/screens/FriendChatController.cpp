/*
 * Holds a private conversation with one player at a time. Show chooses the partner and loads the
 * history, and later messages are added if they belong to that partner. Text and recordings come
 * from the input bar's callbacks, and both pass PrepareSend before they are requested, since the
 * recipient is state shared through ChatController. Replies can arrive after the partner has
 * changed, so the callbacks remember the uid they were made for and compare it with partnerUid.
 */
#include "features/chat/screens/FriendChatController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "core/util/AndroidKeyboard.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatMessageList.h"
#include "features/chat/screens/ChatInputBar.h"
#include "features/friends/FriendManager.h"
#include "platform/chat/ChatManager.h"
#include "service/Hub.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/richtext/UISymbolInput.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(FriendChatController, BottomLabel, messageList, inputBar, sendInterval)

static constexpr auto kPrivate = CHAT_CHANNEL::CHAT_CHANNEL_PRIVATE;
/// Half the screen's height, in design units.
static const Vec3 kKeyboardLift{0, 640, 0};

void FriendChatController::OnEnabled() {
    // The input bar is also the player of voice messages, so that one object can keep playing and
    // recording apart.
    messageList->voice = inputBar.Get();
    inputBar->onSend = {this, &FriendChatController::OnSendBtnClick};
    inputBar->mayRecord = {this, [this] { return PrepareSend("OpenChatTalkUI"); }};
    inputBar->onRecorded = {this, &FriendChatController::SendRecording};
    inputBar->inputLabel->SetValue("");
    auto& server = Lumox::ChatManager::Instance();
    // Each new connection loads the history again, so that messages sent while offline can appear.
    server.OnConnected.Add(this, &FriendChatController::ShowCurChannelChatList);
    server.OnMessages.Add(this, &FriendChatController::OnHandleAsyncMessage);
}

void FriendChatController::OnDisabled() {
    if (!Lumox::Hub::Exists()) return;
    auto& server = Lumox::ChatManager::Instance();
    server.OnConnected.Remove(this, &FriendChatController::ShowCurChannelChatList);
    server.OnMessages.Remove(this, &FriendChatController::OnHandleAsyncMessage);
}

void FriendChatController::OnFrame() {
    // originPos has a value exactly while the view is raised, so nothing is done if that already
    // agrees with the keyboard.
    if (AndroidKeyboard::IsVisible() == originPos.has_value()) return;
    SceneObject& view = GetSceneObject();
    // Restores the position and empties originPos in one step. A view at y = -100 is raised to 540
    // and returns to -100.
    if (originPos) return view.SetLocalPosition(*std::exchange(originPos, {}));
    originPos = view.GetLocalPosition();
    view.SetLocalPosition(*originPos + kKeyboardLift);
}

void FriendChatController::Show(int64_t uid, const std::string& name) {
    partnerUid = uid;
    partnerName = name;
    BottomLabel->SetText(Localizer::Format("ID_Chat_ChatWith", SymbolText::Escape(name)));
    ShowCurChannelChatList();
}

void FriendChatController::ShowCurChannelChatList() {
    // Clears the list at once, or the previous partner's messages would stay until the reply
    // arrives.
    messageList->SetMessages({});
    const auto show = [this, uid = partnerUid](const Lumox::ChatMessages& history) {
        // If the player goes from partner 5 to partner 8 before the reply for 5 arrives, that
        // reply is ignored.
        if (uid == partnerUid) messageList->SetMessages(history);
    };
    FriendManager::Instance().GetChatHistory(partnerUid, {this, show});
}

void FriendChatController::OnHandleAsyncMessage(const Lumox::ChatMessages& messages) {
    Lumox::ChatMessages shown = messages;
    // The event also brings other channels and other conversations. They are removed from a copy,
    // because the batch is passed as const.
    std::erase_if(shown, [&](const auto& message) {
        return ChatRule::STR2CHANNEL(message->channelType) != kPrivate || message->GetTargetId() != partnerUid;
    });
    messageList->AddMessages(shown);
}

// A voice message passes through here twice, before the recording and again before sending. The
// recipient is set even if the interval check then fails.
bool FriendChatController::PrepareSend(std::string_view caller) const {
    // Set the other player again, because the chat screen may have been open in the meantime.
    ChatController::instance().TargetPrivateUid = partnerUid;
    ChatController::instance().TargetPrivateName = partnerName;
    return ChatController::CheckSendInterval(kPrivate, sendInterval, caller);
}

void FriendChatController::OnSendBtnClick() {
    const std::string text(Trim(inputBar->inputLabel->GetValue()));
    if (!ChatController::CanSend(text)) {
        ShowTip("ID_Message_InputContent");
        return Debug::LogWarning("OnSendBtnClick: can't send");
    }
    // If it is too early to send, the text stays in the input for another try.
    if (!PrepareSend("OnSendBtnClick")) return;
    // Clear the input first, because returnText may be called immediately.
    inputBar->inputLabel->SetValue("");
    // Gives back the trimmed text as typed, not the one with filtered profanity. After a change of
    // partner it is dropped, so that it can't end up in another conversation.
    const auto returnText = [this, text, uid = partnerUid] {
        if (uid == partnerUid) inputBar->ReturnText(text);
    };
    ChatController::instance().RequestSendChat(kPrivate, inputBar->FilterProfanity(text), {this, returnText});
    LaunchChat();
}

// VoiceInput destroys the clip after this call returns, so no reference to it may be kept here.
void FriendChatController::SendRecording(const AudioClip& clip, int samples) {
    if (!PrepareSend("EndRecord")) return;
    ChatController::instance().RequestSendChat(kPrivate, clip, samples);
    LaunchChat();
}

/// Tells the server to add both players to each other's recent contacts.
void FriendChatController::LaunchChat() const {
    auto& friends = FriendManager::Instance();
    // The view must be below a FriendHudController, because the result is used without a check.
    const auto* tabs = GetSceneObject().GetInParents<FriendHudController>()->TabController.Get();
    // On the other tabs the server is told at each message, unless CheckBeblack holds for the
    // partner.
    if (tabs->Type() != eFriendTabType::MyFriend) {
        if (!friends.CheckBeblack(partnerUid)) friends.LaunchChat(partnerUid);
        return;
    }
    if (friends.Recentlys->Find(partnerUid)) return;
    // The friend list is marked only after success, since a failed request changes nothing in it.
    // The callback captures the manager and not this component, so it doesn't depend on the view's
    // lifetime.
    friends.LaunchChat(partnerUid, [&friends](bool succeeded) {
        if (succeeded) friends.MarkDirty(FriendManager::MyFriendListId);
    });
}

}  // namespace game
