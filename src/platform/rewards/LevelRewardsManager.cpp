#include "platform/rewards/LevelRewardsManager.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "service/login/LoginManager.h"

#include <algorithm>
#include <utility>

namespace QZ::Lumox {

DESCRIBE_MEMBERS(LevelRewardsManager)

void LevelRewardsManager::Initialize(const Config&) {
    api = std::make_unique<LevelRewardsAPI>();
}

void LevelRewardsManager::Connect() {
    LoginManager& login = LoginManager::Instance();
    const std::vector<LevelUpNode> notices = std::exchange(lastNotices, {});
    if (player == login.LocalUserId()) {
        LevelUpQueue.insert(LevelUpQueue.begin(), notices.begin(), notices.end());
        std::ranges::stable_sort(LevelUpQueue, {}, &LevelUpNode::NewLevel);
    } else if (player.Valid()) {
        status = {};
        milestones.clear();
    }
    player = login.LocalUserId();
    const Table& data = login.LoginData();
    if (data["levelrewards"].As<Table>()) OnFetch("", data);
    State = SubSystemState::Connected;
}

void LevelRewardsManager::Disconnect(bool isLogout) {
    // The next session's first notices arrive before Connect, and may be another player's.
    if (State == SubSystemState::Connected) lastNotices = std::exchange(LevelUpQueue, {});
    if (isLogout) Forget();
}

void LevelRewardsManager::Forget() {
    player = Id::Null;
    status = {};
    milestones.clear();
    LevelUpQueue.clear();
    lastNotices.clear();
}

void LevelRewardsManager::Async(const std::string& message, const Value& payload) {
    if (EqualsIgnoringCase(message, "sync")) return api->FetchStatus({this, &LevelRewardsManager::OnFetch});
    if (!EqualsIgnoringCase(message, "level-up")) return;
    auto* text = payload.As<std::string>();
    const Value data = text ? JSON::ParseOrNone(*text, "the new level") : payload;
    if (auto* table = data.As<Table>()) OnLevelUp(*table);
}

void LevelRewardsManager::OnFetch(const std::string& error, const Value& data) {
    if (!error.empty()) return Debug::LogError("Error Fetching Level Rewards: {0}", error);
    TakeStatus(data);
    milestones.clear();
    for (const Value& milestone : Dot::Array("levelrewards_milestones", data)) milestones.emplace_back(milestone);
}

void LevelRewardsManager::TakeStatus(const Value& data) {
    auto* levels = Dot::Find("levelrewards", data).As<Table>();
    if (!levels) return;
    status = LevelRewardsStatus(*levels);
    TellLevelChange();
}

/// A listener that fails mustn't keep the player out of the game.
void LevelRewardsManager::TellLevelChange() const {
    Guarded("A listener of the player's level", [&] { OnLevelChange(status); });
}

void LevelRewardsManager::OnLevelUp(const Table& data) {
    LevelUpNode node{data};
    LevelUpQueue.insert(std::ranges::upper_bound(LevelUpQueue, node.NewLevel, {}, &LevelUpNode::NewLevel), node);
    if (data["levelrewards"].As<Table>()) TakeStatus(data);
    else TellLevelChange();
}

const LevelUpNode* LevelRewardsManager::GetNextLevelUpNotMove(const std::string& typeName) const {
    const auto found = std::ranges::find(LevelUpQueue, typeName, &LevelUpNode::Category);
    return found == LevelUpQueue.end() ? nullptr : &*found;
}

std::optional<LevelUpNode> LevelRewardsManager::GetNextLevelUp(const std::string& typeName) {
    const LevelUpNode* next = GetNextLevelUpNotMove(typeName);
    if (!next) return std::nullopt;
    const LevelUpNode taken = *next;
    LevelUpQueue.erase(LevelUpQueue.begin() + (next - LevelUpQueue.data()));
    return taken;
}

void LevelRewardsManager::PrintHashTable(std::string_view title, const Table& data) {
    Debug::Log("******[LevelRewardsManager] {0} data.Count={1}", title, data.Size());
    for (const auto& [name, value] : data) Debug::Log("      Entry: {0} : {1}", name, value);
}

template <class Matches>
static int32_t FindLevel(const std::vector<LevelMilestone>& milestones, const std::string& category,
                         const Matches& matches) {
    for (const LevelMilestone& milestone : milestones) {
        if (milestone.redeemer && milestone.category == category && matches(*milestone.redeemer))
            return milestone.level;
    }
    return -1;
}

int32_t LevelRewardsManager::GetMilestoneRedeemerLevel(const std::string& redeemerType, int32_t quantity,
                                                       const std::string& category) const {
    return FindLevel(milestones, category, [&](const RedeemerItem& reward) {
        return reward.Type == redeemerType && reward.Quantity == quantity;
    });
}

int32_t LevelRewardsManager::GetMilestoneRedeemerLevel(const std::string& redeemerType, const std::string& dataType,
                                                       int32_t quantity, const std::string& category) const {
    const RedeemerItem wanted(redeemerType, dataType, quantity);
    return FindLevel(milestones, category, [&](const RedeemerItem& reward) { return reward == wanted; });
}

int32_t LevelRewardsManager::GetMilestoneRedeemerLevel(const std::string& redeemerType, const std::string& dataType,
                                                       const std::string& category) const {
    const RedeemerItem wanted(redeemerType, dataType, 0);
    return FindLevel(milestones, category, [&](const RedeemerItem& reward) { return reward.IsSameItem(wanted); });
}

}  // namespace QZ::Lumox
