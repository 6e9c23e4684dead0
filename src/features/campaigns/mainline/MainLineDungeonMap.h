#pragma once

#include "core/Names.h"
#include "features/campaigns/maps/DungeonHudConfig.h"
#include "gamedata/templates/world/OrvikTemplates.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

class MainLineDungeonMap;

/// A campaign on a chapter's map. Its progress is read from the player's data each time.
class MainLineDungeonNode : public Tracked {
public:
    MainLineDungeonNode(std::shared_ptr<const OrvikMainCampaignsTemplate> campaign, const MainLineDungeonMap& map)
        : campaignsTpl(std::move(campaign)), mainMap(map) {}

    std::vector<MainLineDungeonNode*> ParentNodeList;
    std::vector<MainLineDungeonNode*> ChildNodeList;

    const std::string& NodeId() const { return campaignsTpl->Id; }
    const MainLineDungeonMap& MainMap() const { return mainMap; }
    const OrvikMainCampaignsTemplate& CampaignsTpl() const { return *campaignsTpl; }
    MainLineNodeType NodeType() const { return campaignsTpl->Type; }

    DungeonState GetNodeState() const;
    /// Only main battles have stars.
    int32_t GetStarNum() const;
    bool IsNodeCompleted() const;
    bool IsParentCompleted() const;

private:
    const Value& GetRecord() const;

    std::shared_ptr<const OrvikMainCampaignsTemplate> campaignsTpl;
    const MainLineDungeonMap& mainMap;
};

/// The nodes of one chapter, and the player's progress.
class MainLineDungeonMap {
public:
    static constexpr char kChaptersPath[] = "userCampaignStatus.normalChapters";

    /// The hero's current node. Set by the chapter screen.
    Ref<MainLineDungeonNode> curStandNode;

    /// If the chapter is unknown, the map is empty. Campaigns that aren't in the tables are left out.
    void InitMap(const std::string& id);

    const std::string& MapId() const { return mapId; }
    const std::vector<std::unique_ptr<MainLineDungeonNode>>& NodeList() const { return nodeList; }
    const OrvikMainChapterTemplate* ChapterTpl() const { return chapterTpl.get(); }
    MainLineDungeonNode* GetNodeById(const std::string& id) const;
    /// The first node, or null.
    MainLineDungeonNode* GetInitNodeId() const;
    MainLineDungeonNode* starorbNode() const { return FindLast(MainLineNodeType::Starorb); }
    MainLineDungeonNode* passwordBoxNode() const { return FindLast(MainLineNodeType::PasswordBox); }

    void SetCurStandNode(const std::string& nodeId);
    bool IsNodeNearBy(const std::string& nodeId) const;

    int32_t GetCurStarNum() const;
    /// The highest number of stars that a star box requires.
    int32_t GetMaxStarNum() const;
    /// From 0 to 1.
    float GetMapCompletionPercent() const;
    bool IsStarBoxHadGot(int32_t starNum) const;
    int32_t StarorbCount() const;
    /// The chapter's entry in the player's data; null before the first visit.
    const Value& GetProgress() const;

    /// The id of the player's latest campaign; empty before the first move.
    static std::string GetMaxCampaignId();

private:
    MainLineDungeonNode* FindLast(MainLineNodeType type) const;

    std::string mapId;
    std::shared_ptr<const OrvikMainChapterTemplate> chapterTpl;
    std::vector<std::unique_ptr<MainLineDungeonNode>> nodeList;
};

}  // namespace game
