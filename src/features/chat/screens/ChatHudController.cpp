/*
 * Runs the chat window around one piece of state, the current tab in CurChannel, which decides the
 * history on show, whether the input is writable and which checks a message must pass. The input
 * bar's callbacks and the server's events are connected in OnAddToStack, and OnRemoveFromStack
 * takes the server's message and connection events off again. Typed text and recordings pass the
 * checks here before ChatController sends them. Arriving messages go to the list if they belong to
 * the current tab and otherwise mark their own tab as unread.
 */
#include "features/chat/screens/ChatHudController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/motion/Tween.h"
#include "features/alliance/AllianceUtil.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatMessageList.h"
#include "features/chat/screens/ChatInputBar.h"
#include "features/common/MainMenuState.h"
#include "features/friends/FriendEvents.h"
#include "features/friends/FriendManager.h"
#include "features/friends/FriendUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/visit/JQVisitDorinLogic.h"
#include "platform/chat/ChatManager.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/richtext/UISymbolInput.h"

namespace game {

using namespace QZ;
using enum CHAT_CHANNEL;

DESCRIBE_MEMBERS(ChannelLabelData, channelType, newMessage, sendInterval)
DESCRIBE_MEMBERS(ChatHudController, leftList, messageList, SysTable, inputBar, slideTween2, maxWidth,
                 OnChannelLabelClick)

static constexpr int32_t kNoAllianceMsgId = 902101;

// Set when the screen enters the stack and cleared only after it has slid out, so _IsOpen still
// returns true during the closing animation.
static Global<Ref<ChatHudController>> openScreen;

bool ChatHudController::_IsOpen() {
    return bool(*openScreen);
}

void ChatHudController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // On an open screen a new parameter takes effect at once. Before that, OnAddToStack picks the
    // channel itself, after it has connected the input bar.
    if (openScreen->Get() == this && param) ShowStartChannel();
}

Task ChatHudController::OnAddToStack() {
    *openScreen = this;
    messageList->voice = inputBar.Get();
    inputBar->onSend = {this, &ChatHudController::OnSendBtnClick};
    inputBar->mayRecord = {this, &ChatHudController::MayRecord};
    inputBar->onRecorded = {this, &ChatHudController::SendRecording};
    inputBar->inputLabel->characterLimit = maxWidth;
    // The system tab's mark comes from this flag, not from chat messages, so it also shows what
    // happened while the screen was closed.
    FindTab(CHAT_CHANNEL_SYSTEM)->newMessage->SetActive(JQVisitDorinLogic::Instance().HaveStealedNewMSG);
    ShowStartChannel();

    auto& server = Lumox::ChatManager::Instance();
    // A new connection reloads the current tab's list.
    server.OnConnected.Add(this, &ChatHudController::ShowCurChannelChatList);
    server.OnMessages.Add(this, &ChatHudController::OnHandleAsyncMessage);
    EventManager::AddListener<FriendAddToBlacklistEvent>({this, [this](auto&) { ShowCurChannelChatList(); }});
    FriendUtil::ClaimTouches(GetSceneObject());
    co_await Super::OnAddToStack();
}

Task ChatHudController::OnRemoveFromStack() {
    GetMainMenuState().chatNum = 0;
    auto& server = Lumox::ChatManager::Instance();
    // The events are disconnected before the wait below, so no message changes the list while the
    // screen slides out.
    server.OnConnected.Remove(this, &ChatHudController::ShowCurChannelChatList);
    server.OnMessages.Remove(this, &ChatHudController::OnHandleAsyncMessage);
    slideTween2->PlayReverse();
    // PlayReverse only starts the tween. Waiting for its duration lets the slide finish before
    // DestroySelf removes the screen.
    co_await Seconds(slideTween2->duration);
    *openScreen = nullptr;
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

// Channels

ChannelLabelData* ChatHudController::FindTab(CHAT_CHANNEL channel) const {
    for (ChannelLabelData* tab : leftList->GetAllBelow<ChannelLabelData>(Search::All)) {
        if (tab->channelType == channel) return tab;
    }
    return nullptr;
}

CHAT_CHANNEL ChatHudController::GetCurChannelType() const {
    // There is no current tab until the first SetChannel.
    return CurChannel ? CurChannel->channelType : CHAT_CHANNEL_NONE;
}

CHAT_CHANNEL ChatHudController::ChooseChannel() const {
    // The first channel that may be shown wins, and the current one is tried first so that the
    // player stays on it. If only the alliance channel may be shown, the result is alliance; if
    // none of the four may, it is the system channel, which isn't checked.
    for (const auto channel : {GetCurChannelType(), CHAT_CHANNEL_WORLD, CHAT_CHANNEL_ALLIANCE, CHAT_CHANNEL_PRIVATE}) {
        if (ChatController::instance().IsShowChannel(channel)) return channel;
    }
    return CHAT_CHANNEL_SYSTEM;
}

void ChatHudController::ShowStartChannel() {
    auto& chat = ChatController::instance();
    // The target lives in ChatController, beyond this screen. Opening without a player sets it to
    // 0 and an empty name, so an earlier target isn't kept.
    chat.TargetPrivateUid = Dot::Long("uid", mParam, 0);
    chat.TargetPrivateName = Dot::String("name", mParam, "");
    if (!mParam.As<Table>()) return SetChannel(ChooseChannel());
    SetChannel(CHAT_CHANNEL_PRIVATE);
    // This has to follow SetChannel, which empties the input.
    inputBar->inputLabel->SetValue(chat.TargetPrivateTag());
}

void ChatHudController::OnChannelLabelClick(int32_t channel) {
    // Selecting the current tab again would clear the typed text and reload the list.
    if (CHAT_CHANNEL(channel) != GetCurChannelType()) SetChannel(CHAT_CHANNEL(channel));
}

void ChatHudController::SetChannel(CHAT_CHANNEL channel) {
    // CurChannel is changed first, because ShowCurChannelChatList below reads it. The channel must
    // have a tab in leftList.
    CurChannel = FindTab(channel);
    CurChannel->GetSceneObject().Get<Toggle>()->SetValue(true, false);
    CurChannel->newMessage->SetActive(false);
    inputBar->inputLabel->SetValue("");
    // For channels other than world this also closes the emoticon table and cancels a recording.
    inputBar->SetWritable(channel == CHAT_CHANNEL_WORLD);

    const bool isSystem = channel == CHAT_CHANNEL_SYSTEM;
    SysTable->SetActive(isSystem);
    messageList->GetSceneObject().SetActive(!isSystem);
    // Whoever opens the tab has seen the new thefts.
    if (isSystem) JQVisitDorinLogic::Instance().HaveStealedNewMSG = false;
    ShowCurChannelChatList();
}

void ChatHudController::ShowCurChannelChatList() {
    const CHAT_CHANNEL channel = GetCurChannelType();
    // Empty the list first, so that the previous tab's messages don't stay visible until the
    // history arrives.
    messageList->SetMessages({});
    if (channel == CHAT_CHANNEL_SYSTEM) return;
    const auto show = [this, channel](const Lumox::ChatMessages& history) {
        // The history may arrive after another change of tab. If the player goes from world to
        // alliance before the world history is read, it is dropped here instead of filling the
        // alliance list.
        if (channel == GetCurChannelType()) messageList->SetMessages(ChatController::FilterMsg(history));
    };
    FriendManager::Instance().AcHistory.GetAllChatHistory(channel, {this, show});
}

void ChatHudController::OnHandleAsyncMessage(const Lumox::ChatMessages& messages) {
    // One batch can mix channels. With the world tab open, two world messages and one alliance
    // message add two to the list and mark the alliance tab.
    Lumox::ChatMessages shown;
    for (const auto& message : messages) {
        const CHAT_CHANNEL channel = ChatRule::STR2CHANNEL(message->channelType);
        if (channel == GetCurChannelType()) shown.push_back(message);
        else if (ChannelLabelData* tab = FindTab(channel)) tab->newMessage->SetActive(true);
    }
    // The list is hidden on the system tab, so nothing is added to it. The player is looking at
    // that tab, so its flag is cleared again.
    if (GetCurChannelType() == CHAT_CHANNEL_SYSTEM) JQVisitDorinLogic::Instance().HaveStealedNewMSG = false;
    else messageList->AddMessages(ChatController::FilterMsg(shown));
}

// Sending

/// Returns false if the player can't write to the current channel. In the private channel, switches to the world
/// channel if the text doesn't start with the other player's tag.
bool ChatHudController::CheckChannel(std::string_view caller) {
    auto& chat = ChatController::instance();
    const CHAT_CHANNEL channel = GetCurChannelType();
    if (channel == CHAT_CHANNEL_TEAM) {
        Debug::LogWarning("{0}: team not support", caller);
        return false;
    }
    if (channel == CHAT_CHANNEL_ALLIANCE && !AllianceUtil::IsJoinedAlliance()) {
        ShowMessage(kNoAllianceMsgId);
        Debug::LogWarning("{0}: not joined alliance", caller);
        return false;
    }
    const bool hasTag =
        chat.TargetPrivateUid != 0 && inputBar->inputLabel->GetValue().starts_with(chat.TargetPrivateTag());
    // Without the tag the message is no longer meant for the target, so the target is forgotten.
    // SetChannel also empties the input, and the result is still true: callers must copy the text
    // before this check and read the channel after it.
    if (channel == CHAT_CHANNEL_PRIVATE && !hasTag) {
        chat.TargetPrivateUid = 0;
        chat.TargetPrivateName.clear();
        SetChannel(CHAT_CHANNEL_WORLD);
    }
    return true;
}

bool ChatHudController::CheckLevel(int32_t refusalMsgId) const {
    const CHAT_CHANNEL channel = GetCurChannelType();
    // Only the world and private channels have a minimum level; the others pass without asking
    // ChatController.
    return (channel != CHAT_CHANNEL_WORLD && channel != CHAT_CHANNEL_PRIVATE) ||
           ChatController::CheckChatLevel(BalanceResourceUtil::GetMinePlayerLevel(), refusalMsgId);
}

bool ChatHudController::CheckInterval(std::string_view caller) const {
    // The interval is that of the current tab, so a check that may change the tab has to come
    // first.
    return ChatController::CheckSendInterval(GetCurChannelType(), CurChannel->sendInterval, caller);
}

void ChatHudController::OnSendBtnClick() {
    auto& chat = ChatController::instance();
    // Copied before CheckChannel, which can switch to the world channel and clear the input.
    std::string text(Trim(inputBar->inputLabel->GetValue()));
    if (!CheckChannel("OnSendBtnClick")) return;
    const std::string tag = GetCurChannelType() == CHAT_CHANNEL_PRIVATE ? chat.TargetPrivateTag() : "";
    // The tag is only for the input and isn't sent. With a tag of 6 bytes, a text of 10 leaves 4;
    // outside the private channel the tag is empty and nothing is removed. CanSend then judges the
    // rest alone, so a bare tag counts as an empty text.
    text.erase(0, tag.size());
    if (!ChatController::CanSend(text)) {
        ShowTip("ID_Chat_EnterTip");
        return Debug::LogWarning("OnSendBtnClick: can't send");
    }
    if (!CheckLevel(ChatController::kTextLevelMsgId) || !CheckInterval("OnSendBtnClick")) return;
    // Clear the input first, because onRefused may be called immediately.
    inputBar->inputLabel->SetValue(tag);
    // Only the sent copy is filtered. After a refusal the player gets the unfiltered text back.
    chat.RequestSendChat(GetCurChannelType(), inputBar->FilterProfanity(text),
                         {this, [this, text] { inputBar->ReturnText(text); }});
}

bool ChatHudController::MayRecord() {
    // The channel itself isn't checked until SendRecording.
    return CheckLevel(ChatController::kVoiceLevelMsgId) && CheckInterval("OpenChatTalkUI");
}

void ChatHudController::SendRecording(const AudioClip& clip, int samples) {
    // CheckChannel comes first because it may move to the world tab, which changes both the
    // interval to check and the channel that gets the recording.
    if (CheckChannel("EndRecord") && CheckInterval("EndRecord"))
        ChatController::instance().RequestSendChat(GetCurChannelType(), clip, samples);
}

}  // namespace game
