#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "features/campaigns/maps/DungeonHudConfig.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class ChallengeDungeonMap;

/// A node of a challenge level. Everything except its links is read from the player's data each time.
class ChallengeDungeonNode : public Tracked {
public:
    ChallengeDungeonNode(std::string id, const ChallengeDungeonMap& map) : nodeId(std::move(id)), mainMap(map) {}

    /// True if the hero has been here since the map was built.
    bool IsArrived = false;
    std::vector<ChallengeDungeonNode*> ParentNodeList;
    std::vector<ChallengeDungeonNode*> ChildNodeList;

    const std::string& NodeId() const { return nodeId; }
    const ChallengeDungeonMap& MainMap() const { return mainMap; }
    ChallengeNodeType GetNodeType() const;
    int32_t GetDiceNum() const;
    bool IsNodeCompleted() const;
    DungeonState GetNodeState() const;
    bool IsParentInSight() const { return GivesSight(ParentNodeList); }
    bool IsChildInSight() const { return GivesSight(ChildNodeList); }
    /// True for portals and altars, where the player must first choose what to do.
    bool HasChoice() const;
    bool HadMonster() const;
    /// Empty if the node has no enemy, or if the enemy isn't in the tables.
    std::string GetNodeMonsterModelName() const;
    /// The centre of the map if the position is invalid.
    Vec2 GetNodePos() const;

private:
    static bool GivesSight(const std::vector<ChallengeDungeonNode*>& neighbours);
    const Value& GetRecord() const;

    std::string nodeId;
    const ChallengeDungeonMap& mainMap;
};

/// The nodes of one challenge level, with the rules for which nodes are visible and where the player can move.
class ChallengeDungeonMap {
public:
    static constexpr char kChaptersPath[] = "userCampaignStatus.challengeChapters";
    static constexpr char kCampPointPath[] = "res.chall-camp-point.v";

    struct MoveCheck {
        bool isAllowed = false;
        /// The message to show if the move isn't allowed; 0 for none.
        int32_t messageId = 0;
    };

    explicit ChallengeDungeonMap(const std::string& id = "") { InitMap(id); }
    ChallengeDungeonMap(const ChallengeDungeonMap&) = delete;

    /// If true, all nodes are visible.
    bool IsMapSight = false;

    void InitMap(const std::string& id);
    /// Forgets the nodes.
    void Clear() { nodeList.clear(); }
    const std::string& MapId() const { return mapId; }
    const std::vector<std::unique_ptr<ChallengeDungeonNode>>& NodeList() const { return nodeList; }
    ChallengeDungeonNode* GetNodeById(const std::string& id) const;
    std::vector<ChallengeDungeonNode*> GetKnownNodeList() const;

    /// The path of one of this level's members in the player's data.
    std::string GetPath(std::string_view member) const;
    std::string GetMapName() const;
    std::string GetCurStandNodeId() const;
    ChallengeDungeonNode* GetCurStandNode() const { return GetNodeById(GetCurStandNodeId()); }
    bool IsNodeNearBy(const std::string& nodeId) const;
    MoveCheck IsCanMoveTo(const ChallengeDungeonNode& target) const;
    bool HadOpenSightDiceNum() const;

    static int32_t GetCampPoint();
    static int32_t GetCurLevel();
    static int32_t GetMaxLevel();

private:
    void BuildNodeTree();

    std::string mapId;
    std::vector<std::unique_ptr<ChallengeDungeonNode>> nodeList;
};

}  // namespace game
