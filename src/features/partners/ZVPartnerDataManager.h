#pragma once

#include "features/partners/ZVPartnerAPI.h"
#include "features/partners/ZVPartnerData.h"
#include "playerdata/tree/IDataLookup.h"
#include "service/Manager.h"

namespace game {

/// Whether a partner may be cultivated and, if not, the id of the message with the reason.
struct PartnerCheck {
    int32_t messageId = 0;
    /// The level that an upgrade requires, if that is the reason.
    int32_t levelLimit = 0;

    explicit operator bool() const { return messageId == 0; }
    void ShowMessage() const;
};

/// The quality of an upgrade id: the colour bracket, 0 to 5, and the number after the plus, as in "+2".
struct PartnerQuality {
    int32_t quality = 0;
    int32_t addLevel = 0;
};

/// Has all partners of the game, owned or not, and the requests that cultivate them.
class ZVPartnerDataManager : public QZ::Lumox::SubSystem, public IDataLookup {
    MANAGER(ZVPartnerDataManager, QZ::Lumox::SubSystem)
public:
    /// Called with true if the server has accepted the request. The player's data is up to date by then.
    using Callback = QZ::Action<bool>;

    /// The owned partners first, then the others by ascending stat id.
    PartnerList GetGeneralPartnerList() const { return {partners.begin(), partners.end()}; }
    PartnerList GetOrderedPartnerList() const { return {}; }
    PartnerList GetOwnPartnerList() const;
    PartnerList GetOwnPartnerListByCharType(eRoleAttr charType) const;
    PartnerList GetOwnPartnerListByRace(int32_t race) const;
    /// Includes partners that aren't owned. Grade 0 returns all grades.
    PartnerList GetPartnerListByGrade(int32_t grade) const;

    // Null if there is no such partner.
    PartnerPtr GetPartnerByInfoId(int32_t infoId) const { return Find(&ZVPartnerData::InfoId, infoId); }
    PartnerPtr GetPartnerByHeroId(int32_t heroId) const { return Find(&ZVPartnerData::HeroId, heroId); }
    PartnerPtr GetPartnerByStatId(int32_t statId) const { return Find(&ZVPartnerData::StatId, statId); }

    // The experience gained within the current level.
    int32_t GetPartnerCurLevelExp(int32_t statId) const;
    int32_t GetPartnerCurSkillLevelExp(int32_t statId, ZVPartnerData::SkillType type) const;

    PartnerCheck IsCanLevelUp(int32_t statId) const;
    PartnerCheck IsCanUpGrade(int32_t statId) const;
    PartnerCheck IsCanStarHoleUp(int32_t statId) const;
    PartnerCheck IsCanSkillBreak(int32_t statId) const;
    /// True if the player has enough shards for a partner that isn't owned.
    PartnerCheck IsCanSummon(int32_t statId) const;
    static PartnerQuality GetPartnerQuality(int32_t upGradeId);

    /// Raises the partner by this many levels.
    void LevelUp(int32_t heroId, int32_t level, const Callback& callback);
    void UpGrade(int32_t heroId, const Callback& callback);
    /// Fills the next hole or, if all are filled, adds a star.
    void StarUp(int32_t infoId, const Callback& callback);
    void SkillBreak(int32_t heroId, int32_t skillId, int32_t exp, const Callback& callback);
    /// The new hero arrives in a separate message, not in the reply.
    void SummonBuddy(int32_t infoId, const Callback& callback);

    void OnLoggedIn() override;
    void Disconnect(bool isLogout) override;
    void OnLookupUpdate(const std::string&, const Value&) override;

private:
    /// The ids of a hero in the player's data.
    struct OwnedHero {
        int32_t heroId = 0, statId = 0, infoId = 0;
        bool operator==(const OwnedHero&) const = default;
    };
    static std::vector<OwnedHero> ReadOwnedHeroes();
    void InitAllPartner();
    PartnerPtr Find(int32_t ZVPartnerData::* field, int32_t id) const;
    PartnerPtr FindOwned(int32_t statId) const;
    PartnerList FindAll(const Delegate<bool(const ZVPartnerData&)>& fits) const;

    std::vector<std::shared_ptr<ZVPartnerData>> partners;
    std::vector<OwnedHero> ownedHeroes;
    ZVPartnerAPI Api;
};

}  // namespace game
