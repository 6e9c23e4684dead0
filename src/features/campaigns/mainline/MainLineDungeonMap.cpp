/*
 * Joins a chapter's templates with the player's progress in a graph of nodes. InitMap creates and
 * links the nodes once, while stars, completion and opened boxes are looked up in the player data
 * on every call, so new progress shows without another InitMap. The nodes reach that data through
 * a reference to their map, so they must not outlive it.
 */
#include "features/campaigns/mainline/MainLineDungeonMap.h"

#include "core/json/Dot.h"
#include "engine/base/text/Format.h"
#include "features/campaigns/maps/NodeLinks.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/world/SceneTemplateManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

// The node's own record comes first, so a completed node stays Complated whatever its parents say.
DungeonState MainLineDungeonNode::GetNodeState() const {
    if (IsNodeCompleted()) return DungeonState::Complated;
    return IsParentCompleted() ? DungeonState::UnComplated : DungeonState::Unknown;
}

int32_t MainLineDungeonNode::GetStarNum() const {
    // Prevents an overflow when the numbers from the server are added up.
    constexpr int32_t kMostStars = 1000;
    if (NodeType() != MainLineNodeType::MainBattle) return 0;
    return std::clamp(Dot::Integer("star", GetRecord(), 0), 0, kMostStars);
}

bool MainLineDungeonNode::IsNodeCompleted() const {
    return Dot::Integer("complete", GetRecord(), 0) > 0;
}

bool MainLineDungeonNode::IsParentCompleted() const {
    // One completed parent is enough. Without parents this is false, so such a node goes from
    // Unknown straight to Complated.
    return std::ranges::any_of(ParentNodeList, &MainLineDungeonNode::IsNodeCompleted);
}

const Value& MainLineDungeonNode::GetRecord() const {
    return Dot::Find("campaigns." + NodeId(), mainMap.GetProgress());
}

// An empty id changes nothing. An unknown id leaves a map without nodes and with a null chapter
// template.
void MainLineDungeonMap::InitMap(const std::string& id) {
    if (id.empty()) return;
    const auto& scenes = SceneTemplateManager::Instance();
    mapId = id;
    // Reset together with the list, because it points to one of the nodes destroyed on the next
    // line.
    curStandNode = nullptr;
    nodeList.clear();
    chapterTpl = scenes.GetOrvikMainChatpterTplById(id);
    if (!chapterTpl) return;

    for (const std::string& campaignId : chapterTpl->CampaignList) {
        const auto campaign = scenes.GetOrvikMainCampaignTplById(campaignId);
        if (!campaign) continue;
        auto node = std::make_unique<MainLineDungeonNode>(campaign, *this);
        // The node is linked before it joins the list, so it only meets earlier ones, and gets
        // both its next and previous ids because either may come first. The links stay valid as
        // the list grows, since the nodes are allocated separately.
        LinkToEarlierNodes(*node, *this, campaign->NextCampaigns, campaign->PreCampaigns);
        nodeList.push_back(std::move(node));
    }
}

MainLineDungeonNode* MainLineDungeonMap::GetNodeById(const std::string& id) const {
    const auto found = std::ranges::find(nodeList, id, &MainLineDungeonNode::NodeId);
    return found == nodeList.end() ? nullptr : found->get();
}

// Returns the node itself, not its id, or null if the chapter has none of this type.
MainLineDungeonNode* MainLineDungeonMap::GetInitNodeId() const {
    const auto found = std::ranges::find(nodeList, MainLineNodeType::Init, &MainLineDungeonNode::NodeType);
    return found == nodeList.end() ? nullptr : found->get();
}

MainLineDungeonNode* MainLineDungeonMap::FindLast(MainLineNodeType type) const {
    const auto found = std::ranges::find(nodeList.rbegin(), nodeList.rend(), type, &MainLineDungeonNode::NodeType);
    return found == nodeList.rend() ? nullptr : found->get();
}

void MainLineDungeonMap::SetCurStandNode(const std::string& nodeId) {
    if (MainLineDungeonNode* node = GetNodeById(nodeId)) curStandNode = node;
}

bool MainLineDungeonMap::IsNodeNearBy(const std::string& nodeId) const {
    return HasNeighbour(curStandNode.Get(), nodeId);
}

int32_t MainLineDungeonMap::GetCurStarNum() const {
    int32_t stars = 0;
    for (const auto& node : nodeList) stars += node->GetStarNum();
    return stars;
}

// The maximum is the highest star count that a box asks for, not the sum over the battles: boxes
// at 10, 20 and 30 give 30.
int32_t MainLineDungeonMap::GetMaxStarNum() const {
    if (!chapterTpl) return 0;
    int32_t most = 0;
    for (const auto& [stars, box] : chapterTpl->BoxDic) most = std::max(most, stars);
    return most;
}

float MainLineDungeonMap::GetMapCompletionPercent() const {
    if (nodeList.empty()) return 0;
    // Nodes of every type count equally, so 3 completed of 4 give 0.75. The result is a fraction,
    // not a percentage.
    return float(std::ranges::count_if(nodeList, &MainLineDungeonNode::IsNodeCompleted)) / float(nodeList.size());
}

bool MainLineDungeonMap::IsStarBoxHadGot(int32_t starNum) const {
    return Dot::Bool(Format("box.{0}", starNum), GetProgress(), false);
}

int32_t MainLineDungeonMap::StarorbCount() const {
    return Dot::Integer("starorbCount", GetProgress(), 0);
}

const Value& MainLineDungeonMap::GetProgress() const {
    return Dot::Find(Format("{0}.{1}", kChaptersPath, mapId), GetPlayerData());
}

// This value is stored beside the chapter records and not inside one, so it needs no InitMap. It
// is empty if nothing is stored.
std::string MainLineDungeonMap::GetMaxCampaignId() {
    return Dot::String(Format("{0}.curPoint", kChaptersPath), GetPlayerData(), "");
}

}  // namespace game
