/*
 * Keeps the player in the right chat channels and sends messages to them. Init joins the channels
 * and listens for connections and alliance changes, and Clean undoes this. A channel has a short
 * kind from ChatRule, used to ask about its state, and a full name with the id of a realm, player
 * or alliance, used to join, leave and send. Outgoing messages take their sender data from
 * NewChatMessage through MakeAttributes, and failures come back through the callbacks at the top.
 */
#include "features/chat/ChatController.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/ui/text/SymbolText.h"
#include "features/alliance/AllianceMembership.h"
#include "features/alliance/AllianceUtil.h"
#include "features/friends/FriendManager.h"
#include "features/tasks/TaskSystem.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/MineUtil.h"
#include "mining/coins/JQUGoldModel.h"
#include "mining/field/JQMineFieldDataManager.h"
#include "mining/invitations/JQspreadDataManage.h"
#include "platform/chat/ChatManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/Hub.h"
#include "service/Response.h"
#include "service/login/LoginManager.h"
#include "service/login/User.h"
#include "shell/boot/GamePart.h"
#include "ui/common/messages/Notices.h"

#include <cmath>

namespace game {

using namespace QZ;
using enum CHAT_CHANNEL;
using Lumox::ChatManager;

namespace {

constexpr int32_t kWaitMsgId = 902100;

// Ties Init and Clean to entering and leaving the chat part of the game.
const GamePart chat(eGamePart::Chat, {.enter = [] { ChatController::instance().Init(); },
                                      .exit = [] { ChatController::instance().Clean(); }});

// Without a logged-in user, this gives a placeholder with a null id, so callers needn't check. The
// placeholder is static because a reference to it is returned.
const Lumox::User& GetLocalUser() {
    static const Lumox::User nobody(Lumox::Id::Null);
    const auto& user = Lumox::LoginManager::Instance().LocalUser();
    return user ? *user : nobody;
}

// Keeps only the pointer to the operation's name, so pass a string literal or other text that
// outlives the request. A success logs nothing.
ChatManager::Callback LogFailure(const char* operation, void (*log)(std::string_view)) {
    return [operation, log](const std::string& error, const Value&) {
        if (!error.empty()) log(operation + error);
    };
}

/// For messages from the player: shows the error if one couldn't be sent.
ChatManager::Callback TellFailure(const Action<>& onRefused = {}) {
    return [onRefused](const std::string& error, const Value&) {
        if (error.empty()) return;
        Debug::LogError("RequestSendChat:{0}", error);
        // Don't show the error to the next player if the session has ended.
        if (!Lumox::Hub::Exists() || Lumox::Hub::Instance().State() != Lumox::HubState::Connected) return;
        // The error is put into a Response only to get its localized text.
        Lumox::Response refusal;
        refusal.error = error;
        ShowTip(refusal.localizedError());
        onRefused();
    };
}

void AsWarning(std::string_view line) {
    Debug::LogWarning("{0}", line);
}

void AsError(std::string_view line) {
    Debug::LogError("{0}", line);
}

}  // namespace

void ChatController::Init() {
    RefreshChannel(false);
    ChatManager::Instance().OnConnected.Add(this, &ChatController::RegisterChatChannels);
    GameDataLumoxManager::Instance().RegisterListener(AllianceMembership::accountDataId,
                                                      {this, &ChatController::OnAllianceAccount});
}

void ChatController::Clean() {
    TargetPrivateUid = 0;
    TargetPrivateName.clear();
    // Without a hub, the managers below can't be used, so only the private target is cleared.
    if (!Lumox::Hub::Exists()) return;
    ChatManager::Instance().OnConnected.Remove(this, &ChatController::RegisterChatChannels);
    GameDataLumoxManager::Instance().UnRegisterListener(AllianceMembership::accountDataId,
                                                        {this, &ChatController::OnAllianceAccount});
    LeaveAll();
}

// Channels

void ChatController::RefreshChannel(bool force) {
    // RequestJoinChat skips channels that are already joined. Leaving them first makes it join
    // again, with names built from the present ids.
    if (force) LeaveAll();
    RequestJoinChat(CHAT_CHANNEL_WORLD);
    RequestJoinChat(CHAT_CHANNEL_PRIVATE);
    RequestLeaveChat(CHAT_CHANNEL_TEAM);
    SetShowChannel(CHAT_CHANNEL_ALLIANCE, AllianceUtil::IsJoinedAlliance());
}

void ChatController::LeaveAll() {
    for (const auto channel : {CHAT_CHANNEL_WORLD, CHAT_CHANNEL_PRIVATE, CHAT_CHANNEL_TEAM, CHAT_CHANNEL_ALLIANCE})
        RequestLeaveChat(channel);
}

void ChatController::OnAllianceAccount(const std::string&, INodeData&) {
    // Runs on each change of the account data, also when the membership is the same. That does no
    // harm, because joining and leaving both return early if the state is already right.
    SetShowChannel(CHAT_CHANNEL_ALLIANCE, AllianceUtil::IsJoinedAlliance());
}

bool ChatController::IsShowChannel(CHAT_CHANNEL channel) const {
    // Asks by the kind alone, without the id that the full name contains.
    return ChatManager::Instance().IsJoined(ChatRule::CHANNEL2STR(channel));
}

void ChatController::SetShowChannel(CHAT_CHANNEL channel, bool isShown) {
    if (isShown) RequestJoinChat(channel);
    else RequestLeaveChat(channel);
}

void ChatController::RequestJoinChat(CHAT_CHANNEL channel) {
    if (IsShowChannel(channel)) return;
    const auto onJoined = [this, channel](const std::string& error, const Value&) {
        if (!error.empty()) return Debug::LogWarning("RequestJoinChat:{0}", error);
        // Offline private messages are requested together with the friend list.
        if (channel != CHAT_CHANNEL_PRIVATE && ChatRule::IS_NEED_REQUEST_HISTORY(channel)) RequestChatHistory(channel);
    };
    // The name is remembered because its id can change while the channel is joined. A player who
    // joined the channel of alliance 7 and then left the alliance must still leave the name that
    // ends in 7.
    joinedNames[channel] = FullChannelStringForJoin(channel);
    ChatManager::Instance().Join(joinedNames[channel], {}, {this, onJoined});
}

void ChatController::RequestLeaveChat(CHAT_CHANNEL channel) {
    if (!IsShowChannel(channel)) return;
    // Takes the remembered name out of the map, so that the next join stores a new one. If there
    // is none, the name is built from the present ids.
    const auto joined = joinedNames.extract(channel);
    const std::string name = joined ? joined.mapped() : FullChannelStringForJoin(channel);
    ChatManager::Instance().Leave(name, {}, LogFailure("RequestLeaveChat:", AsWarning));
}

void ChatController::RequestChatHistory(CHAT_CHANNEL channel) {
    ChatManager::Instance().History(FullChannelStringForJoin(channel), {}, LogFailure("RequestChatHistory:", AsError));
}

std::string ChatController::FullChannelStringForJoin(CHAT_CHANNEL channel) const {
    const std::string kind = ChatRule::CHANNEL2STR(channel);
    if (kind.empty()) Debug::LogError("ChatRule.CHANNEL2STR not ContainsKey _eChannel ={0}", channel);
    const Lumox::User& user = GetLocalUser();
    switch (channel) {
        // The realm takes precedence: RealmId 3 and WorldId 12 give a name that ends in _3, while
        // RealmId 0 gives one that ends in _12.
        case CHAT_CHANNEL_WORLD: return Format("{0}_{1}", kind, user.RealmId >= 1 ? user.RealmId : user.WorldId);
        case CHAT_CHANNEL_PRIVATE: return Format("{0}_{1}", kind, user.Id.Value());
        case CHAT_CHANNEL_ALLIANCE: return Format("{0}_{1}", kind, AllianceUtil::GetAllianceId());
        default: return kind;
    }
}

std::string ChatController::FullChannelStringForSend(CHAT_CHANNEL channel) const {
    // Players join the private channel under their own id, but send to the id of the other player.
    // If player 5 writes to player 8, the message goes to the name ending in _8, which player 8
    // has joined.
    if (channel != CHAT_CHANNEL_PRIVATE) return FullChannelStringForJoin(channel);
    return Format("{0}_{1}", ChatRule::CHANNEL2STR(channel), TargetPrivateUid);
}

// Sending

bool ChatController::CheckChatLevel(int32_t level, int32_t refusalMsgId) {
    const int32_t needed = BalanceResourceUtil::GetChatLevel();
    // A level equal to the needed one is enough. Otherwise the caller's message is shown, with the
    // needed level as its parameter.
    if (level >= needed) return true;
    ShowMessage(refusalMsgId, {{"0", needed}});
    return false;
}

bool ChatController::CheckSendInterval(CHAT_CHANNEL channel, float seconds, std::string_view caller) {
    const double lastSend = ChatManager::Instance().GetLastSendTime(ChatRule::CHANNEL2STR(channel));
    // With the last message at 100 s, an interval of 10 s and the clock at 104.5 s, 5.5 s remain
    // and the player is told 6. Rounding up avoids telling the player to wait 0 seconds. A last
    // time of 0 counts as nothing sent yet, so there is no wait.
    const double remaining = lastSend + seconds - Time::realtimeSinceStartup();
    if (lastSend == 0 || remaining <= 0) return true;
    ShowMessage(kWaitMsgId, {{"0", ToText(int32_t(std::ceil(remaining)))}});
    Debug::LogWarning("{0}: time limited", caller);
    return false;
}

std::string ChatController::TargetPrivateTag() const {
    // The link carries the player's id, and the visible text is the name. The name is escaped, so
    // that symbols in it aren't taken for markup.
    return Format("[url=private://{1}/][00ff00ff]@{0}[-][/url]", SymbolText::Escape(TargetPrivateName),
                  TargetPrivateUid);
}

std::shared_ptr<Lumox::ChatMessage> ChatController::NewChatMessage(CHAT_CHANNEL channel,
                                                                   const std::string& content) const {
    const Lumox::User& user = GetLocalUser();
    auto message = std::make_shared<Lumox::ChatMessage>();
    message->channel = FullChannelStringForSend(channel);
    message->channelType = ChatRule::CHANNEL2STR(channel);
    message->text = content;
    message->uid = user.Id.Value();
    message->name = user.Name;
    message->vipLevel = user.Vip;
    // The level and the battle rating come from the mining data, not from the logged-in user as
    // the name and the VIP level do.
    message->level = JQMineFieldDataManager::GetmineLevel();
    message->icon = MineUtil::Read<int32_t>("player.photo");
    message->battleRating =
        MineUtil::Truncate(JQUGoldModel::GetInstance().TotalSuanli() + JQspreadDataManage::InvAddPower());
    // Detail isn't reset when the player leaves an alliance, so check the membership first.
    if (AllianceUtil::IsJoinedAlliance()) message->allianceName = AllianceMembership::Instance().Detail->Name;
    return message;
}

Table ChatController::MakeAttributes(CHAT_CHANNEL channel) const {
    // The message without text serves only to collect the sender's data, so that the attributes
    // have the same values as a message made by NewChatMessage.
    const auto sender = NewChatMessage(channel, "");
    Table attributes{{"name", sender->name},
                     {"uid", sender->uid},
                     {"level", sender->level},
                     {"vip_level", sender->vipLevel},
                     {"head_icon", sender->icon},
                     {"quality", sender->quality},
                     {"battle_rating", sender->battleRating},
                     {"alliance_name", sender->allianceName}};
    // Only private messages name a recipient. TargetPrivateUid and TargetPrivateName must
    // therefore be set before sending, as FullChannelStringForSend uses the same id.
    if (channel != CHAT_CHANNEL_PRIVATE) return attributes;
    attributes.Set("private_uid", TargetPrivateUid);
    attributes.Set("private_name", TargetPrivateName);
    return attributes;
}

void ChatController::RequestSendChat(CHAT_CHANNEL channel, const std::string& content, const Action<>& onRefused) {
    ChatManager::Instance().SendText(FullChannelStringForSend(channel), content, MakeAttributes(channel),
                                     TellFailure(onRefused));
    // Reported right after the send, without waiting for the server's answer.
    TaskSystem::RequestChatTaskFinish(static_cast<int32_t>(channel));
}

void ChatController::RequestSendChat(CHAT_CHANNEL channel, const AudioClip& clip, int samples) {
    // A refused recording only shows the tip, because no further action is passed.
    ChatManager::Instance().SendAudio(FullChannelStringForSend(channel), clip, samples, MakeAttributes(channel),
                                      TellFailure());
    TaskSystem::RequestChatTaskFinish(static_cast<int32_t>(channel));
}

Lumox::ChatMessages ChatController::FilterMsg(Lumox::ChatMessages messages) {
    // Erases from this function's own copy of the list, so a list that the caller passed by copy
    // keeps its entries. Private messages go, and so do those whose target id is on the blacklist.
    std::erase_if(messages, [](const auto& message) {
        return ChatRule::STR2CHANNEL(message->channelType) == CHAT_CHANNEL_PRIVATE ||
               FriendManager::Instance().CheckBlacklist(message->GetTargetId());
    });
    return messages;
}

Lumox::ChatMessages ChatController::GetChatItemDataList() {
    return ChatManager::Instance().Messages();
}

Lumox::ChatMessages ChatController::GetChatItemDataList(CHAT_CHANNEL channel) {
    return ChatManager::Instance().GetMessages(ChatRule::CHANNEL2STR(channel));
}

}  // namespace game
