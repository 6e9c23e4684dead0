#pragma once

#include "gamedata/templates/CampaignTemplates.h"
#include "gamedata/templates/TemplateIndex.h"
#include "gamedata/templates/TemplateList.h"

namespace VQ::DataCache {
struct ConditionScene;
}

namespace game {

/// The stages of the chapters, the dungeons of alliances, and who waits there.
class SceneTemplateManager {
public:
    static SceneTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionScene& tables);

    // Where nothing else is said, these give null, with a warning, when there is none.

    std::shared_ptr<const CampaignTemplate> GetCampaign(const std::string& name) const;
    std::shared_ptr<const ChapterTemplate> GetChapter(const TemplateId& name) const;
    /// In the order of the table.
    std::vector<std::shared_ptr<const ChapterTemplate>> GetChapters(int32_t type) const;
    /// Logs an error when there are none.
    std::vector<std::shared_ptr<const CampaignTemplate>> GetChapterCampaigns(const TemplateId& chapter) const;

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
    std::vector<std::shared_ptr<const LayoutTemplate>> GetLayoutsByName(const std::string& name) const;
    /// Any of the scenes for battles that have none of their own. Null, without a warning, when there are none.
    std::shared_ptr<const CombatMapTemplate> GetRandomCombatMap() const;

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
};

}  // namespace game
