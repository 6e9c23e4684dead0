/*
 * Polls the server for the coins in the mine and collects the touched ones. Open starts two loops:
 * CheckCoin requests the list, and SendTouchCoin sends the queue that OnTouchCoin fills. Replies
 * are merged into the player's data, from where NotifyCurrentCoins and OnLookupUpdate bring the
 * news to JQDorinModel. Each loop waits for the reply to its last request before it sends another,
 * using the two flags.
 */
#include "mining/coins/JQDorinLogic.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "features/guide/GuideNodeAPI.h"
#include "mining/MineUtil.h"
#include "mining/coins/JQDorinModel.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "shell/audio/CorvaneAudio.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(JQDorinLogic)

namespace {

constexpr char kLimitKey[] = "player.resLimit";
constexpr char kTotalDorinKey[] = "res.diamond.v";

void MergeIntoBothTrees(const Value& result) {
    // An empty result stands for a failed request, which has nothing to merge.
    if (!result) return;
    // The typed data feeds JQDorinCoinData and the cache serves the lookups added in Connect, so a
    // reply has to reach both.
    GameDataLumoxManager::Instance().ProcessIncomingData(result, false);
    DataLookupsCache::Instance().CacheData(result);
}

}  // namespace

void JQDorinLogic::Initialize(const QZ::Lumox::Config&) {
    GameDataLumoxManager::Instance().Register<JQDorinCoinData>("player.producePool");
    auto& events = JQDorinEvent::Get();
    events.TouchCoin.Add(this, &JQDorinLogic::OnTouchCoin);
    events.NotifyCurrentCoins.Add(this, &JQDorinLogic::RefreshCoin);
    events.UpdateLessCoinNum.Add(this, &JQDorinLogic::OnUpdateLessCoinNum);
}

void JQDorinLogic::Connect() {
    State = QZ::Lumox::SubSystemState::Connected;
    for (const char* path : {kLimitKey, kTotalDorinKey}) DataLookupsCache::Instance().AddLookup(path, *this);
}

void JQDorinLogic::Disconnect(bool) {
    State = QZ::Lumox::SubSystemState::Disconnected;
    Close();
    // The next account may have coins with the same ids.
    listTouchCoin.clear();
    DataLookupsCache::Instance().ClearLookup(*this);
}

void JQDorinLogic::Open() {
    // Stopping the old loops first keeps a second Open from leaving two of each running.
    _cCheckCoin.Stop();
    _cCheckCoin = StartTask(CheckCoin());
    _cSendTouchCoin.Stop();
    _cSendTouchCoin = StartTask(SendTouchCoin());
}

void JQDorinLogic::Close() {
    _cCheckCoin.Stop();
    _cSendTouchCoin.Stop();
    // The loops wait while their flag is set, so a flag left by an unanswered request would block
    // them after the next Open.
    _isCheckingCoin = false;
    _isSendingCoin = false;
}

Task JQDorinLogic::CheckCoin() {
    while (true) {
        // The time is taken before the request, so the 30 seconds include the wait for the reply.
        // A reply after 10 seconds leaves 20 to wait; one after 40 is followed by the next request
        // at once.
        const double nextPoll = GetClock().RealTime() + JQDorinModel::checkTime;
        GetCoin();
        while (_isCheckingCoin || GetClock().RealTime() < nextPoll) co_await NextFrame();
    }
}

void JQDorinLogic::GetCoin() {
    _isCheckingCoin = true;
    api.GetCoin([this](const Value& result) {
        _isCheckingCoin = false;
        MergeIntoBothTrees(result);
    });
}

Task JQDorinLogic::SendTouchCoin() {
    while (true) {
        const double nextBatch = GetClock().RealTime() + JQDorinModel::sendWaitTime;
        while (_isSendingCoin || GetClock().RealTime() < nextBatch) co_await NextFrame();
        // Touches made during the wait go out together in one request.
        if (const auto batch = PullArrayTouchCoin(); !batch.empty()) Collect(batch);
    }
}

void JQDorinLogic::PushTouchCoin(int32_t coinId) {
    // A coin that is touched again while it is queued is sent only once.
    if (std::ranges::count(listTouchCoin, coinId) == 0) listTouchCoin.push_back(coinId);
}

std::vector<int32_t> JQDorinLogic::PullArrayTouchCoin() {
    const auto& model = JQDorinModel::GetInstance();
    // Without a known list the filter below would drop each id, so the queue is kept for a later
    // batch.
    if (model.listCoinData.empty()) return {};
    auto batch = std::exchange(listTouchCoin, {});
    // Drops coins that have left the list: a queue of 3, 5, 8 becomes 3, 8 if the model no longer
    // has 5.
    std::erase_if(batch, [&](int32_t id) { return !model.HasCoin(id); });
    return batch;
}

void JQDorinLogic::Collect(const std::vector<int32_t>& coinIds) {
    _isSendingCoin = true;
    // The ids are captured by value, since the caller's batch is gone when the reply arrives.
    const auto onReply = [this, coinIds](const Value& result) {
        _isSendingCoin = false;
        if (!result) JQDorinEvent::Get().CollectFailed(coinIds);
        MergeIntoBothTrees(result);
    };
    // If a coin no longer exists, the list is out of date and is requested at once instead of at
    // the next poll.
    api.PickupCoin(coinIds, onReply, {this, &JQDorinLogic::GetCoin});
}

void JQDorinLogic::OnTouchCoin(int32_t cellId, int32_t coinId, bool isGuideCoin) {
    // The guide's coin isn't put in the queue; the guide handles it.
    if (isGuideCoin) GuideNodeAPI::GetInstance().SendGuideDorin();
    else PushTouchCoin(coinId);
    CorvaneAudio::PostEvent("UI_Collect_Dorin");
    // The bubble flies off before the server has answered. CollectFailed reports the ids if that
    // turns out wrong.
    JQDorinEvent::Get().FadeOutCoin(cellId);
}

void JQDorinLogic::RefreshCoin(const std::vector<DorinCoinData>& coins) {
    // The model has to be updated first, because the event below sends the size of its list.
    JQDorinModel::GetInstance().listCoinData = coins;
    OnUpdateLessCoinNum();
}

void JQDorinLogic::OnUpdateLessCoinNum() {
    JQDorinEvent::Get().LessCoinNum(static_cast<int32_t>(JQDorinModel::GetInstance().listCoinData.size()));
}

void JQDorinLogic::OnLookupUpdate(const std::string& dataID, const Value&) {
    auto& model = JQDorinModel::GetInstance();
    if (dataID == kLimitKey) model.MaxDorinCount = MineUtil::Read<double>("player.resLimit.diamond");
    if (dataID == kTotalDorinKey) model.TotalDorinCount = MineUtil::Read<double>(kTotalDorinKey);
}

}  // namespace game
