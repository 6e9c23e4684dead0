/*
 * Builds the list of all partners from the templates and the player's heroes, tells whether a
 * partner may be cultivated and sends the requests for it. OnLoggedIn fills the list and
 * subscribes to the heroes' data, OnLookupUpdate rebuilds it when the owned heroes change, and
 * Disconnect empties it. The requests don't run the IsCan checks themselves, so a caller that
 * wants the reason for a refusal has to ask first. Except for a summon, a reply goes into the data
 * cache before the callback runs.
 */
#include "features/partners/ZVPartnerDataManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Clamp.h"
#include "features/common/GameItemUtil.h"
#include "features/partners/PartnerEvents.h"
#include "features/partners/ZVPartnerConfig.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/MessageTemplateManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVPartnerDataManager)

// Messages
static constexpr int32_t kAtPlayerLevel = 902004;
static constexpr int32_t kLacksShards = 902006;
static constexpr int32_t kLevelTooLow = 902009;
static constexpr int32_t kLacksMaterials = 902204;
static constexpr int32_t kNotOwned = 902221;
static constexpr int32_t kAtLevelLimit = 902261;
static constexpr int32_t kLacksExperience = 902262;

static CharacterTemplateManager& Characters() {
    return CharacterTemplateManager::Instance();
}

void PartnerCheck::ShowMessage() const {
    // The level limit fills the placeholder "0" of the text. A check that has passed shows
    // nothing.
    if (messageId != 0) game::ShowMessage(messageId, {{"0", levelLimit}});
}

void ZVPartnerDataManager::OnLoggedIn() {
    // The list must be filled before the first update arrives. Otherwise, OnLookupUpdate would
    // compare with an empty list and report all heroes as gained.
    InitAllPartner();
    DataLookupsCache::Instance().AddLookup(ZVPartnerConfig::DATA_PATH_ROOT, *this);
}

void ZVPartnerDataManager::Disconnect(bool) {
    partners.clear();
    ownedHeroes.clear();
    State = Lumox::SubSystemState::Disconnected;
}

void ZVPartnerDataManager::OnLookupUpdate(const std::string&, const Value&) {
    // Most updates only train a hero.
    if (ReadOwnedHeroes() == ownedHeroes) return;
    const size_t owned = GetOwnPartnerList().size();
    InitAllPartner();
    // The event needs a higher number of owned partners than before the rebuild, so a lost hero
    // rebuilds the list without it.
    if (GetOwnPartnerList().size() > owned) EventManager::Raise(PartnerGainedEvent());
}

std::vector<ZVPartnerDataManager::OwnedHero> ZVPartnerDataManager::ReadOwnedHeroes() {
    std::vector<OwnedHero> heroes;
    for (const auto& [key, hero] : Dot::Object(ZVPartnerConfig::DATA_PATH_ROOT, GetPlayerData())) {
        // The key is the hero's id. A key that isn't a number becomes 0 and is skipped like an id
        // below 1, because HeroId 0 stands for a partner that isn't owned.
        const int32_t heroId = ParseInt32(key).value_or(0);
        if (heroId > 0)
            heroes.push_back({heroId, Dot::Integer("template_id", hero, 0), Dot::Integer("character_id", hero, 0)});
    }
    return heroes;
}

void ZVPartnerDataManager::InitAllPartner() {
    ownedHeroes = ReadOwnedHeroes();
    // Emptying the list first lets GetPartnerByStatId below search only the partners added in this
    // run. The former objects stay alive in this copy until they are reused.
    const auto former = std::exchange(partners, {});
    const auto add = [&](int32_t statId, int32_t infoId, int32_t heroId) {
        // The first entry for a stat id wins, so a template can't replace an owned partner, and a
        // second hero with the same stat id is left out.
        if (GetPartnerByStatId(statId)) return;
        const auto known = std::ranges::find(former, statId, &ZVPartnerData::StatId);
        // Reusing the object keeps the pointers that others hold valid. They see the new HeroId,
        // which also returns to 0 if the hero is gone.
        const auto partner = known != former.end() ? *known : std::make_shared<ZVPartnerData>();
        const auto stat = Characters().GetHeroStat(statId);
        const auto info = Characters().GetHeroInfo(infoId);
        if (!stat || !info) return Debug::LogWarning("Partner {0} lacks a template and is left out", statId);
        partner->StatId = statId;
        partner->InfoId = infoId;
        partner->HeroId = heroId;
        partner->HeroStat = stat;
        partner->HeroInfo = info;
        partners.push_back(partner);
    };
    // Owned heroes must come first. In the other order, the templates would take the stat ids with
    // HeroId 0 and no partner would count as owned.
    for (const auto& [heroId, statId, infoId] : ownedHeroes) add(statId, infoId, heroId);
    for (const auto& [statId, stat] : Characters().GetHeroStats()) add(statId, stat->character_id, 0);
}

// Lists

PartnerPtr ZVPartnerDataManager::Find(int32_t ZVPartnerData::* field, int32_t id) const {
    const auto found = std::ranges::find(partners, id, field);
    return found == partners.end() ? nullptr : *found;
}

PartnerPtr ZVPartnerDataManager::FindOwned(int32_t statId) const {
    const PartnerPtr partner = GetPartnerByStatId(statId);
    return partner && partner->HeroId > 0 ? partner : nullptr;
}

PartnerList ZVPartnerDataManager::FindAll(const Delegate<bool(const ZVPartnerData&)>& fits) const {
    PartnerList found;
    for (const auto& partner : partners) {
        if (fits(*partner)) found.push_back(partner);
    }
    return found;
}

PartnerList ZVPartnerDataManager::GetOwnPartnerList() const {
    return FindAll([](const auto& partner) { return partner.HeroId > 0; });
}

PartnerList ZVPartnerDataManager::GetOwnPartnerListByCharType(eRoleAttr charType) const {
    return FindAll([=](const auto& partner) { return partner.HeroId > 0 && partner.HeroInfo->char_type == charType; });
}

PartnerList ZVPartnerDataManager::GetOwnPartnerListByRace(int32_t race) const {
    return FindAll([=](const auto& partner) { return partner.HeroId > 0 && partner.HeroInfo->race == race; });
}

PartnerList ZVPartnerDataManager::GetPartnerListByGrade(int32_t grade) const {
    return FindAll([=](const auto& partner) { return grade == 0 || partner.HeroInfo->role_grade == grade; });
}

// Rules

int32_t ZVPartnerDataManager::GetPartnerCurLevelExp(int32_t statId) const {
    // The server's value is a total, so the sum for the levels already passed is taken off. With a
    // total of 250 and a sum of 200, 50 remain.
    const PartnerPtr partner = GetPartnerByStatId(statId);
    if (!partner) return 0;
    // In 64 bits, since the server's values may be far apart if one is damaged.
    return ClampToInt32(int64_t{partner->Exp()} - Characters().GerHeroPastExpSum(partner->Level()));
}

int32_t ZVPartnerDataManager::GetPartnerCurSkillLevelExp(int32_t statId, ZVPartnerData::SkillType type) const {
    const PartnerPtr partner = GetPartnerByStatId(statId);
    if (!partner) return 0;
    const int32_t skillLevel = partner->SkillLevel(type);
    int64_t exp = partner->SkillExp(type);
    // Takes off the span of each level below the current one. With spans of 100 for level 1 and
    // 200 for level 2, a skill at level 3 with a total of 350 has 50 left.
    for (const auto& [level, span] : ZVPartnerConfig::SKILL_BREAK_LEVEL_EXP) {
        if (level < skillLevel) exp -= span;
    }
    return ClampToInt32(exp);
}

// The first rule that fails decides the message, so the order of the checks is also the priority
// of the reasons.
PartnerCheck ZVPartnerDataManager::IsCanLevelUp(int32_t statId) const {
    const PartnerPtr partner = FindOwned(statId);
    if (!partner) return {kNotOwned};
    if (Dot::Long("res.buddy-xp.v", GetPlayerData(), 0) < 1) return {kLacksExperience};
    const auto evolution = Characters().GetEvolutionInfo(partner->UpGradeId(), partner->HeroInfo->char_type);
    // The limit itself is already refused: with a limit of 20, a partner at 19 may still rise and
    // one at 20 needs an upgrade first. Without evolution info, this limit doesn't apply.
    if (evolution && partner->Level() >= evolution->level_limit) return {kAtLevelLimit};
    if (partner->Level() >= BalanceResourceUtil::GetUserLevel()) return {kAtPlayerLevel};
    return {};
}

PartnerCheck ZVPartnerDataManager::IsCanUpGrade(int32_t statId) const {
    const PartnerPtr partner = FindOwned(statId);
    if (!partner) return {kNotOwned};
    const eRoleAttr element = partner->HeroInfo->char_type;
    const auto current = Characters().GetEvolutionInfo(partner->UpGradeId(), element);
    // The next stage is looked up by the current level plus one, for the same element. If either
    // stage is missing, there is nothing to upgrade to.
    const auto next = current ? Characters().GetEvolutionInfo(current->level + 1, element) : nullptr;
    if (!next) return {MessageTemplateManager::NoOpenTipsId};
    // The counterpart of the limit in IsCanLevelUp: the level at which training stops is the one
    // that an upgrade requires. The limit goes along for the text of the message.
    if (partner->Level() < current->level_limit) return {kLevelTooLow, current->level_limit};
    for (const auto& [item, quantity] : next->materialDic) {
        if (GameItemUtil::GetInventoryItemNum(item) < quantity) return {kLacksMaterials};
    }
    return {};
}

PartnerCheck ZVPartnerDataManager::IsCanStarHoleUp(int32_t statId) const {
    const PartnerPtr partner = FindOwned(statId);
    if (!partner) return {kNotOwned};
    // StarHole() is at most 10, so this asks for holes 1 to 11. With 3 filled holes it is the cost
    // of the 4th, and 11 stands for the step after all holes are filled.
    const auto hole = Characters().GetStarInfoByLevelHole(partner->Star(), partner->StarHole() + 1);
    if (hole && partner->ShardNum() < hole->cost_shard) return {kLacksShards};
    return {};
}

PartnerCheck ZVPartnerDataManager::IsCanSkillBreak(int32_t statId) const {
    return {FindOwned(statId) ? 0 : kNotOwned};
}

PartnerCheck ZVPartnerDataManager::IsCanSummon(int32_t statId) const {
    const PartnerPtr partner = GetPartnerByStatId(statId);
    // The null test must stay in front, since the other conditions read the partner. Each refusal
    // gives the same message, also for a partner that is already owned.
    const bool canSummon = partner && partner->HeroId <= 0 && partner->ShardNum() >= partner->HeroInfo->summon_shard;
    return {canSummon ? 0 : kLacksShards};
}

PartnerQuality ZVPartnerDataManager::GetPartnerQuality(int32_t upGradeId) {
    const auto& firstIds = ZVPartnerConfig::UP_GRADE_ID_LIST;
    upGradeId = std::max(upGradeId, 0);
    // Finds the last first id that isn't above upGradeId. The list must ascend and start at 0 or
    // less, or the step back would leave it. With first ids 0, 1 and 3, id 4 falls into the
    // bracket of 3 and gives quality 2 and "+1".
    const auto bracket = std::ranges::upper_bound(firstIds, upGradeId) - 1;
    return {.quality = int32_t(bracket - firstIds.begin()), .addLevel = upGradeId - *bracket};
}

// Requests

static ZVPartnerAPI::DataHandler MergeThen(const ZVPartnerDataManager::Callback& callback) {
    // The callback is captured by value because the reply comes after the caller's reference may
    // have ended.
    return [callback](const Value& result) {
        // The data has to be merged before the callback, which may read the partner's new values
        // at once.
        if (result) DataLookupsCache::Instance().CacheData(result);
        callback(!result.IsNone());
    };
}

void ZVPartnerDataManager::LevelUp(int32_t heroId, int32_t level, const Callback& callback) {
    Api.RequestLevelUp(heroId, level, MergeThen(callback));
}

void ZVPartnerDataManager::UpGrade(int32_t heroId, const Callback& callback) {
    Api.RequestUpGrade(heroId, MergeThen(callback));
}

void ZVPartnerDataManager::StarUp(int32_t infoId, const Callback& callback) {
    Api.RequestStarUp(infoId, MergeThen(callback));
}

void ZVPartnerDataManager::SkillBreak(int32_t heroId, int32_t skillId, int32_t exp, const Callback& callback) {
    Api.RequestSkillBreak(heroId, skillId, exp, MergeThen(callback));
}

void ZVPartnerDataManager::SummonBuddy(int32_t infoId, const Callback& callback) {
    // Not merged, as the hero comes in a message of its own. The partner becomes an owned one when
    // OnLookupUpdate sees that hero, so it may not be owned yet when the callback runs.
    Api.RequestSummonBuddy(infoId, [callback](const Value& result) { callback(!result.IsNone()); });
}

}  // namespace game
