/*
 * Keeps the state of the lobby and of the ban-and-pick screen, and raises an event after each
 * change. GetInstance fills the heroes and rewards on first use. SetChoiceData then takes over the
 * phase, bans and picks from the server, and RefreshChoiceState derives points, flags and the
 * preselected hero from them; SetMatchBase does the same job for the lobby. There is one shared
 * cell per hero: the lists by type, the bans, the picks and the selection all point to it, so a
 * flag set once shows everywhere.
 */
#include "features/pvp/herobattle/ZVHeroBattleModel.h"

#include "core/runtime/Debug.h"
#include "engine/base/text/Numbers.h"
#include "features/partners/ZVPartnerDataManager.h"
#include "features/pvp/herobattle/ZVHeroBattleEvent.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "service/login/LoginManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

static Global<ZVHeroBattleModel> theModel;

ZVHeroBattleModel& ZVHeroBattleModel::GetInstance() {
    ZVHeroBattleModel& model = *theModel;
    // The login data may create the model before the partners are known.
    if (!model.hasHeroes) {
        // Both run again on each call until at least one hero has been added, since only that sets
        // hasHeroes. They clear their lists first, so that repeats don't add duplicates.
        model.InitAllHero();
        model.InitRewards();
    }
    return model;
}

// Uses theModel directly, since GetInstance would first fill an empty model. hasHeroes becomes
// false again, so the next GetInstance rebuilds the heroes from the current partners.
void ZVHeroBattleModel::Reset() {
    *theModel = {};
}

int32_t ZVHeroBattleModel::GetSpend(int32_t roleGrade) {
    switch (roleGrade) {
        case 2: return 1;
        case 3: return 2;
        case 4: return 4;
        default: return 0;
    }
}

void ZVHeroBattleModel::InitAllHero() {
    auto& cellsByType = choiceData.dicHeroChoiceData;
    // Creates the three keys as well as clearing them. The loop below uses the keys as its filter
    // and skips partners of any other type.
    for (const eRoleAttr type : {eRoleAttr::Shui, eRoleAttr::Huo, eRoleAttr::Feng}) cellsByType[type].clear();
    for (const PartnerPtr& partner : ZVPartnerDataManager::Instance().GetGeneralPartnerList()) {
        const HeroInfoTemplate& hero = *partner->HeroInfo;
        if (!cellsByType.contains(hero.char_type)) continue;
        const auto cell = std::make_shared<HeroBattleChoiceCellData>();
        cell->heroTplID = partner->StatId;
        cell->isUnLock = partner->HeroId > 0;
        cell->choiceSpend = GetSpend(hero.role_grade);
        cell->type = hero.char_type;
        cell->ssrType = hero.role_grade;
        cell->iconName = hero.icon;
        cell->modelName = hero.model_name;
        cell->heroName = hero.name;
        cellsByType[hero.char_type].push_back(cell);
        hasHeroes = true;
    }
}

void ZVHeroBattleModel::InitRewards() {
    matchData.heroBattleRewards.clear();
    for (const auto& row : EventTemplateManager::Instance().GetClashOfHeroesRewardTpls()) {
        std::vector<ShowItemData> items = {{row->item_type1, row->item_id1, double(row->item_num1)},
                                           {row->item_type2, row->item_id2, double(row->item_num2)},
                                           {row->item_type3, row->item_id3, double(row->item_num3)},
                                           {row->item_type4, row->item_id4, double(row->item_num4)}};
        // A row has four fixed slots, and those without an ID are unused. A row with only the
        // first and third filled gives two items, in that order.
        std::erase_if(items, [](const ShowItemData& item) { return item.id.empty(); });
        matchData.heroBattleRewards.push_back({row->id, std::move(items)});
    }
}

// Lookups

HeroCell ZVHeroBattleModel::GetHeroCell(int32_t tplId) const {
    // Returns the shared cell itself, so changes made through the result are seen by all lists.
    for (const auto& [type, cells] : choiceData.dicHeroChoiceData) {
        for (const HeroCell& cell : cells) {
            if (cell->heroTplID == tplId) return cell;
        }
    }
    return nullptr;
}

// Drops texts that aren't numbers and IDs without a cell, so the result can be shorter than the
// input. If only 12 is known, "12", "x", "99" gives one cell.
HeroCells ZVHeroBattleModel::GetHeroCells(const std::vector<std::string>& tplIds) const {
    HeroCells cells;
    for (const std::string& text : tplIds) {
        const auto id = ParseInt32(text);
        if (HeroCell cell = id ? GetHeroCell(*id) : nullptr) cells.push_back(std::move(cell));
    }
    return cells;
}

HeroCell ZVHeroBattleModel::GetFirstChoiceHero(eRoleAttr type) const {
    const auto found = choiceData.dicHeroChoiceData.find(type);
    if (found == choiceData.dicHeroChoiceData.end()) {
        // The key is missing if InitAllHero hasn't run or the type isn't one of its three. A known
        // type without a usable hero gives null too, but without a log entry.
        Debug::LogError("HeroBattleModel no Init or dont find type ={0}", type);
        return nullptr;
    }
    for (const HeroCell& cell : found->second) {
        if (cell->IsCanChoiceUse()) return cell;
    }
    return nullptr;
}

// One of the two lists is enough. The cells' isFree flags follow these lists only at the next
// RefreshCells.
bool ZVHeroBattleModel::IsFreeHero(int32_t tplId) const {
    return std::ranges::count(matchData.listLimitFreeHero, tplId) || std::ranges::count(matchData.listBaseHero, tplId);
}

// Updates

void ZVHeroBattleModel::SetChoiceData(const ZVHeroBattleAPI::HeroBattleData& node) {
    // Any other status, "battle" included, counts as idle.
    choiceData.choiceState = node.Status == "banhero"      ? eChoiceState::Ban
                             : node.Status == "selecthero" ? eChoiceState::Pick
                                                           : eChoiceState::Idle;
    choiceData.openUid = node.OpenUid;
    choiceData.nextTs = node.NextTS;
    // The sides are told apart by user ID and not by their position. The info, bans and picks of a
    // side are replaced as a whole.
    for (const auto& side : node.Sides) {
        const bool isSelf = side.Uid == Lumox::LoginManager::Instance().LocalUserId().Value();
        (isSelf ? choiceData.selfInfo : choiceData.otherInfo) = {isSelf, side.Name, side.Uid, side.Level};
        (isSelf ? choiceData.selfBans : choiceData.otherBans) = GetHeroCells(side.BandTplIds);
        (isSelf ? choiceData.selfChoices : choiceData.otherChoices) = GetHeroCells(side.SelectHeroIds);
    }

    // "battle" is tested first, because there are picks by then too, and the end of the picks must
    // win over the mere delay.
    const bool hasPicks = !choiceData.selfChoices.empty() || !choiceData.otherChoices.empty();
    if (node.Status == "battle") ZVHeroBattleEvent::Get().NotifyHeroBattleHudFinish();
    else if (hasPicks) ZVHeroBattleEvent::Get().NotifyHeroBattleDelayToScene();
    RefreshChoiceState();
}

void ZVHeroBattleModel::RefreshChoiceState() {
    // Updates the flags first, so that a hero who was just banned or picked isn't preselected.
    RefreshCells();
    if (choiceData.IsOwnTurn() && choiceData.choiceType == eRoleAttr::None) choiceData.choiceType = eRoleAttr::Shui;
    // On the player's own turn this is the first usable hero of the open type, otherwise the
    // latest own one. It may be null; the ID is then -1, and the confirm handlers send nothing.
    const HeroCell shown =
        choiceData.IsOwnTurn() ? GetFirstChoiceHero(choiceData.choiceType) : choiceData.GetLatestOwn();
    choiceData.choiceHeroCellData = shown;
    choiceData.choiceHeroTplID = shown ? shown->heroTplID : -1;
    choiceData.choiceSuitIndex = 0;
    ZVHeroBattleEvent::Get().NotifyRefreshChoiceState(choiceData);
}

// Heroes of grades 4 and 3 cost 4 and 2, so together they leave the budget less 6.
static int32_t GetPointsLeft(const HeroCells& picks) {
    int32_t points = HeroBattleChoiceData::kBudget;
    for (const HeroCell& cell : picks) points -= cell->choiceSpend;
    return points;
}

void ZVHeroBattleModel::RefreshCells() {
    HeroBattleChoiceData& data = choiceData;
    data.lessPoint = GetPointsLeft(data.selfChoices);
    data.otherLessPoint = GetPointsLeft(data.otherChoices);
    // Goes through the partners rather than the cells, because isUnLock comes from the partner and
    // may have changed since InitAllHero.
    for (const PartnerPtr& partner : ZVPartnerDataManager::Instance().GetGeneralPartnerList()) {
        const HeroCell cell = GetHeroCell(partner->StatId);
        if (!cell) {
            Debug::Log("Dont find eRoleAttr {0} or Not InitAllHero", partner->HeroInfo->char_type);
            continue;
        }
        // Compares pointers, which works because GetHeroCells returns the same shared cells. A ban
        // or pick by either side counts.
        cell->isBan = std::ranges::count(data.selfBans, cell) || std::ranges::count(data.otherBans, cell);
        cell->isUsed = std::ranges::count(data.selfChoices, cell) || std::ranges::count(data.otherChoices, cell);
        cell->isFree = IsFreeHero(cell->heroTplID);
        // Only the player's own points matter. With 3 left, a grade 3 hero for 2 is affordable and
        // a grade 4 hero for 4 isn't.
        cell->isSpend = data.lessPoint >= cell->choiceSpend;
        cell->isUnLock = partner->HeroId > 0;
    }
}

// Stores the ID and the cell before raising the events, so that listeners find both up to date.
// The events are raised even if the ID is the same as before; ZVHeroBattleLogic relies on that
// after a failed request.
void ZVHeroBattleModel::SetChoiceHero(int32_t tplId) {
    choiceData.choiceHeroTplID = tplId;
    choiceData.choiceHeroCellData = GetHeroCell(tplId);
    ZVHeroBattleEvent::Get().NotifyChangeChoiceHeroTplID(tplId);
    ZVHeroBattleEvent::Get().NotifyChangeChoiceHero(choiceData.choiceHeroCellData);
}

// Changes only the open type. The selected hero stays until SetChoiceHero or the next refresh.
void ZVHeroBattleModel::SetChoiceHeroType(eRoleAttr type) {
    choiceData.choiceType = type;
    ZVHeroBattleEvent::Get().NotifyChoiceHeroType(type);
}

static std::vector<int32_t> ParseIds(const std::vector<std::string>& texts) {
    std::vector<int32_t> ids;
    for (const std::string& text : texts) {
        if (const auto id = ParseInt32(text)) ids.push_back(*id);
    }
    return ids;
}

void ZVHeroBattleModel::SetMatchBase(const ZVHeroBattleAPI::HeroBattleMatchBase& node) {
    matchData.isGetReward = node.IsGetReward;
    matchData.victoryNum = node.VictoryCount;
    matchData.defeatNum = node.DefeatCount;
    matchData.listBaseHero = ParseIds(node.BaseHeroes);
    matchData.listLimitFreeHero = ParseIds(node.FreeHeros);
    matchData.listLimitFreeCell.clear();
    // Keeps one entry per ID, so both lists have the same order and length. Unlike in
    // GetHeroCells, an unknown ID leaves a null entry.
    for (const int32_t id : matchData.listLimitFreeHero) matchData.listLimitFreeCell.push_back(GetHeroCell(id));
    ZVHeroBattleEvent::Get().NotifyRefreshMatchData(matchData);
}

}  // namespace game
