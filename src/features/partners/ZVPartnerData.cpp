/*
 * Reads a partner's values from the player's data under the id of the owned hero. The skill
 * getters first take the skill's id from the template and make it part of the path.
 */
#include "features/partners/ZVPartnerData.h"

#include "core/json/Dot.h"
#include "engine/base/text/Format.h"
#include "features/common/GameItemUtil.h"
#include "gamedata/PlayerData.h"

namespace game {

// Level() of hero 12 reads "heroStats.12.stat.level". A missing value gives 0.
int32_t ZVPartnerData::Read(std::string_view path) const {
    return QZ::Dot::Integer(Format("heroStats.{0}.{1}", HeroId, path), GetPlayerData(), 0);
}

int32_t ZVPartnerData::ShardNum() const {
    return GameItemUtil::GetInventoryItemNum(StatId);
}

int32_t ZVPartnerData::SkillId(SkillType type) const {
    // Without a template the id is 0.
    if (!HeroStat) return 0;
    switch (type) {
        case SkillType::Common: return HeroStat->common_skill;
        case SkillType::Passive: return HeroStat->passive_skill;
        case SkillType::Active: return HeroStat->active_skill;
    }
    return 0;
}

int32_t ZVPartnerData::SkillLevel(SkillType type) const {
    return Read(Format("stat.skill_info.{0}.level", SkillId(type)));
}

int32_t ZVPartnerData::SkillExp(SkillType type) const {
    return Read(Format("stat.skill_info.{0}.xp", SkillId(type)));
}

}  // namespace game
