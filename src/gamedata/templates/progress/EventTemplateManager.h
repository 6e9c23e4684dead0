#pragma once

#include "gamedata/templates/progress/EventTemplates.h"
#include "gamedata/templates/tables/TemplateIndex.h"
#include "gamedata/templates/tables/TemplateList.h"

namespace VQ::DataCache {
struct ConditionEvent;
}

namespace game {

/// Activities that take place at certain times, and the rewards for ranks and stages.
class EventTemplateManager {
public:
    static EventTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionEvent& tables);

    // These give null, with a warning, when there is none.
    std::shared_ptr<const SpecialActivityTemplate> GetSpecialActivity(int32_t id) const;
    std::shared_ptr<const SpecialActivityLevelTemplate> GetSpecialActivityLevel(int32_t id) const;
    std::shared_ptr<const TimeLimitActivityTemplate> GetTimeLimitActivity(int32_t id) const;
    std::shared_ptr<const TimeLimitActivityStageTemplate> GetTimeLimitActivityStage(int32_t id) const;

    // All of an activity, in the order of the table. When there are none, these two log an error.
    Templates<SpecialActivityLevelTemplate> GetSpecialActivityLevels(int32_t activityId) const;
    Templates<TimeLimitActivityStageTemplate> GetTimeLimitActivityStages(int32_t activityId) const;
    Templates<NormalActivityInstanceTemplate> GetNormalActivityInstanceTemplates(int32_t activityId) const;
    const Templates<NormalActivityInstanceTemplate>& GetNormalActivityInstances() const { return hours.GetAll(); }

    // The reward of a rank, or null. Rank 0 stands for players without a rank, who get the reward of the last ranks.
    std::shared_ptr<const ArenaAwardTemplate> GetArenaAwardTemplate(int32_t rank) const;
    std::shared_ptr<const LadderSeasonAwardTemplate> GetLadderSeasonAwardTemplate(int32_t rank) const;
    const Templates<ArenaAwardTemplate>& GetArenaAwardTemplates() const { return arenaAwards.GetAll(); }
    const Templates<LadderSeasonAwardTemplate>& GetLadderSeasonAwardTemplates() const { return ladderAwards.GetAll(); }

    /// The most victories come first.
    const Templates<ClashOfHeroesRewardTemplate>& GetClashOfHeroesRewardTpls() const { return clashRewards.GetAll(); }

private:
    TemplateIndex<int32_t, SpecialActivityTemplate> activities;
    TemplateIndex<int32_t, SpecialActivityLevelTemplate> levels;
    TemplateList<NormalActivityInstanceTemplate> hours;
    TemplateIndex<int32_t, TimeLimitActivityTemplate> timeLimitActivities;
    TemplateIndex<int32_t, TimeLimitActivityStageTemplate> stages;
    TemplateList<LadderSeasonAwardTemplate> ladderAwards;
    TemplateList<ArenaAwardTemplate> arenaAwards;
    TemplateList<ClashOfHeroesRewardTemplate> clashRewards;
};

}  // namespace game
