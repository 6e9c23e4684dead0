/*
 * Turns the server's miner entries into typed records, keeps a copy of them with running totals,
 * and sends the requests that change miners. The map, the id list and the totals change only when
 * InitAllMiners rebuilds them or a disconnect clears them, while the static getters read the
 * current player data on each call. Most requests merge their reply into that data but leave the
 * copy alone, so a caller has to run InitAllMiners before it reads lists or totals again.
 * Purchases and fee requests handle their replies here, since they also store an id or a fee.
 */
#include "mining/miners/JQMinerDataManager.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/guide/GuideNodeManager.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "mining/MineUtil.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/market/JQMarketShelf.h"
#include "playerdata/typed/GameDataLumoxManager.h"

#include <algorithm>
#include <tuple>

namespace game {

namespace Dot = QZ::Dot;
using MineUtil::Read;

DESCRIBE_MEMBERS(JQMinerDataManager)

namespace {

minerPower ParsePower(const Value& power) {
    return {.Gold = Dot::Single("gold", power, 0), .Diamond = Dot::Single("diamond", power, 0)};
}

// The defaults describe a locked, uncharged piece of quality 1. AddsPower is false for it, so gear
// without data adds nothing to the totals.
BaseEquip ParseEquip(const Value& gear) {
    return {
        .id = Dot::Integer("id", gear, 0),
        .unlockLevel = Dot::Integer("unLockLevel", gear, 0),
        .quality = Dot::Integer("quality", gear, 1),
        .power = ParsePower(Dot::Find("power", gear)),
        .charge = Dot::Single("charge", gear, 0),
        .chargDepleting = Dot::Single("chargeDepleting", gear, 0),
        .unLock = Dot::Bool("unLock", gear, false),
    };
}

/// The sort key for lists from which the player selects a miner. The highest key comes first.
auto FreeListRank(const JQMinerData& miner) {
    // Level decides first, then title, then computing power in whole units. With equal level and
    // title, 12.7 and 12.3 both count as 12, so the higher id comes first. As ids are unique in
    // the map, no two miners tie and the order is the same after each refresh.
    return std::tuple(miner.Level, miner.Title, MineUtil::Truncate(miner.TotalSuanli()), miner.MinerId);
}

}  // namespace

void JQMinerDataManager::InitAllMiners() {
    // Add skips ids that it already has. Without clearing first, changed miners would keep their
    // old records and miners that are gone would stay in the lists.
    Clear();
    for (const auto& [key, entry] : Read<Table>("miners")) {
        const JQMinerData miner = ParseMinerData(entry);
        // 0 is also what the parser returns for an entry without an id, so such an entry can't be
        // addressed and is logged instead of added.
        if (miner.MinerId == 0)
            QZ::Debug::LogError(" miners.xxxx.MinerID == 0  {0}", QZ::JSON::Stringify(entry).value_or(""));
        else Add(miner);
    }
}

void JQMinerDataManager::Clear() {
    minerDataDic.clear();
    minersDataList.clear();
    totals = {};
}

void JQMinerDataManager::Add(const JQMinerData& miner) {
    // This comes before the sums, so a repeated id neither replaces the first record nor counts
    // twice.
    if (!minerDataDic.emplace(miner.MinerId, miner).second) return;
    minersDataList.push_back(miner.MinerId);
    totals.goldDigg += miner.MinerPower.Gold;
    // Gold has to be summed per piece of gear here, whereas TotalSuanli already includes the gear.
    // A miner with 2 gold, a charged piece with 0.5 and an empty piece with 1 adds 2.5.
    for (const BaseEquip& gear : miner.Equips.Slots()) {
        if (gear.AddsPower()) totals.goldDigg += gear.power.Gold;
    }
    totals.diamond += miner.TotalSuanli();
    totals.equipFees += miner.TotalFees();
    totals.minerValue += miner.BuyPrice;
}

// Also used for miners that aren't the player's, such as one from the market, so it must not
// depend on the manager's lists. Missing fields get defaults, which makes a MinerId of 0 the sign
// of an invalid entry.
JQMinerData JQMinerDataManager::ParseMinerData(const Value& entry) {
    return {
        .MinerId = Dot::Integer("id", entry, 0),
        .MinerName = Dot::String("name", entry, ""),
        .Level = Dot::Integer("level", entry, 0),
        .Owner = Dot::Long("owner", entry, 0),
        .MinerPart = minerPart::Parse(Dot::Find("part", entry)),
        .MinerPower = ParsePower(Dot::Find("power", entry)),
        .RecordTime = Dot::Integer("recordTime", entry, 0),
        .Equips = {.chuizi = ParseEquip(Dot::Find("equips.chuizi", entry)),
                   .yifu = ParseEquip(Dot::Find("equips.yifu", entry)),
                   .xiezi = ParseEquip(Dot::Find("equips.xiezi", entry))},
        .Originate = Dot::Integer("originate", entry, 0),
        .BuyPrice = Dot::Integer("buyPrice", entry, 0),
        .Title = Dot::Integer("title", entry, 0),
        .HasWorked = Dot::Bool("hasWorked", entry, false),
    };
}

// Parses the entry afresh instead of using minerDataDic, so a merged reply is visible here even
// before InitAllMiners has run.
std::optional<JQMinerData> JQMinerDataManager::GetMinerDataById(int32_t minerId) {
    const Value entry = Read<Value>("miners." + ToText(minerId));
    if (!entry) return std::nullopt;
    return ParseMinerData(entry);
}

// Works on the copy, so the result is as old as the last InitAllMiners.
std::vector<JQMinerData> JQMinerDataManager::GetMinersNotOnSale() const {
    const auto* shelf = GameDataLumoxManager::Instance().Find<JQMarketSelfShelf>(JQMarketSelfShelf::kDataId);
    std::vector<JQMinerData> miners;
    for (const auto& [id, miner] : minerDataDic) {
        // Without a shelf in the player's data, no miner counts as being on sale.
        if (!shelf || !shelf->Find(id)) miners.push_back(miner);
    }
    std::ranges::sort(miners, std::greater(), FreeListRank);
    return miners;
}

std::vector<JQMinerData> JQMinerDataManager::GetIdleMinerIdList() const {
    const auto& roads = JQMineRoadDataManager::Instance();
    auto miners = GetMinersNotOnSale();
    // Erasing keeps the relative order, so the list needn't be sorted again.
    std::erase_if(miners, [&](const JQMinerData& miner) { return !roads.IsMinerFree(miner.MinerId); });
    return miners;
}

std::vector<JQMinerData> JQMinerDataManager::GetNoWorkedMinerIdList() const {
    auto miners = GetMinersNotOnSale();
    std::erase_if(miners, [](const JQMinerData& miner) { return miner.HasWorked; });
    return miners;
}

int32_t JQMinerDataManager::GetAllMinerValue() const {
    // The sum is kept in 64 bits, because many int32 prices together can exceed the range of an
    // int32. It is only narrowed here.
    return MineUtil::Truncate(static_cast<double>(totals.minerValue));
}

bool JQMinerDataManager::IfNeedEngine(int32_t minerId) {
    const auto miner = GetMinerDataById(minerId);
    return miner && std::ranges::any_of(miner->Equips.Slots(), [](const BaseEquip& gear) { return gear.charge == 0; });
}

// Level and title steps exclude each other. With a levelLimit of 10, a miner at level 9 can only
// level up, and at level 10 only a new title is possible. Once the level reaches GetLevelupCount,
// both functions return false. The price is compared with the player's cash, although the field is
// called costGold.
bool JQMinerDataManager::IsCanLevelUp(int32_t minerId) {
    const auto& tables = MinersTitleupManager::Instance();
    const auto miner = GetMinerDataById(minerId);
    if (!miner || miner->Level >= tables.GetLevelupCount()) return false;
    const auto title = tables.GetTitleUp(miner->Title);
    if (!title || miner->Level >= title->levelLimit) return false;
    const auto level = tables.GetLevelUp(miner->Level);
    return level && BalanceResourceUtil::GetUserCash() >= level->costGold;
}

bool JQMinerDataManager::IsCanUpgrade(int32_t minerId) {
    const auto& tables = MinersTitleupManager::Instance();
    const auto miner = GetMinerDataById(minerId);
    if (!miner || miner->Level >= tables.GetLevelupCount()) return false;
    const auto title = tables.GetTitleUp(miner->Title);
    return title && miner->Level >= title->levelLimit && BalanceResourceUtil::GetUserCash() >= title->costCash;
}

bool JQMinerDataManager::HaveCanLevelUpOrUpGrade() const {
    // The ids come from the copy, but each check reads current data. An id that has vanished from
    // the data since then simply yields false.
    return std::ranges::any_of(minersDataList, [](int32_t id) { return IsCanLevelUp(id) || IsCanUpgrade(id); });
}

float JQMinerDataManager::GlobalPower() {
    return Read<float>("globalData.globalPower");
}

float JQMinerDataManager::DiamondPrice() {
    return Read<float>("globalData.diamondPrice");
}

float JQMinerDataManager::DorinMineOutput() {
    return Read<float>("globalData.maxMine");
}

float JQMinerDataManager::HistoryDiamond() {
    return Read<float>("player.totalMineData.totalHistoryDiamond");
}

float JQMinerDataManager::LockPosRatio() {
    const float mined = HistoryDiamond();
    // With 200 coins produced and 50 exported, the ratio is 150 / 200 = 0.75. Before the first
    // coin it is 1, which also avoids a division by zero.
    return mined > 0 ? (mined - Read<float>("player.totalExchangeDorin")) / mined : 1;
}

void JQMinerDataManager::LevelUp(int32_t mid, const Done& done) {
    Api.RequestLevelUp(mid, MiningAPI::MergeReply(done));
}

void JQMinerDataManager::GradeUp(int32_t mid, const Done& done) {
    Api.RequestGradeUp(mid, MiningAPI::MergeReply(done));
}

void JQMinerDataManager::OneKeyCharge(const Done& done) {
    Api.RequireOnceCharge(MiningAPI::MergeReply(done));
}

void JQMinerDataManager::EquipmentCharge(int32_t mid, const std::string& name, const Done& done) {
    Api.RequestEquipmentCharge(mid, name, MiningAPI::MergeReply(done));
}

void JQMinerDataManager::GetAMinerInfor(int32_t mid, const Done& done) {
    Api.RequestAMinerInfor(mid, MiningAPI::MergeReply(done));
}

void JQMinerDataManager::GetGlobalPowerAndPrice(const Done& done) {
    Api.RequestGlobalPowerAndDiamondPrice(MiningAPI::MergeReply(done));
}

void JQMinerDataManager::GetAllMinersInfo(const Done& done) {
    Api.RequestAllMinersInfo(MiningAPI::MergeReply(done));
}

void JQMinerDataManager::AddMinerLife(int32_t mid, const Done& done) {
    Api.RequestAddMinerLife(mid, MiningAPI::MergeReply(done));
}

void JQMinerDataManager::GetNewMiner(bool isGuideBuy, const QZ::Action<int32_t>& done) {
    const auto onReply = [this, isGuideBuy, done](const Value& result) {
        // Without a result, neither the guide's flag nor NewMinerDataID changes, so the next press
        // during the guide asks for the free miner again.
        if (!result) return;
        // Until the server has given the free miner, a press on "Buy" must not send the request that costs money.
        if (isGuideBuy) GuideNodeManager::Instance().IsGuideBuyMiner = false;
        const Table miners = Dot::Object("miners", result);
        // The new miner's id is the key of the first entry under "miners". It becomes 0 if there
        // is no entry or the key isn't a number.
        NewMinerDataID = miners.Empty() ? 0 : ParseInt32(miners.begin()->name).value_or(0);
        // Has to happen before the callback, which looks the miner up by NewMinerDataID in the
        // player's data.
        DataLookupsCache::Instance().CacheData(result);
        if (!miners.Empty()) return done(NewMinerDataID);
        // The miner is paid for, but the reply doesn't have it.
        GetAllMinersInfo([done](bool) { done(0); });
    };
    if (isGuideBuy) Api.RequestGuideBuyMiner(onReply);
    else Api.RequestBuyMiner(onReply);
}

void JQMinerDataManager::GetMinerFee(const Done& done, int32_t mid, const std::string& name) {
    const auto onReply = [this, done](const Value& result) {
        CurFee = Dot::Single("chargeFee", result, 0);
        // CurFee is 0 both for a missing fee and for a fee of 0, so the callback is told whether
        // the reply contained one. This reply isn't merged into the player's data.
        done(bool(Dot::Find("chargeFee", result)));
    };
    Api.RequestChargeFee(onReply, mid, name);
}

void JQMinerDataManager::Disconnect(bool) {
    State = QZ::Lumox::SubSystemState::Disconnected;
    // Drops the account's miners and the values from its last requests, so they don't show up
    // after the next login, when OnLoggedIn rebuilds the lists.
    Clear();
    NewMinerDataID = 0;
    CurFee = 0;
}

}  // namespace game
