#pragma once

#include "features/pvp/herobattle/HeroBattleData.h"
#include "features/pvp/herobattle/ZVHeroBattleAPI.h"

namespace game {

/// The data of the hero battle's screens, and the rules for bans and picks. Lasts for one session.
class ZVHeroBattleModel {
public:
    HeroBattleChoiceData choiceData;
    HeroBattleMatchData matchData;

    static ZVHeroBattleModel& GetInstance();
    /// Clears the match, the run and the heroes.
    static void Reset();
    /// The points that a hero of this grade costs.
    static int32_t GetSpend(int32_t roleGrade);

    void SetChoiceData(const ZVHeroBattleAPI::HeroBattleData& node);
    void SetMatchBase(const ZVHeroBattleAPI::HeroBattleMatchBase& node);
    void SetChoiceHero(int32_t tplId);
    void SetChoiceHeroType(eRoleAttr type);
    /// Updates the points and flags, preselects a hero, and notifies the screens.
    void RefreshChoiceState();

    // Null if there is no such hero.
    HeroCell GetHeroCell(int32_t tplId) const;
    HeroCell GetFirstChoiceHero(eRoleAttr type) const;
    bool IsFreeHero(int32_t tplId) const;

private:
    void InitAllHero();
    void InitRewards();
    void RefreshCells();
    HeroCells GetHeroCells(const std::vector<std::string>& tplIds) const;

    bool hasHeroes = false;
};

}  // namespace game
