/*
 * Turns the server's numbered messages into records of teams and fighters and a queue of things to
 * play. ParseAll takes messages from PendingEvents in order, Parse hands each entry to the parser
 * for its type, and that parser updates the records, fills EventQueue or writes to the developer's
 * log. Skill, damage and buff records refer to fighters by Index, which SortIndexInTeam assigns
 * after the first message's entries are parsed. The queries at the end read the same records,
 * while GetDamageDataList also removes what it returns from DamageDatas.
 */
#include "combat/sync/CombatSyncData.h"

#include "combat/hud/ZVCombatHudController.h"
#include "combat/sync/CombatInfoData.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"

#include <cmath>

namespace game {

using namespace QZ;

namespace {

using Kind = eCombatDataSyncEventType;
using Fighter = CombatCharacterSyncData;

/// About ten seconds of polling.
constexpr int32_t kMaxMisses = 50;

/// Halves go to the even neighbour. The limit keeps the difference of any two amounts within 32 bits.
int32_t ReadAmount(std::string_view key, const Value& event, int32_t otherwise) {
    // Two amounts differ by at most 2,000,000,000, which is below the int32_t maximum of
    // 2,147,483,647.
    constexpr float limit = 1e9f;
    const float amount = Dot::Single(key, event, NAN);
    // NAN marks an absent amount, so a real 0 is not mistaken for one. It must be caught before
    // the cast, which is undefined for NAN. With the usual rounding mode 2.5 becomes 2 and 3.5
    // becomes 4.
    return std::isnan(amount) ? otherwise : static_cast<int32_t>(std::nearbyint(std::clamp(amount, -limit, limit)));
}

int32_t ReadTarget(const Value& event, std::string_view eventName) {
    const int32_t target = Dot::Integer("target", event, -1);
    if (target == -1) Debug::LogError("{0} target=-1", eventName);
    // A target of -1 has been logged by now; it and other negative numbers continue as actor 0.
    return std::max(target, 0);
}

Fighter::SkillCDData ReadSkill(const Value& entry) {
    return {Dot::Integer("id", entry, 0), Dot::Integer("cd", entry, 0)};
}

void ReadProfile(const Value& event, Fighter& fighter) {
    fighter.ID = Dot::Integer("charid", event, 0);
    fighter.TplId = Dot::Integer("roleid", event, 0);
    const auto profile = CharacterTemplateManager::Instance().GetHeroInfo(fighter.ID);
    // The fighter stays in its team without a profile; only Model, Portrait and Attr are left
    // unset.
    if (!profile) return Debug::LogError("Parse CombatSyncData GetHeroInfo is null for id ={0}", fighter.ID);
    fighter.Model = profile->model_name;
    fighter.Portrait = profile->icon;
    fighter.Attr = profile->char_type;
}

/// Slots that the list doesn't reach keep their values.
void ReadOwnSkills(const List& skills, Fighter& fighter) {
    // The list's order gives the meaning: common, special, passive. Entries after the third are
    // ignored.
    const std::array slots{&fighter.CommondSkill, &fighter.SpecialSkill, &fighter.PassiveSkill};
    for (size_t i = 0; i < std::min(slots.size(), skills.Size()); ++i) *slots[i] = ReadSkill(skills[i]);
}

void ReadOpponentSkill(const Value& entry, Fighter& fighter, bool isNew) {
    const Fighter::SkillCDData skill = ReadSkill(entry);
    if (!isNew) {
        // An update changes only the cooldown, and only if the first description established a
        // special skill; the skill's id stays as first read.
        if (fighter.IsHaveSpecialSkill) fighter.SpecialSkill.CD = skill.CD;
        return;
    }
    const auto skillTemplate = SkillTemplateManager::Instance().GetTemplate(skill.ID);
    if (!skillTemplate) return Debug::LogError("skillTpl is null for skillid={0}", skill.ID);
    // An opponent's skill is kept only if its template is ACTIVE. With any other type the flag is
    // false, and later cooldowns are ignored too.
    fighter.IsHaveSpecialSkill = skillTemplate->Type == eSkillType::ACTIVE;
    if (fighter.IsHaveSpecialSkill) fighter.SpecialSkill = skill;
}

void ReadState(const Value& event, Fighter& fighter, bool isNew) {
    // Absent health keeps its old value, and negative health becomes 0.
    fighter.Hp = std::max(ReadAmount("HP", event, fighter.Hp), 0);
    fighter.MaxHp = ReadAmount("MaxHP", event, fighter.MaxHp);
    const List skills = Dot::Array("skills", event);
    // The side decides how the list is read, so TeamId must be set before this. For opponents only
    // the first entry counts.
    if (CombatLogic::Instance().IsPlayerOrChallengerSide(fighter.TeamId)) ReadOwnSkills(skills, fighter);
    else if (!skills.Empty()) ReadOpponentSkill(skills[0], fighter, isNew);
    // Must precede the log call, which prints the list that is rebuilt here.
    CombatSyncData::ParseBuffData(event, fighter);
    CombatInfoData::GetInstance().LogBuffData(fighter);
}

}  // namespace

CombatSyncData& CombatSyncData::Instance() {
    static Global<CombatSyncData> instance(Lifetime::Account);
    return *instance;
}

bool CombatSyncData::ParseAll() {
    // The bound on EId keeps EId + 1 from overflowing.
    while (!PendingEvents.empty() && EId < INT32_MAX) {
        // Removes the message only if it is the next one. With EId 4 and messages 5, 6 and 8
        // waiting, 5 and 6 are parsed and 8 stays until 7 arrives.
        const auto next = PendingEvents.extract(EId + 1);
        if (next.empty()) return !KeepWaitingFor(EId + 1);
        Parse(next.mapped());
    }
    Debug::Log("ParseAll do completed");
    return true;
}

bool CombatSyncData::KeepWaitingFor(int32_t eid) {
    // The first miss of a number counts as 0 and each further poll adds 1, so the limit of 50 is
    // passed on the 52nd poll, after 51 pauses of 0.2 seconds. A different number starts the count
    // again.
    WaitEIDTimes = eid == WaitEID ? WaitEIDTimes + 1 : 0;
    WaitEID = eid;
    if (WaitEIDTimes > kMaxMisses) {
        Debug::LogError("Wait Combat eid times = {0} to much,so continue next!!!!! ", WaitEIDTimes);
        // Giving up only ends this round of polling. EId does not move, so the same number is
        // still the next one wanted.
        return false;
    }
    Debug::Log("Wait Combat eid = {0}", eid);
    return true;
}

void CombatSyncData::PrepareResume() {
    // EId keeps its old value until the server's reset message arrives and CombatResume replaces
    // it.
    isResume = true;
    PendingEvents.clear();
}

void CombatSyncData::WithdrawRequestsForSkills() {
    NeedSetSkill = false;
    std::erase_if(EventQueue, [](const auto& record) {
        // The type test must come first, because the cast is valid only for SyncAction records.
        return record->EventType == Kind::SyncAction &&
               static_cast<const CombatSyncActionData&>(*record).ActionType == eCombatSyncAction::WaitAction;
    });
}

void CombatSyncData::Parse(const Table& data) {
    const Value& combat = data["combat"];
    EId = Dot::Integer("eid", combat, 0);
    // If a message names no actor or turn, the previous one stays in force.
    ActionId = Dot::Integer("actorId", combat, ActionId);
    Turn = Dot::Integer("turnId", combat, Turn);
    CombatInfoData::GetInstance().LogTurn(Turn);

    if (const auto* events = Dot::Find("events", combat).As<List>()) {
        for (const Value& event : *events) ParseEvent(event);
    } else {
        // The message still counts as parsed, so the following number is not held up.
        Debug::LogError("combat events == null ");
    }
    // Needs the fighters that the entries above created. The HUD is told last, when the records
    // and addresses are complete.
    SortIndexInTeam();
    if (auto* hud = ZVCombatHudController::Instance()) hud->OnMessageParsed();
}

eCombatDataSyncEventType CombatSyncData::ParseEventType(std::string_view eventStr) {
    if (eventStr == "td") return Kind::Team;
    if (eventStr == "cd") return Kind::Character;
    if (eventStr == "sd") return Kind::Skill;
    if (eventStr == "dmg") return Kind::Damage;
    if (eventStr == "buff") return Kind::Buff;
    if (eventStr == "sync") return Kind::SyncAction;
    if (eventStr == "ss") return Kind::SkillStart;
    if (eventStr == "err") {
        Debug::LogError("ParseEventType err");
        return Kind::Error;
    }
    Debug::LogError("ParseEventType err eventStr={0}", eventStr);
    return Kind::None;
}

eCombatSyncAction CombatSyncData::ParseActionType(std::string_view actionStr) {
    if (actionStr == "FirstCombat") return eCombatSyncAction::FirstCombat;
    if (actionStr == "WaitAction") return eCombatSyncAction::WaitAction;
    if (actionStr == "Finish") return eCombatSyncAction::Finish;
    Debug::LogError("ParseActionType err actionStr={0}", actionStr);
    return eCombatSyncAction::None;
}

// An "err" entry reaches only the developer's log and an unknown type only the error log; neither
// queues anything.
void CombatSyncData::ParseEvent(const Value& event) {
    const std::string type = Dot::String("type", event, "");
    const Kind kind = ParseEventType(type);
    Debug::Log("get combat event={0}", type);
    switch (kind) {
        case Kind::Team: return ParseTeam(event);
        case Kind::Character: return ParseCharacter(event);
        case Kind::Skill: return ParseSkill(event);
        case Kind::Damage: return ParseDamage(event);
        case Kind::Buff: return ParseBuff(event);
        case Kind::SyncAction: return ParseAction(event);
        case Kind::SkillStart: return Enqueue(CombatSkillStartEvent());
        case Kind::Error:
            return CombatInfoData::GetInstance().LogError(Dot::String("msg", event, ""),
                                                          Dot::String("detail", event, ""));
        case Kind::None: return Debug::LogError("parse eventType fail type={0}", type);
    }
}

void CombatSyncData::ParseTeam(const Value& event) {
    const int32_t id = Dot::Integer("teamId", event, 0);
    CombatTeamSyncData& team = TeamDataDic[id];
    team.TeamId = id;
    team.ComboCD = Dot::Integer("chainCD", event, team.ComboCD);
    team.SPoint = Dot::Integer("spoint", event, team.SPoint);
    CombatInfoData::GetInstance().LogTeamData(team);
    // A copy is queued, so the driver sees the values of this moment even if a later message
    // changes the team first.
    Enqueue(team);
    if (TeamDataDic.size() > 2) Debug::LogError("Parse CombatSyncData TeamDatas.Count > 2");
}

void CombatSyncData::ParseCharacter(const Value& event) {
    CharacterDataLoadOK = true;
    const int32_t teamId = Dot::Integer("team", event, 0);
    const int32_t actionId = Dot::Integer("ingameid", event, 0);
    // The reference points into CharacterDataDic and would dangle if another team were added while
    // it is in use.
    CombatCharacterList& team = GetOrAddTeam(teamId);
    if (CharacterDataDic.size() > 2) Debug::LogError("Parse CombatSyncData CharacterDatas.Count > 2");

    // A fighter is recognised by its in-game id within its team. A known one gets only new state
    // and a queued record; a new one also gets its profile, but nothing is queued for it.
    const auto known = std::ranges::find(team, actionId, &Fighter::ActionId);
    if (known != team.end()) {
        ReadState(event, **known, false);
        Enqueue(CombatCharacterAttrSyncData(*known));
        return CombatInfoData::GetInstance().LogUpdateCharacter(**known);
    }
    Fighter& fighter = *team.emplace_back(std::make_shared<Fighter>());
    // Set before ReadState, which chooses by team how to read the skills.
    fighter.TeamId = teamId;
    fighter.ActionId = actionId;
    ReadProfile(event, fighter);
    ReadState(event, fighter, true);
    CombatInfoData::GetInstance().LogInitCharacter(fighter);
}

void CombatSyncData::ParseBuffData(const Value& eventData, Fighter& characterData) {
    // Each description replaces the whole list, so a buff that the server no longer mentions
    // disappears.
    characterData.BuffDatas.clear();
    for (const Value& entry : Dot::Array("buffs", eventData)) {
        Fighter::BuffData& buff = characterData.BuffDatas.emplace_back();
        buff.Id = Dot::Integer("id", entry, 0);
        auto& turns = buff.LeftTurnArray;
        for (const Value& left : Dot::Array("leftturn", entry)) turns.push_back(Dot::Integer("", left, 0));
        // One endless stack makes the whole buff endless; otherwise the longest stack counts, so 2
        // and 3 give 3. With no stacks MaxTurn keeps its initial value.
        if (turns.empty()) Debug::LogError("leftTurns.Count <= 0");
        else buff.MaxTurn = std::ranges::count(turns, buff.kEndless) > 0 ? buff.kEndless : std::ranges::max(turns);
    }
}

void CombatSyncData::ParseSkill(const Value& event) {
    const int32_t source = Dot::Integer("source", event, 0);
    const int32_t target = Dot::Integer("target", event, -1);
    CombatSkillSyncData skill;
    skill.SkillID = Dot::Integer("skillid", event, 0);
    skill.IsCombo = Dot::Bool("iscombo", event, false);
    skill.SourceIndex = AddressOf(source);
    // A skill may come without a target, and TargetIndex then stays empty. Damage and buffs
    // instead fall back to actor 0.
    if (target >= 0) skill.TargetIndex = GetCombatantIndex(target);
    Enqueue(skill);
    // The log gets the raw ids and a lookup, so it can still show the number of an actor that is
    // not in the records.
    CombatInfoData::GetInstance().LogSkill(source, target, skill.SkillID, {this, &CombatSyncData::GetCharacterData},
                                           skill.IsCombo);
}

void CombatSyncData::ParseDamage(const Value& event) {
    const int32_t source = Dot::Integer("source", event, 0);
    const int32_t target = ReadTarget(event, "Damage");
    CombatDamageSyncData damage;
    // The queued record holds the rounded amount. The raw amount and the absorbed part go to the
    // developer's log only.
    damage.Damage = ReadAmount("damage", event, 0);
    damage.IsCrit = Dot::Bool("iscrit", event, false);
    damage.SourceIndex = AddressOf(source);
    damage.TargetIndex = AddressOf(target);
    Enqueue(damage);
    CombatInfoData::GetInstance().LogDamage(source, target, damage.Damage, Dot::Single("damage", event, 0),
                                            damage.IsCrit, {this, &CombatSyncData::GetCharacterData},
                                            ReadAmount("absorb", event, 0));
}

void CombatSyncData::ParseBuff(const Value& event) {
    CombatBuffSyncData buff;
    buff.ID = Dot::Integer("buffid", event, 0);
    // An unknown actor is logged and gets a default CombatantIndex, so the buff is queued all the
    // same.
    buff.SourceIndex = AddressOf(Dot::Integer("source", event, 0));
    buff.TargetIndex = AddressOf(ReadTarget(event, "buff"));
    Enqueue(buff);
}

void CombatSyncData::ParseAction(const Value& event) {
    const std::string state = Dot::String("state", event, "");
    Debug::Log("get combat action={0}", state);
    CombatSyncActionData action;
    action.ActionType = ParseActionType(state);
    if (action.ActionType == eCombatSyncAction::FirstCombat) StartConversationFlag = true;
    if (action.ActionType == eCombatSyncAction::WaitAction) {
        // CurActor is null if the id is absent or unknown. The action is still queued, so whoever
        // plays it must allow for null.
        action.CurActor = GetCharacterData(Dot::Integer("actor", event, -1));
        if (!action.CurActor) Debug::LogError("cur_actor=null");
    }
    Enqueue(action);
}

void CombatSyncData::SortIndexInTeam() {
    // Runs its body after the first parsed message only, so that message must bring the whole
    // line-up: a fighter added later keeps its initial Index. CleanUp resets the flag for the next
    // battle.
    if (std::exchange(hasSortIndexInTeam, true)) return;
    for (auto& [teamId, fighters] : CharacterDataDic) {
        // The sort is stable, so fighters that compare equal keep the order in which they arrived.
        std::ranges::stable_sort(fighters, CombatCharacterComparer());
        int32_t slot = 0;
        // Slots start at 0 in each team: three fighters of team 1 get slots 0, 1 and 2 in sorted
        // order.
        for (const CombatCharacterPtr& fighter : fighters) fighter->Index = CombatantIndex(teamId, slot++);
    }
}

std::vector<CombatDamageSyncData> CombatSyncData::GetDamageDataList(int32_t hitTimes, const CombatantIndex& sourceIndex,
                                                                    const CombatantIndex& targetIndex,
                                                                    int32_t skillid) {
    const auto matches = [&](const CombatDamageSyncData& damage) {
        return damage.SourceIndex == sourceIndex && damage.TargetIndex == targetIndex;
    };
    std::vector<CombatDamageSyncData> hits;
    // Walking backwards puts the latest added damage first. The same test then erases these
    // entries, so no hit is handed out twice.
    std::copy_if(DamageDatas.rbegin(), DamageDatas.rend(), std::back_inserter(hits), matches);
    std::erase_if(DamageDatas, matches);
    // An empty result is not reported; only a partial or excessive count is.
    if (!hits.empty() && std::ssize(hits) != hitTimes) {
        Debug::LogWarning("GetDamageData count={0} not equal hitTimes={1}, {2},skillid={3}", hits.size(), hitTimes,
                          sourceIndex.ToString(), skillid);
    }
    CombatDamageSyncData placeholder;
    placeholder.SourceIndex = sourceIndex;
    placeholder.TargetIndex = targetIndex;
    // With hitTimes 3 and one recorded hit, two placeholders follow it. Surplus hits are returned
    // too, not cut off. Comparing signed sizes keeps a negative hitTimes from reaching resize.
    if (std::ssize(hits) < hitTimes) hits.resize(hitTimes, placeholder);
    return hits;
}

CombatCharacterPtr CombatSyncData::GetCharacterData(int32_t actor_id) const {
    for (const auto& [teamId, fighters] : CharacterDataDic) {
        const auto found = std::ranges::find(fighters, actor_id, &Fighter::ActionId);
        // The caller shares the stored fighter, so later messages change what it sees.
        if (found != fighters.end()) return *found;
    }
    return nullptr;
}

std::optional<CombatantIndex> CombatSyncData::GetCombatantIndex(int32_t actor_id) const {
    if (const auto fighter = GetCharacterData(actor_id)) return fighter->Index;
    Debug::LogError("GetCombatantIndex fail actor_id={0}", actor_id);
    return std::nullopt;
}

int32_t CombatSyncData::GetActionId(const CombatantIndex& c_idx) const {
    for (const CombatCharacterPtr& fighter : GetCharacterList()) {
        if (fighter->Index == c_idx) return fighter->ActionId;
    }
    Debug::LogError("GetActorId fail CombatantIndex={0}", c_idx.ToString());
    // 0 can also be an actor's id, so only the log tells a failed lookup apart.
    return 0;
}

CombatCharacterList CombatSyncData::GetCharacterList() const {
    CombatCharacterList all;
    // Copies the pointers, not the fighters; teams follow one another in order of first
    // appearance.
    for (const auto& [teamId, fighters] : CharacterDataDic) all.insert(all.end(), fighters.begin(), fighters.end());
    return all;
}

CombatCharacterList CombatSyncData::GetCharacterList(int32_t teamID) const {
    if (const auto* team = FindTeam(teamID)) return *team;
    Debug::LogError("CharacterDataDic not ContainsKey(teamID) teamId:{0}", teamID);
    return {};
}

int32_t CombatSyncData::GetTeamCount(int32_t teamId) const {
    const auto* team = FindTeam(teamId);
    return team ? static_cast<int32_t>(team->size()) : 0;
}

CombatTeamSyncData CombatSyncData::GetMyTeamData() const {
    const auto found = TeamDataDic.find(CombatLogic::Instance().LocalPlayerTeamIndex);
    return found == TeamDataDic.end() ? CombatTeamSyncData() : found->second;
}

const CombatCharacterList* CombatSyncData::FindTeam(int32_t team) const {
    for (const auto& [teamId, fighters] : CharacterDataDic) {
        if (teamId == team) return &fighters;
    }
    return nullptr;
}

CombatCharacterList& CombatSyncData::GetOrAddTeam(int32_t team) {
    for (auto& [teamId, fighters] : CharacterDataDic) {
        if (teamId == team) return fighters;
    }
    // Adding a team may move the others in memory, so references returned earlier must not be used
    // after this.
    return CharacterDataDic.emplace_back(team, CombatCharacterList()).second;
}

std::vector<eSpecialBuffState> CombatSyncData::GetBuffStates(const Fighter& fighter) const {
    std::vector<eSpecialBuffState> states;
    const auto add = [&](int32_t buffId) {
        // Buffs without a template are skipped, so there may be fewer states than buffs.
        if (const auto buff = BuffTemplateManager::Instance().GetTemplate(buffId)) states.push_back(buff->SpecialState);
    };
    for (const Fighter::BuffData& buff : fighter.BuffDatas) add(buff.Id);
    for (const CombatBuffSyncData& buff : BuffDatas) add(buff.ID);
    return states;
}

eSpecialBuffState CombatSyncData::GetCurrentBuffState(const Fighter& characterData) const {
    const auto states = GetBuffStates(characterData);
    // If several states apply, the one with the highest enum value wins, so the order of the
    // enum's values is a ranking.
    return states.empty() ? eSpecialBuffState::None : std::ranges::max(states);
}

bool CombatSyncData::GetIsExistSpecialBuffState(const Fighter& characterData, eSpecialBuffState buffState) const {
    // Asking for None gives false even if some buff's template carries that state.
    return buffState != eSpecialBuffState::None && std::ranges::count(GetBuffStates(characterData), buffState) > 0;
}

}  // namespace game
