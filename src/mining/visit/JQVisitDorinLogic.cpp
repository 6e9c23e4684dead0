/*
 * Runs visits to other mines and keeps track of thefts from the player's own. A visit stores the
 * owner's id and opens the visit screen; the view's request for coins then fills mCoinList, and
 * from there on bubbles name a coin by its position in that list. The outcome of a theft goes back
 * to them through JQDorinEvent. Thefts from the own mine arrive as pushes in Async or as history
 * after the login, and both advance one saved time, from which the next history request starts.
 */
#include "mining/visit/JQVisitDorinLogic.h"

#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/World.h"
#include "features/friends/FriendManager.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "mining/MineEvents.h"
#include "mining/MineUtil.h"
#include "mining/coins/JQDorinEvent.h"
#include "mining/field/JQMineFieldDataManager.h"
#include "platform/chat/ChatManager.h"
#include "scenes/environment/EnvironmentModelManager.h"
#include "scenes/streaming/HudLoadManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"
#include "ui/common/messages/UIBroadCastMessageController.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIController.h"

#include <algorithm>
#include <utility>

namespace game {

namespace Dot = QZ::Dot;
using MineUtil::Read;
using QZ::Lumox::ChatMessage;

DESCRIBE_MEMBERS(JQVisitDorinLogic)

namespace {

constexpr char kLastTheftSetting[] = "LastStealMineMSGTs";

// Gives the chat a line in the form of its own messages, with the whole theft under stealMineData.
// A theft without stealTime gets time 0, so Async doesn't take it for a new one.
std::shared_ptr<ChatMessage> MakeTheftMessage(const Table& theft) {
    auto message = std::make_shared<ChatMessage>();
    message->ts = Dot::Long("stealTime", theft, 0);
    message->channel = "system";
    message->channelType = "system";
    message->text = "steal mine";
    message->json = Table{{"ts", message->ts},
                          {"channel", message->channel},
                          {"text", message->text},
                          {"stealMineData", theft},
                          {"attributes", Table{{"channel_type", message->channelType}}}};
    return message;
}

}  // namespace

void JQVisitDorinLogic::Initialize(const QZ::Lumox::Config&) {
    auto& events = JQDorinEvent::Get();
    events.VisitTouchCoin.Add(this, &JQVisitDorinLogic::OnTouchCoin);
    events.GetVisitCoinNum.Add(this, &JQVisitDorinLogic::OnRequestVisitCoinNum);
    // These two return a value, so they get a single handler by assignment, while the
    // notifications above are added to a list.
    events.VisitGetCoinValue = {this, &JQVisitDorinLogic::OnVisitGetCoinValue};
    events.VisitGetCoinProtectTime = {this, &JQVisitDorinLogic::OnVisitGetCoinProtectTime};
    EventManager::AddListener(this, &JQVisitDorinLogic::OnGotoOtherMine);
    EventManager::AddListener(this, &JQVisitDorinLogic::OnLeaveOtherMine);
}

void JQVisitDorinLogic::OnLoggedIn() {
    // Cleared before the request, because its reply sets the flag again if there were thefts.
    HaveStealedNewMSG = false;
    RequestStealMinerHistory();
}

// Drops the state of the visit, while the listeners stay registered. With the list empty, FindCoin
// returns null, so a late touch does nothing and a late question about a coin gets 0.
void JQVisitDorinLogic::Disconnect(bool) {
    State = QZ::Lumox::SubSystemState::Disconnected;
    PlayerId = 0;
    cameFromHeroes = false;
    mCoinList.clear();
}

// In another player's mine

void JQVisitDorinLogic::OnGotoOtherMine(const OnGotoOtherMineEvent& event) {
    PlayerId = event.PlayerId;
    // The owner comes from the visit data, not from the event. Without one there, the models of
    // the environment stay as they are.
    const auto owner = Read<int64_t>("visitPlayer.player.uid");
    auto* models = EnvironmentModelManager::Find();
    if (owner != 0 && models) models->OnVisitOtherMine(Read<int32_t>("visitPlayer.player.level"), owner);
    // Only the mine's main screen shows visits.
    cameFromHeroes |= HudLoadManager::UseSubstitutes(false);
    // ExitStack would stop at the busy spinner.
    for (UIController* screen : engine::World::Get().GetAll<UIController>()) {
        if (screen->IsOpen() && screen->CanAutoBackstack()) screen->Close();
    }
    // Only this screen ends the visit, so open it even if the player has closed the friends screen.
    QZ::Coroutines::NextFrame([] {
        if (auto* menus = GlobalMenuManager::Instance()) menus->Open("JQMinerVisitPlayerView");
    });
}

void JQVisitDorinLogic::OnLeaveOtherMine(const OnLeaveOtherMineEvent& visit) {
    if (auto* models = EnvironmentModelManager::Find()) models->OnLeaveOtherMine();
    // Reading the flag also clears it, so the heroes' main screen is restored once. Going from one
    // mine straight to the next keeps the flag, as OnGotoOtherMine can set it but not clear it.
    if (!std::exchange(cameFromHeroes, false)) return;
    HudLoadManager::UseSubstitutes(true);
    if (visit.isPlayersWish) GlobalMenuManager::PopCaches();
}

// Copies the coins out of the visit data, then announces their number. The list must be complete
// by then, because listeners may ask for values by position while they handle the count.
void JQVisitDorinLogic::OnRequestVisitCoinNum() {
    mCoinList.clear();
    for (const Value& coin : Read<List>("visitPlayer.player.producePool.produceData")) {
        mCoinList.push_back(
            {Dot::Integer("id", coin, 0), Dot::Double("count", coin, 0), Dot::Double("protectTime", coin, 0)});
    }
    JQDorinEvent::Get().OnGetVisitCoinNum(static_cast<int32_t>(mCoinList.size()));
}

// The position counts from 0 in mCoinList and isn't the server's id: with 3 coins, 0 to 2 are
// found and 3 gives null. The pointer is good only until the list is next cleared or filled.
const JQVisitDorinLogic::Coin* JQVisitDorinLogic::FindCoin(int32_t position) const {
    return position >= 0 && position < std::ssize(mCoinList) ? &mCoinList[position] : nullptr;
}

double JQVisitDorinLogic::OnVisitGetCoinValue(int32_t position) const {
    // The fraction depends on the visitor's level, not on the owner's.
    const auto level = MinersTitleupManager::Instance().GetMineLevelInfo(JQMineFieldDataManager::GetmineLevel());
    const Coin* coin = FindCoin(position);
    // With a count of 200 and a minSteal of 0.1, the theft would bring 20. An unknown position or
    // level gives 0.
    return coin && level ? coin->count * level->minSteal : 0;
}

double JQVisitDorinLogic::OnVisitGetCoinProtectTime(int32_t position) const {
    const Coin* coin = FindCoin(position);
    // A time of 0 lies in the past, so an unknown coin counts as unprotected.
    return coin ? coin->protectTime : 0;
}

void JQVisitDorinLogic::OnTouchCoin(int32_t position) {
    const Coin* coin = FindCoin(position);
    if (!coin) return;
    // Captures the position and not the coin, since the list may have been refilled when the reply
    // comes.
    const auto onReply = [position](const Value& result) {
        if (!result) return JQDorinEvent::Get().VisitStealFailed(position);
        // The new data goes in before the event, so that its listeners can already read it.
        DataLookupsCache::Instance().CacheData(result);
        // A reply without stealRate counts as rate 1, which means no multiplier.
        JQDorinEvent::Get().VisitFadeOutCoin(position, Dot::Integer("stealRate", result, 1));
    };
    Api.RequestStealMiner(PlayerId, coin->id, onReply, [position] { JQDorinEvent::Get().VisitPassFadeOut(position); });
}

// Thefts from the player's own mine

int64_t JQVisitDorinLogic::LastStealedMSGTs() {
    return MineUtil::LoadTimestamp(kLastTheftSetting);
}

void JQVisitDorinLogic::Async(const std::string& message, const Value& payload) {
    const Table* theft = Dot::Find("stealMineData", payload).As<Table>();
    // Other messages, and those without a table of theft data, are ignored.
    if (message != "stealed" || !theft) return;
    // Set before the event is raised, so that a listener that checks the flag finds it true.
    HaveStealedNewMSG = true;
    EventManager::Raise(WorldChatEvent{});
    const auto line = MakeTheftMessage(*theft);
    // The saved time only moves forward here: if it is 500, a push from 480 is logged and leaves
    // it alone. The message reaches the chat either way.
    if (line->ts > LastStealedMSGTs()) MineUtil::SaveTimestamp(kLastTheftSetting, line->ts);
    else QZ::Debug::LogError("stealed msg ts err");
    QZ::Lumox::ChatManager::Instance().HandleStealSystemMessage(line);
}

void JQVisitDorinLogic::RequestStealMinerHistory() {
    Api.RequestStealMinerHistory(LastStealedMSGTs(), {this, &JQVisitDorinLogic::OnHistory});
}

void JQVisitDorinLogic::OnHistory(const Value& result) {
    int64_t newest = 0;
    for (const Value& entry : Dot::Array("stealMineHistory", result)) {
        const auto line = ChatMessage::Parse(entry);
        if (!line) continue;
        HaveStealedNewMSG = true;
        FriendManager::Instance().AcHistory.SaveData(line, CHAT_CHANNEL::CHAT_CHANNEL_SYSTEM);
        newest = std::max(newest, line->ts);
    }
    // Saved once after the loop, so the order of the entries doesn't matter: times 30, 50 and 40
    // save 50. With no readable entry, newest is still 0 and the old time is kept.
    if (newest > 0) MineUtil::SaveTimestamp(kLastTheftSetting, newest);
}

}  // namespace game
