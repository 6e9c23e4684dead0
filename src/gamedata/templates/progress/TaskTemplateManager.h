#pragma once

#include "engine/base/Enum.h"
#include "gamedata/templates/tables/ResourceContainer.h"
#include "gamedata/templates/tables/TemplateIndex.h"

#include <array>

namespace VQ::DataCache {
struct ConditionTask;
}

namespace game {

/// A task of the main line, of a side line, of the day, a hunt or an escort.
ENUM(eTaskType, None, Main, Branch, Normal, Hant, Transfer)

/// What the player must do. Tian to Huang are the grades of escorted goods, the best first.
ENUM(eTaskTargetType, None, SearchNPC, FinishCampaign, PlayerLevel, JoinFaction, Build, TowerLevel, SpecialAction, Hant,
     Tian, Di, Xuan, Huang, ChallengeCampaign = 103, BeatMonster, DoubleHit = 201, EnchantLevel, PartnerCollect,
     RefineLevel)

struct TaskTemplate {
    int32_t task_id = 0;
    /// In the player's language, as the target_tips.
    std::string task_name;
    /// The NPCs who give the task and to whom the player reports.
    std::string scene_id;
    std::string npc_id;
    std::string commit_scene_id;
    std::string commit_npc_id;
    std::string tips;
    eTaskType task_type = eTaskType::None;
    eTaskTargetType target_type = eTaskTargetType::None;
    /// Depend on the target type: a campaign, a level, or the scene and the name of a monster.
    std::string target_parameter_1;
    std::string target_parameter_2;
    std::string target_tips;
    /// A fixed part, and one for each level of the player.
    std::array<int32_t, 2> xp{};
    std::array<int32_t, 2> gold{};
    int32_t hc = 0;
    /// Only items.
    ResourceContainer rewards;
    /// The hero whose shards are part of the reward; 1 for the player's own hero.
    int32_t hero_shard = 0;
    int32_t shard_count = 0;
    int32_t accept_dialogue = 0;
    int32_t complete_dialogue = 0;
    int32_t achievement_point = 0;
    int32_t activity_point = 0;
    /// Seconds for which the mine digs faster.
    int32_t compute_buff = 0;
    /// No column fills it.
    std::string task_name_langId;
};

/// The tasks and their rewards. The player's progress is in the player's data.
class TaskTemplateManager {
public:
    static TaskTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionTask& tables);
    /// Also changes the texts of templates that somebody holds.
    void SwitchLanguage();

    /// Null, with a warning, when there is none.
    std::shared_ptr<const TaskTemplate> GetTask(const TemplateId& id) const;

private:
    TemplateIndex<int32_t, TaskTemplate> tasks;
};

}  // namespace game
