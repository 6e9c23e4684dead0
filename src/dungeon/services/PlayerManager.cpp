/*
 * Keeps the player's statistics on the device and handles the requests about the player's account.
 * CompleteLevel() adds a level's statistics to the sums through SetStats(), queues a record of the
 * level and saves both; GetStat() reads the sums. The other methods use `_api`, which Initialize()
 * creates, and pass the results to the profile or to the manager's events.
 */
#include "dungeon/services/PlayerManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "dungeon/records/ProfileManager.h"
#include "dungeon/services/BusyRequest.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Clamp.h"
#include "engine/base/system/DateTime.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/settings/UserData.h"
#include "shell/util/development/DebugSystem.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(PlayerManager)

/// The setting that keeps the statistics, and its entries.
static constexpr std::string_view kOfflineDataKey = "secure-offline-data";
static constexpr std::string_view kStatsKey = "stats";
static constexpr std::string_view kRequestQueueKey = "__requestQueue";

void PlayerAPI::Get(const Callback& callback) {
    // Uses Send() directly and not the helpers of CodeAPI, so their check for an ended session
    // isn't made here.
    Send(GetEndPoint().Get("/player"), callback);
}

void PlayerAPI::BuyCharacterSlot(const CodeHandler& callback) {
    // The callback gets the server's reply unchanged; PlayerManager::BuyCharacterSlot() takes the
    // new values from it.
    PostOnceForCode("/player/buyCharacterSlot", {}, WhileBusy(callback));
}

void PlayerAPI::SetDataVersion(const std::string& versionId) {
    PostForCode("/player/setDataVersion", {{"versionId", versionId}}, {});
}

void PlayerManager::Initialize(const Config&) {
    _api.emplace(Hub::Instance().ApiEndPoint());
    // Nothing reads the saved statistics back, or the levels in them would pile up from run to run.
    LoginManager::Instance().OnPlayerLeft.Add({this, [this] { _data = Data{Id::Offline}; }});
}

// Adds to the stored statistics in spite of the name: 5 kills and 1 death, given 3 kills, become 8
// kills and 1 death. Changes only the data in memory; saving is up to the caller.
void PlayerManager::SetStats(const Table& stats) {
    Table sums;
    for (const auto& [name, value] : Dot::Object(kStatsKey, _data.data)) sums.Set(name, value);
    for (const auto& [name, value] : stats) {
        const Value* present = sums.Find(name);
        // A statistic without an earlier value is stored as it came, without conversion to an
        // integer.
        if (!present) {
            sums.Set(name, value);
            continue;
        }
        // Summed in 64 bits, so that it can't overflow before the clamp: 2147483000 + 1000 ends as
        // 2147483647.
        const int64_t sum = int64_t{Dot::Integer("", *present, 0)} + Dot::Integer("", value, 0);
        sums.Set(name, ClampToInt32(sum));
    }
    _data.StoreResult(Table{{std::string(kStatsKey), sums}}, true);
}

void PlayerManager::CompleteLevel(const std::string& levelName, const Table& stats) {
    // A level without statistics isn't queued or saved at all.
    if (stats.Empty()) return;
    SetStats(stats);

    Table copy;
    for (const auto& [name, value] : stats) copy.Set(name, value);
    List queue;
    // The queue is rebuilt with the earlier requests first, so it stays in the order of
    // completion.
    for (const Value& request : Dot::Array(kRequestQueueKey, _data.data)) queue.Add(request);
    queue.Add(Table{
        {"levelName", levelName}, {"stats", copy}, {"requestId", DateTime::Now().Format("'r'MM/dd/yyyy HH:mm:ss")}});
    _data.StoreResult(Table{{std::string(kRequestQueueKey), queue}}, true);
    // Comes last, so that one save covers both the sums and the queue.
    _data.Save(kOfflineDataKey);
}

int32_t PlayerManager::GetStat(const std::string& stat) const {
    return Dot::Integer("", Dot::Object(kStatsKey, _data.data)[stat], 0);
}

void PlayerManager::UpdateHardCurrencyFromResponse(const Value& data) {
    const Value& hardCurrency = Dot::Find("hardCurrency", data);
    // A reply without the entry raises no event, so listeners don't take a missing amount for 0.
    if (hardCurrency) OnHardCurrencyChange(Dot::Integer("", hardCurrency, 0));
}

void PlayerManager::UpdateCharacterSlotsFromData(const Value& data) {
    // A reference, so the assignment below changes the profile itself. A reply without
    // "characterSlots" keeps the present number.
    int32_t& slots = game::ProfileManager::Instance().NumCharacterSlots;
    slots = Dot::Integer("characterSlots", data, slots);
}

void PlayerManager::BuyCharacterSlot(const Action<bool>& isSuccessful) {
    _api->BuyCharacterSlot([this, isSuccessful](eResponseCode code, const Value& result) {
        if (code != eResponseCode::Success) return isSuccessful(false);
        // The currency and the slots are updated before the callback, which can then show the new
        // values.
        UpdateHardCurrencyFromResponse(result);
        UpdateCharacterSlotsFromData(result);
        isSuccessful(true);
    });
}

void PlayerManager::GetPlayerData() {
    _api->Get([this](const std::string& error, const Value&) {
        // The content of the reply isn't read here; listeners learn only that it has arrived.
        if (error.empty()) OnReceivedPlayerData({});
        else Debug::LogError("Failed to get player data: {0}", error);
    });
}

void PlayerManager::InitDataVersion() {
    const std::string& version = game::UserData::Instance().CustomDataVersion;
    // An empty setting means that no version was chosen, and the server isn't asked to change it.
    if (version.empty()) return;
    game::DebugSystem::Log("Initialized data version to: " + version);
    _api->SetDataVersion(version);
}

}  // namespace QZ::Lumox
