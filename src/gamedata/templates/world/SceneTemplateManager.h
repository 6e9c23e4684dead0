#pragma once

#include "gamedata/templates/tables/TemplateIndex.h"
#include "gamedata/templates/tables/TemplateList.h"
#include "gamedata/templates/world/CampaignTemplates.h"
#include "gamedata/templates/world/EncounterTemplates.h"
#include "gamedata/templates/world/LandTemplates.h"
#include "gamedata/templates/world/OrvikTemplates.h"

namespace VQ::DataCache {
struct ConditionScene;
}

namespace game {

/// The game's scenes, with their figures: the stages of the chapters, the dungeons of alliances, the lands, and the
/// Orvik line.
class SceneTemplateManager {
public:
    static SceneTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionScene& tables);

    // Unless noted, these log a warning and return null if there is no such template.

    std::shared_ptr<const CampaignTemplate> GetCampaign(const std::string& name) const;
    std::shared_ptr<const ChapterTemplate> GetChapter(const TemplateId& name) const;
    /// In the order of the table.
    Templates<ChapterTemplate> GetChapters(int32_t type) const;
    /// Logs an error when there are none.
    Templates<CampaignTemplate> GetChapterCampaigns(const TemplateId& chapter) const;

    std::shared_ptr<const AllianceCampaignTemplate> GetAllianceCampaign(const std::string& name) const;
    const TemplateIndex<std::string, AllianceCampaignTemplate>& GetAllianceCampaigns() const {
        return allianceCampaigns;
    }

    std::shared_ptr<const EncounterTemplate> GetEncounter(const std::string& campaign,
                                                          const std::string& locator) const;
    std::shared_ptr<const AllianceEncounterTemplate> GetAllianceEncounter(const std::string& campaign,
                                                                          const std::string& locator) const;
    std::shared_ptr<const InteractTemplate> GetInteract(const std::string& name) const;

    std::shared_ptr<const LayoutTemplate> GetLayout(const std::string& name, int32_t wave) const;
    const TemplateIndex<std::string, LayoutTemplate>& GetLayouts() const { return layouts; }
    /// All waves.
    Templates<LayoutTemplate> GetLayoutsByName(const std::string& name) const;
    /// A random scene for a battle without one of its own. Null, without a warning, if the table is empty.
    std::shared_ptr<const CombatMapTemplate> GetRandomCombatMap() const;

    std::shared_ptr<const MainLandTemplate> GetMainLand(const std::string& name) const;
    const TemplateIndex<std::string, MainLandTemplate>& GetMainLands() const { return mainLands; }
    std::shared_ptr<const MainLandEncounterTemplate> GetMainLandEncounter(const std::string& land,
                                                                          const std::string& locator) const;
    /// By the locator without the number of the copy: "Ghost_" for "Ghost_3".
    std::shared_ptr<const MainlandsGhostTemplate> GetMainLandsGhost(const std::string& land,
                                                                    const std::string& locator) const;

    // What stands in a scene. The server tells the role of each: "c_enemy" in a stage, "a_boss" in an alliance's
    // dungeon, "ghost", or others in a land.

    /// Searches the table that belongs to the role.
    static std::shared_ptr<const SceneFigureTemplate> GetFigure(const std::string& scene, const std::string& role,
                                                                const std::string& npc);
    static std::shared_ptr<const MainLandEncounterTemplate> GetMainLandsNPCData(const std::string& scene,
                                                                                const std::string& npc);
    // These two are empty if there is no such figure.
    static std::string GetNPCModel(const std::string& scene, const std::string& role, const std::string& npc);
    static std::string GetNPCName(const std::string& scene, const std::string& role, const std::string& npc);
    /// The dialogues that begin at certain places, "locator:dialogue,…". The type is "mainlands" or "campaigns"; others
    /// have none.
    static std::string GetSceneTriggerDialgue(const std::string& scene, std::string_view type);
    /// The portals; only scenes of the type "mainlands" have some. A malformed one is logged and left out.
    static std::vector<TransferTriggerEntry> GetSceneTransferPoints(const std::string& scene, std::string_view type);

    const TemplateIndex<std::string, OrvikMainLandTemplate>& GetOrvikMainLand() const { return orvikLands; }
    std::shared_ptr<const OrvikMainLandTemplate> GetOrvikMainLandTplById(const std::string& id) const;
    std::shared_ptr<const OrvikMainChapterTemplate> GetOrvikMainChatpterTplById(const std::string& id) const;
    std::shared_ptr<const OrvikMainCampaignsTemplate> GetOrvikMainCampaignTplById(const std::string& id) const;
    const TemplateIndex<int32_t, OrvikChallengeChapter>& GetOrvikChallengeChapter() const { return orvikChallenges; }
    /// Null, without a warning, when there is none.
    std::shared_ptr<const OrvikChallengeChapter> GetOrvikChallengeChapterById(int32_t level) const;

private:
    struct ChaptersOfType {
        int32_t type = 0;
        TemplateIndex<int32_t, ChapterTemplate> chapters;
    };
    void InitChapters(const VQ::DataCache::ConditionScene& tables);

    TemplateIndex<std::string, CampaignTemplate> campaigns;
    TemplateIndex<std::string, AllianceCampaignTemplate> allianceCampaigns;
    TemplateIndex<std::string, EncounterTemplate> encounters;
    TemplateIndex<std::string, AllianceEncounterTemplate> allianceEncounters;
    TemplateIndex<std::string, LayoutTemplate> layouts;
    TemplateIndex<std::string, InteractTemplate> interacts;
    /// In the order in which the table has the types. Chapters of different types may have the same name.
    std::vector<ChaptersOfType> chapterTypes;
    TemplateList<CombatMapTemplate> combatMaps;
    TemplateIndex<std::string, MainLandTemplate> mainLands;
    TemplateIndex<std::string, MainLandEncounterTemplate> mainLandEncounters;
    TemplateIndex<std::string, MainlandsGhostTemplate> ghosts;
    TemplateIndex<std::string, OrvikMainLandTemplate> orvikLands;
    TemplateIndex<std::string, OrvikMainChapterTemplate> orvikChapters;
    TemplateIndex<std::string, OrvikMainCampaignsTemplate> orvikCampaigns;
    TemplateIndex<int32_t, OrvikChallengeChapter> orvikChallenges;
};

}  // namespace game
