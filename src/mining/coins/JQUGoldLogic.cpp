/*
 * Estimates the gold that the working miners dig, so that it can be shown before the server
 * credits it. RefreshGoldCell gives the miners on the roads a cell with their rate and the time
 * from which they are counted. When a miner unloads, GoldCoin turns the elapsed time into an
 * amount for a bubble, and OnFadeOutGoldNum later adds that amount to the cached balance.
 * SynchServerGold regularly has the gold credited, after which the server's balance replaces the
 * estimate and the counting starts afresh.
 */
#include "mining/coins/JQUGoldLogic.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/frame/Clock.h"
#include "mining/MineEvents.h"
#include "mining/MineUtil.h"
#include "mining/coins/JQDorinEvent.h"
#include "mining/coins/JQUGoldModel.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"

#include <algorithm>

namespace game {

using MineUtil::Read;
using MineUtil::Truncate;

DESCRIBE_MEMBERS(JQUGoldLogic)

namespace {

constexpr char RefreshDataID[] = "player.mineRoad";
constexpr char kMinersDataID[] = "miners";
constexpr char GoldCacheDataID[] = "res.gold.v";
constexpr char GoldLimitCacheDataID[] = "player.resLimit.gold";
/// The maximum fraction of a bubble's gold that is randomly kept for the next bubble, so that the amounts vary.
constexpr float CellRandomRange = 0.1f;
/// The seconds between two requests to credit the gold that was dug.
constexpr float kBookingSeconds = 600;

/// Reads the player's data directly, since the road manager is notified of a change later than this manager.
std::vector<JQMinerData> GetMinerUp() {
    std::vector<JQMinerData> miners;
    for (const MineRoad& road : JQMineRoadDataManager::ReadRoads(RefreshDataID)) {
        for (const int32_t id : road) {
            // An id without miner data is skipped. A later change of "miners" runs the refresh
            // again and picks it up.
            if (const auto miner = JQMinerDataManager::GetMinerDataById(id)) miners.push_back(*miner);
        }
    }
    return miners;
}

}  // namespace

void JQUGoldLogic::Initialize(const QZ::Lumox::Config&) {
    JQDorinEvent::Get().FadeOutGoldNum.Add(this, &JQUGoldLogic::OnFadeOutGoldNum);
    ChargeEven::RefreshTotalSuanli().Add(this, &JQUGoldLogic::RefreshGoldCell);
    EventManager::AddListener<OnGotoOtherMineEvent>({this, [this](auto&) { _isInOtherMine = true; }});
    EventManager::AddListener<OnLeaveOtherMineEvent>({this, [this](auto&) { _isInOtherMine = false; }});
    EventManager::AddListener<OnUnloadEndEvent>({this, [this](auto& event) { GoldCoin(event.MinerId); }});
}

void JQUGoldLogic::Connect() {
    State = QZ::Lumox::SubSystemState::Connected;
    for (const char* path : {RefreshDataID, kMinersDataID, GoldLimitCacheDataID, GoldCacheDataID})
        DataLookupsCache::Instance().AddLookup(path, *this);
}

void JQUGoldLogic::Disconnect(bool) {
    State = QZ::Lumox::SubSystemState::Disconnected;
    _cSynchServerGold.Stop();
    // If the session ends in another player's mine, a flag left set would keep GoldCoin silent in
    // the next one.
    _isInOtherMine = false;
    DataLookupsCache::Instance().ClearLookup(*this);
}

void JQUGoldLogic::Open() {
    RefreshGoldCell();
    JQUGoldModel::GetInstance().CurrentLimitGold = Read<double>(GoldLimitCacheDataID);
    // Don't restart the task after each battle: a player with frequent battles would never get the gold credited.
    if (!_cSynchServerGold.IsRunning()) _cSynchServerGold = StartTask(SynchServerGold());
}

Task JQUGoldLogic::SynchServerGold() {
    while (true) {
        // The wait comes first, so starting the task doesn't send a request at once.
        co_await Seconds(kBookingSeconds);
        api.GetGold({this, &JQUGoldLogic::OnGoldBooked});
    }
}

void JQUGoldLogic::OnGoldBooked(const Value& result) {
    // After a failure the cells go on counting from their old times, and the cached balance stays.
    if (!result) return;
    // The new balance covers the gold dug so far. With the old times, the next bubble would add
    // that gold a second time.
    for (JQMinerGoldCell& cell : JQUGoldModel::GetInstance().listGoldCell) cell.beforeTime = Truncate(GetClock().time);
    if (const Value& balance = QZ::Dot::Find("gold", result))
        DataLookupsCache::Instance().CacheData(GoldCacheDataID, balance);
}

void JQUGoldLogic::OnLookupUpdate(const std::string& dataID, const Value&) {
    auto& model = JQUGoldModel::GetInstance();
    // The roads decide which miners count and the miner data how much they dig, so a change of
    // either needs new cells.
    if (dataID == RefreshDataID || dataID == kMinersDataID) RefreshGoldCell();
    if (dataID == GoldLimitCacheDataID) model.CurrentLimitGold = Read<double>(dataID);
    if (dataID == GoldCacheDataID) model.CurrentGold = Read<double>(dataID);
}

float JQUGoldLogic::GetGold(const JQMinerData& miner) {
    // Unlike the computing power, the gold includes locked gear, but not the shoes.
    float gold = miner.MinerPower.Gold;
    // Gear counts only while it has charge: with 0.5 from the miner, 0.2 from chuizi at charge 0
    // and 0.1 from yifu at charge 3, the result is 0.6.
    if (miner.Equips.chuizi.charge > 0) gold += miner.Equips.chuizi.power.Gold;
    if (miner.Equips.yifu.charge > 0) gold += miner.Equips.yifu.power.Gold;
    return gold;
}

// Rebuilds the cells and sums up the totals in the same pass. Miners that have left the roads lose
// their cell, and with it any gold not yet shown in a bubble.
void JQUGoldLogic::RefreshGoldCell() {
    auto& model = JQUGoldModel::GetInstance();
    std::vector<JQMinerGoldCell> cells;
    double lockPosition = 0, base = 0, goldPerDay = 0, total = 0;
    for (const JQMinerData& miner : GetMinerUp()) {
        const JQMinerGoldCell* known = model.GetGoldCell(miner.MinerId);
        // A known cell is copied with its time and remainder, or each refresh would discard the
        // gold dug since the last bubble. A new miner starts counting now.
        cells.push_back(known ? *known
                              : JQMinerGoldCell{.minerID = miner.MinerId, .beforeTime = Truncate(GetClock().time)});
        cells.back().gold = GetGold(miner);
        lockPosition += miner.LockPositionSuanli();
        base += miner.BaseSuanli();
        goldPerDay += double(cells.back().gold) * MineUtil::kSecondsPerDay;
        total += miner.TotalSuanli();
    }
    // Replaced only after the loop, since known points into the old list.
    model.listGoldCell = std::move(cells);
    model.BaseTotalSuanli = base;
    model.LockPosTotalSuanli = lockPosition;
    model.SetMakeGoldByDay(goldPerDay);
    model.SetTotalSuanli(total);
}

void JQUGoldLogic::GoldCoin(int32_t minerId) {
    // A miner in another player's mine may have the same id as one of the player's own.
    if (_isInOtherMine) return;
    JQMinerGoldCell* cell = JQUGoldModel::GetInstance().GetGoldCell(minerId);
    if (!cell) {
        QZ::Debug::LogError("Dont find id= {0}JQMinerGoldCell", minerId);
        // No bubble appears this time, but if the miner is on a road it now has a cell, and its
        // next unloading is counted from here.
        return RefreshGoldCell();
    }
    const int32_t now = Truncate(GetClock().time);
    // For example, 0.5 gold per second over 90 seconds with 0.4 left over gives 45.4. Of the whole
    // 45, up to a tenth may be held back; if that is 3, the bubble shows 42 and 3.4 is carried
    // over.
    const float dug = cell->gold * float(now - cell->beforeTime) + cell->beforeRandomLessGold;
    const int32_t whole = Truncate(dug);
    const int32_t heldBack = GetRandom().Range(0, Truncate(CellRandomRange * float(whole)));
    cell->beforeTime = now;
    // Both the fraction and the part held back go into the next bubble, so the random amount
    // delays gold but doesn't lose it.
    cell->beforeRandomLessGold = dug - float(whole) + float(heldBack);
    // Less than one whole gold raises no bubble: 0.7 is simply carried over.
    if (whole > heldBack) JQDorinEvent::Get().ShowMakeGoldValue(whole - heldBack);
}

void JQUGoldLogic::OnFadeOutGoldNum(int32_t amount) {
    const double limit = JQUGoldModel::GetInstance().CurrentLimitGold;
    const auto balance = Read<double>(GoldCacheDataID);
    // With a limit of 1000, a balance of 990 plus 42 stops at 1000. A balance already above the
    // limit, such as 1200, is left alone, since the minimum would cut it down to 1000.
    if (balance <= limit) DataLookupsCache::Instance().CacheData(GoldCacheDataID, std::min(balance + amount, limit));
}

}  // namespace game
