/*
 * Models one challenge level as a graph of nodes and answers what the player may see and where the
 * hero may go. InitMap builds the nodes and their links from the player's data; type, completion
 * and position are then looked up by path at each call, so a server update shows without a
 * rebuild. What a node reveals depends on its neighbours: GetNodeState asks the parents and
 * children, and IsCanMoveTo builds on that answer. Only the links, IsArrived and IsMapSight are
 * held in memory, and a rebuild starts them afresh.
 */
#include "features/campaigns/challenge/ChallengeDungeonMap.h"

#include "core/json/Dot.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "features/campaigns/maps/NodeLinks.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "gamedata/templates/tables/ParseVector.h"

#include <algorithm>

namespace game {

using namespace QZ;

using enum ChallengeNodeType;

// For node "12" of level "3" the path is "userCampaignStatus.challengeChapters.3.campaigns.12".
const Value& ChallengeDungeonNode::GetRecord() const {
    return Dot::Find(mainMap.GetPath("campaigns." + nodeId), GetPlayerData());
}

ChallengeNodeType ChallengeDungeonNode::GetNodeType() const {
    return ChallengeNodeType(Dot::Integer("type", GetRecord(), 0));
}

int32_t ChallengeDungeonNode::GetDiceNum() const {
    return Dot::Integer("dice", GetRecord(), 0);
}

bool ChallengeDungeonNode::IsNodeCompleted() const {
    return Dot::Integer("complete", GetRecord(), 0) > 0;
}

// Completion is tested first, so a completed node never turns Unknown again, whatever its
// neighbours are. Links count in both directions.
DungeonState ChallengeDungeonNode::GetNodeState() const {
    if (IsNodeCompleted()) return DungeonState::Complated;
    const bool isKnown = mainMap.IsMapSight || IsParentInSight() || IsChildInSight();
    return isKnown ? DungeonState::UnComplated : DungeonState::Unknown;
}

bool ChallengeDungeonNode::GivesSight(const std::vector<ChallengeDungeonNode*>& neighbours) {
    for (const ChallengeDungeonNode* neighbour : neighbours) {
        if (neighbour->IsNodeCompleted()) return true;
        if (neighbour->HasChoice()) return neighbour->IsArrived;
    }
    return false;
}

bool ChallengeDungeonNode::HasChoice() const {
    return GetNodeType() == AltarPoint || GetNodeType() == PortalPoint;
}

// Depends on the type alone, so it stays true after the enemy is beaten. Callers must also check
// IsNodeCompleted.
bool ChallengeDungeonNode::HadMonster() const {
    const ChallengeNodeType type = GetNodeType();
    return type == NormalPoint || type == ElitePoint || type == BossPoint;
}

std::string ChallengeDungeonNode::GetNodeMonsterModelName() const {
    const auto monsterId = ParseInt32(Dot::Array("data.encounter", GetRecord())[0].ToText());
    const auto& characters = CharacterTemplateManager::Instance();
    const auto monster = monsterId ? characters.GetMonsterInfo(*monsterId) : nullptr;
    const auto hero = monster ? characters.GetHeroInfo(monster->character_id) : nullptr;
    return hero ? hero->model_name : "";
}

Vec2 ChallengeDungeonNode::GetNodePos() const {
    // Limits the number of frames that the hero needs to walk there.
    constexpr float kFarthest = 10000;
    const Vec2 position = ParseVector<2>(Dot::String("pos", GetRecord(), "")).value_or(Vec2(0));
    // Written as "<=" so that a position that isn't a number fails the test too, and falls back to
    // the centre.
    return glm::length(position) <= kFarthest ? position : Vec2(0);
}

void ChallengeDungeonMap::InitMap(const std::string& id) {
    if (id.empty()) return;
    // Reset for each level; otherwise a level opened by an altar would leave the next one fully
    // visible.
    IsMapSight = false;
    mapId = id;
    BuildNodeTree();
}

static std::vector<std::string> ReadIds(std::string_view name, const Value& record) {
    std::vector<std::string> ids;
    for (const Value& id : Dot::Array(name, record)) ids.push_back(id.ToText());
    return ids;
}

void ChallengeDungeonMap::BuildNodeTree() {
    nodeList.clear();
    for (const auto& [id, record] : Dot::Object(GetPath("campaigns"), GetPlayerData())) {
        auto node = std::make_unique<ChallengeDungeonNode>(id, *this);
        // Linked before it joins nodeList, so the node can't find itself there. The links are raw
        // pointers; they survive growth of the list because each node is allocated on its own.
        LinkToEarlierNodes(*node, *this, ReadIds("next", record), ReadIds("pre", record));
        nodeList.push_back(std::move(node));
    }
}

ChallengeDungeonNode* ChallengeDungeonMap::GetNodeById(const std::string& id) const {
    const auto found = std::ranges::find(nodeList, id, &ChallengeDungeonNode::NodeId);
    return found == nodeList.end() ? nullptr : found->get();
}

// The pointers belong to the map and dangle after Clear or the next InitMap.
std::vector<ChallengeDungeonNode*> ChallengeDungeonMap::GetKnownNodeList() const {
    std::vector<ChallengeDungeonNode*> known;
    for (const auto& node : nodeList) {
        if (node->GetNodeState() != DungeonState::Unknown) known.push_back(node.get());
    }
    return known;
}

std::string ChallengeDungeonMap::GetPath(std::string_view member) const {
    return Format("{0}.{1}.{2}", kChaptersPath, mapId, member);
}

std::string ChallengeDungeonMap::GetMapName() const {
    return Dot::String(GetPath("mapName"), GetPlayerData(), "");
}

std::string ChallengeDungeonMap::GetCurStandNodeId() const {
    return Dot::String(GetPath("curPoint"), GetPlayerData(), "");
}

bool ChallengeDungeonMap::IsNodeNearBy(const std::string& nodeId) const {
    return HasNeighbour(GetCurStandNode(), nodeId);
}

// The refusals without a message come first, so the one about camp points appears only if points
// are all that is lacking.
ChallengeDungeonMap::MoveCheck ChallengeDungeonMap::IsCanMoveTo(const ChallengeDungeonNode& target) const {
    constexpr int32_t kNoCampPoints = 902259;
    if (!IsNodeNearBy(target.NodeId())) return {};
    const ChallengeDungeonNode& stand = *GetCurStandNode();
    const bool isHeldByEnemy = stand.HadMonster() && !stand.IsNodeCompleted();
    // From an unbeaten enemy the hero may only retreat: a completed neighbour is allowed, an
    // uncompleted one is not.
    if (isHeldByEnemy && !target.IsNodeCompleted()) return {};
    if (target.GetNodeType() != InitPoint && target.GetNodeState() == DungeonState::Unknown) return {};
    if (GetCampPoint() <= 0) return {.messageId = kNoCampPoints};
    return {.isAllowed = true};
}

// Read from the player's data, so a level that was revealed once is revealed again when it is
// reopened.
bool ChallengeDungeonMap::HadOpenSightDiceNum() const {
    return std::ranges::any_of(nodeList, [](const auto& node) { return node->GetDiceNum() == 1; });
}

int32_t ChallengeDungeonMap::GetCampPoint() {
    return Dot::Integer(kCampPointPath, GetPlayerData(), 0);
}

int32_t ChallengeDungeonMap::GetCurLevel() {
    return Dot::Integer(Format("{0}.curLevel", kChaptersPath), GetPlayerData(), 0);
}

int32_t ChallengeDungeonMap::GetMaxLevel() {
    return Dot::Integer(Format("{0}.maxLevel", kChaptersPath), GetPlayerData(), 0);
}

}  // namespace game
