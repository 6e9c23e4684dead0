#pragma once

#include "gamedata/templates/heroes/CharacterTemplates.h"

#include <algorithm>
#include <memory>
#include <string_view>
#include <vector>

namespace game {

/// A partner, owned or not. Its values are read from the player's data at each call. For a partner that isn't owned,
/// they are 0.
struct ZVPartnerData {
    enum class SkillType : int32_t { Common, Passive, Active };
    static constexpr int32_t kHolesPerStar = 10;

    int32_t StatId = 0;
    int32_t InfoId = 0;
    /// The server's id of the owned hero, or 0.
    int32_t HeroId = 0;
    /// The manager only lists partners for which both templates exist.
    std::shared_ptr<const HeroStatTemplate> HeroStat;
    std::shared_ptr<const HeroInfoTemplate> HeroInfo;

    int32_t Level() const { return Read("stat.level"); }
    /// The total experience since level 1.
    int32_t Exp() const { return Read("stat.xp"); }
    int32_t UpGradeId() const { return Read("stat.awake.level"); }
    int32_t Star() const { return Read("star"); }
    /// The number of filled holes of the current star.
    int32_t StarHole() const { return std::clamp(Read("starhole"), 0, kHolesPerStar); }
    /// The partner's shards in the bag. Also valid for a partner that isn't owned.
    int32_t ShardNum() const;

    int32_t SkillId(SkillType type) const;
    int32_t SkillLevel(SkillType type) const;
    /// The total experience since skill level 1.
    int32_t SkillExp(SkillType type) const;
    int32_t CommonSkillLevel() const { return SkillLevel(SkillType::Common); }
    int32_t PassiveSkillLevel() const { return SkillLevel(SkillType::Passive); }
    int32_t ActiveSkillLevel() const { return SkillLevel(SkillType::Active); }
    int32_t CommonSkillExp() const { return SkillExp(SkillType::Common); }
    int32_t PassiveSkillExp() const { return SkillExp(SkillType::Passive); }
    int32_t ActiveSkillExp() const { return SkillExp(SkillType::Active); }

private:
    int32_t Read(std::string_view path) const;
};

/// Shared with the manager: if the player gains a partner that a screen shows, the same object becomes an owned one.
using PartnerPtr = std::shared_ptr<const ZVPartnerData>;
using PartnerList = std::vector<PartnerPtr>;

/// For sorting by ascending stat id.
inline bool ZVPartnerComparer(const PartnerPtr& x, const PartnerPtr& y) {
    return x->StatId < y->StatId;
}

}  // namespace game
