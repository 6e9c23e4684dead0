#pragma once

#include "gamedata/ShowItemData.h"
#include "gamedata/templates/heroes/CharacterTemplates.h"

#include <array>
#include <map>
#include <memory>
#include <vector>

namespace game {

/// A hero on the ban-and-pick screen.
struct HeroBattleChoiceCellData {
    /// The id of the stat template.
    int32_t heroTplID = 0;
    /// True if the player owns the hero.
    bool isUnLock = false;
    bool isFree = false;
    // True if either player has picked or banned the hero
    bool isUsed = false;
    bool isBan = false;
    /// True if the player has at least `choiceSpend` points left.
    bool isSpend = true;
    int32_t choiceSpend = 0;
    eRoleAttr type = eRoleAttr::None;
    /// 1 N, 2 R, 3 SR, 4 SSR.
    int32_t ssrType = 0;
    int32_t quality = 6;
    std::string iconName;
    std::string modelName;
    std::string heroName;
    std::array<int32_t, 2> suits{};

    bool IsCanChoiceUse() const { return !isUsed && !isBan && (isUnLock || isFree) && isSpend; }
    bool IsChoiceShow() const { return IsCanChoiceUse(); }
};

/// All lists share the same cell of a hero, so a changed flag is visible in all of them.
using HeroCell = std::shared_ptr<HeroBattleChoiceCellData>;
using HeroCells = std::vector<HeroCell>;

struct SidePlayerInfoData {
    bool isSelf = false;
    std::string name;
    int64_t uid = 0;
    int32_t level = 0;
};

enum class eChoiceState { Ban, Pick, Idle };

/// The running match.
struct HeroBattleChoiceData {
    static constexpr int32_t kBudget = 10;

    /// The player whose turn it is.
    int64_t openUid = 0;
    eChoiceState choiceState = eChoiceState::Idle;
    std::map<eRoleAttr, HeroCells> dicHeroChoiceData;
    /// The element of the selected tab.
    eRoleAttr choiceType = eRoleAttr::None;

    // The selection on the screen
    int32_t choiceHeroTplID = -1;
    HeroCell choiceHeroCellData;
    int32_t choiceSuitIndex = 0;

    int32_t lessPoint = kBudget;
    int32_t otherLessPoint = kBudget;
    /// The end of the turn, in server seconds.
    int32_t nextTs = 0;
    SidePlayerInfoData selfInfo;
    SidePlayerInfoData otherInfo;
    HeroCells selfBans;
    HeroCells otherBans;
    HeroCells selfChoices;
    HeroCells otherChoices;

    bool IsOwnTurn() const { return openUid == selfInfo.uid; }
    // A player's last pick or, before the first one, the last ban; may be null.
    HeroCell GetLatestOwn() const { return GetLast(selfChoices.empty() ? selfBans : selfChoices); }
    HeroCell GetLatestOther() const { return GetLast(otherChoices.empty() ? otherBans : otherChoices); }

private:
    static HeroCell GetLast(const HeroCells& cells) { return cells.empty() ? nullptr : cells.back(); }
};

struct HeroBattleLevelReward {
    /// The number of wins required for this reward.
    int32_t id = 0;
    std::vector<ShowItemData> listShowItemData;
};

/// The player's current run, which ends at the tenth win or the third loss.
struct HeroBattleMatchData {
    static constexpr int32_t victoryMax = 10;
    static constexpr int32_t defeatMax = 3;

    int32_t victoryNum = 0;
    int32_t defeatNum = 0;
    std::vector<int32_t> listLimitFreeHero;
    /// The heroes of listLimitFreeHero, in the same order; null for an unknown id.
    HeroCells listLimitFreeCell;
    std::vector<int32_t> listBaseHero;
    bool isGetReward = false;
    /// True while the server searches for an opponent.
    bool isWaiting = false;
    std::vector<HeroBattleLevelReward> heroBattleRewards;

    bool IsRunOver() const { return defeatNum >= defeatMax || victoryNum >= victoryMax; }
};

}  // namespace game
