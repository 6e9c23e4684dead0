/*
 * Turns the entries of a battle's data into events, effects and plain data. Names are looked up in
 * tables that give an enum value, and the Create functions make an empty object for that value,
 * which then has to parse its own entry. ParseEffects runs this whole path for a list of effects.
 * The data parsers at the end work differently: they write into a copy of `fill` and return it,
 * and they refuse nothing, using defaults for what is absent.
 */
#include "combat/events/CombatUtil.h"

#include "combat/events/CombatSkillEvent.h"
#include "combat/events/ReactionEvents.h"
#include "combat/events/TurnEvents.h"
#include "core/json/Dot.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"

namespace game::CombatUtil {

namespace Debug = QZ::Debug;
namespace Dot = QZ::Dot;

// A name without a row gives INVALID, for which CreateEventInstance returns null. A new type of
// event therefore needs a row here and a case there.
eCombatEventType GetType(std::string_view type_info) {
    using enum eCombatEventType;
    static constexpr WireName<eCombatEventType> kTypes[] = {
        {"skill", SKILL}, {"impact", IMPACT}, {"sync", SYNC},  {"conversation", CONVERSATION},
        {"quit", QUIT},   {"guide", GUIDE},   {"lobby", LOBBY}};
    return Lookup(kTypes, type_info).value_or(INVALID);
}

// RUNTIME and ON_HIT have no row, because entries can't ask for them: CombatSkillEvent::Parse
// passes RUNTIME as the timing for effects that name none, and ON_HIT is where the single hits
// split from a `hit_queue` reaction are found.
eCombatEventTiming GetTiming(std::string_view timing_info) {
    using enum eCombatEventTiming;
    static constexpr WireName<eCombatEventTiming> kTimings[] = {{"auto", AUTO},
                                                                {"on_start", ON_START},
                                                                {"on_end", ON_END},
                                                                {"on_forward_start", ON_FORWARD_START},
                                                                {"on_forward_end", ON_FORWARD_END},
                                                                {"on_skill_start", ON_SKILL_START},
                                                                {"on_skill_end", ON_SKILL_END},
                                                                {"on_hit_start", ON_HIT_START},
                                                                {"on_hit_end", ON_HIT_END},
                                                                {"on_backward_start", ON_BACKWARD_START},
                                                                {"on_backward_end", ON_BACKWARD_END},
                                                                {"hit_queue", HIT_QUEUE},
                                                                {"on_reaction_start", ON_REACTION_START},
                                                                {"on_reaction_end", ON_REACTION_END},
                                                                {"on_combo", ON_COMBO},
                                                                {"collide_queue", COLLIDE_QUEUE}};
    return Lookup(kTimings, timing_info).value_or(INVALID);
}

// The names are part of the data format and don't always follow the enumerators, as `break` for
// BREAK_MANUAL_SKILL shows. A row without a case in CreateEffectInstance would still make
// ParseEffect refuse the effect as an invalid type.
eCombatEffectType GetEffectType(std::string_view type_info) {
    using enum eCombatEffectType;
    static constexpr WireName<eCombatEffectType> kTypes[] = {{"reaction", REACTION},
                                                             {"damage", DAMAGE},
                                                             {"heal", HEAL},
                                                             {"impact_active", IMPACT_ACTIVE},
                                                             {"impact_fadeout", IMPACT_FADEOUT},
                                                             {"break", BREAK_MANUAL_SKILL},
                                                             {"add_combatant", Add_COMBATANT},
                                                             {"remove_combatant", REMOVE_COMBATANT},
                                                             {"exile", EXILE},
                                                             {"shield", SHIELD},
                                                             {"attributes", ATTRIBUTES},
                                                             {"revive", REVIVE},
                                                             {"tips", TIPS}};
    return Lookup(kTypes, type_info).value_or(INVALID);
}

// The event is default-constructed and holds nothing from the entry until its Parse has run.
// INVALID, like any value without a case, gives null, so the result must be tested first.
std::shared_ptr<CombatEvent> CreateEventInstance(eCombatEventType type) {
    using enum eCombatEventType;
    switch (type) {
        case SKILL: return std::make_shared<CombatSkillEvent>();
        case IMPACT: return std::make_shared<CombatImpactEvent>();
        case SYNC: return std::make_shared<CombatSyncEvent>();
        case CONVERSATION: return std::make_shared<CombatConversationEvent>();
        case QUIT: return std::make_shared<CombatQuitEvent>();
        case GUIDE: return std::make_shared<CombatGuideEvent>();
        case LOBBY: return std::make_shared<CombatLobbyEvent>();
        default: return nullptr;
    }
}

// The counterpart of CreateEventInstance for effects. ParseEffect relies on the null for an
// unknown type to tell it from an effect that exists but can't read its entry.
std::shared_ptr<CombatEffectEvent> CreateEffectInstance(eCombatEffectType effect_type) {
    using enum eCombatEffectType;
    switch (effect_type) {
        case REACTION: return std::make_shared<ReactionEffectEvent>();
        case DAMAGE: return std::make_shared<DamageEffectEvent>();
        case HEAL: return std::make_shared<HealEffectEvent>();
        case IMPACT_ACTIVE: return std::make_shared<ImpactActiveEffectEvent>();
        case IMPACT_FADEOUT: return std::make_shared<ImpactFadeoutEffectEvent>();
        case BREAK_MANUAL_SKILL: return std::make_shared<BreakEffectEvent>();
        case Add_COMBATANT: return std::make_shared<AddCombatantEffectEvent>();
        case REMOVE_COMBATANT: return std::make_shared<RemoveCombatantEffectEvent>();
        case EXILE: return std::make_shared<ExileEffectEvent>();
        case SHIELD: return std::make_shared<ShieldEffectEvent>();
        case ATTRIBUTES: return std::make_shared<AttributesEffectEvent>();
        case REVIVE: return std::make_shared<ReviveEffectEvent>();
        case TIPS: return std::make_shared<TipsEffectEvent>();
        default: return nullptr;
    }
}

// Tells two cases apart that callers treat differently: an empty list means that there are no
// effects, and nullopt that one of them is malformed. CombatSkillEvent::Parse accepts the first
// and refuses the skill for the second, unless the skill is skipped and has no main target.
std::optional<CombatEffects> ParseEffects(const Value& info) {
    CombatEffects effects;
    const auto* entries = Dot::Find("effects", info).As<List>();
    if (!entries) {
        // Only a warning, because an event without effects is valid. A list that is present but
        // empty passes without it.
        Debug::LogWarning("Parse effect failed, effects key not found");
        return effects;
    }
    for (const Value& entry : *entries) {
        auto effect = ParseEffect(entry);
        if (!effect) {
            Debug::LogError("Parse effect failed, {0}", entry);
            // The effects read so far are dropped as well, so a caller never gets a part of the
            // list. With an exile followed by a bare string, the exile is lost too.
            return std::nullopt;
        }
        effects.push_back(std::move(effect));
    }
    return effects;
}

// Null means failure, and exactly one error is logged here for it. An entry that isn't a table
// counts as one without a type.
std::shared_ptr<CombatEffectEvent> ParseEffect(const Value& info) {
    const std::string name = info.As<Table>() ? Dot::String("type", info, "") : "";
    const eCombatEffectType type = GetEffectType(name);
    const auto effect = CreateEffectInstance(type);
    // The order of the tests matters. An empty name has no instance either, so it has to be caught
    // first to get its own message, and the instance must be known to exist before its Parse is
    // called.
    if (name.empty()) Debug::LogError("ParseEffect: type is empty, {0}", info);
    else if (!effect) Debug::LogError("ParseEffect: invalid type, {0}", ToText(type));
    else if (!effect->Parse(info)) Debug::LogError("ParseEffect: parse failed, {0}", info);
    else return effect;
    return nullptr;
}

// Reads a partial set: only attributes that the entry contains are written, and the others stay as
// they are in `fill`. An entry with just `hp` and an empty `fill` thus gives a set with Hp alone,
// which can be merged into a fighter's full set without touching the rest.
CombatantAttributes ParseCombatantAttributes(const Value& info, CombatantAttributes fill) {
    using enum eCombatantAttribute;
    static constexpr WireName<eCombatantAttribute> kAttributes[] = {{"maxHP", MaxHp},
                                                                    {"hp", Hp},
                                                                    {"maxMP", MaxMp},
                                                                    {"mp", Mp},
                                                                    {"speed", Speed},
                                                                    {"shield", Shield},
                                                                    {"dodgeRating", Miss},
                                                                    {"critical", Critical},
                                                                    {"criticalFactor", CriticalFactor},
                                                                    {"PATK", PhysicAttack},
                                                                    {"MATK", MagicAttack},
                                                                    {"PDEF", PhysicDefend},
                                                                    {"MDEF", MagicDefend},
                                                                    {"penetration", Penetration},
                                                                    {"spellPenetration", SpellPenetration},
                                                                    {"damageReduction", DamageReduction},
                                                                    {"stun", Stun},
                                                                    {"hpRecover", HpRecover},
                                                                    {"canRevive", CanRevive},
                                                                    {"canUseManualSkill", CanUseManualSkill},
                                                                    {"canNormalAttack", CanNormalAttack},
                                                                    {"canUseComboSkill", CanUseComboSkill},
                                                                    {"slow", Slow},
                                                                    {"freezeHitReaction", FreezeHitReaction},
                                                                    {"criticalFactorAdd", CriticalFactorAdd}};

    for (const auto& [key, attr] : kAttributes) {
        // Without this, an absent key would be stored as 0 or false. An update that brings only
        // `speed` would then also set Hp to 0 when it is merged.
        if (Dot::Find(key, info).IsNone()) continue;
        // Flags and numbers are kept apart in the set, and the attribute, not the type of the
        // value, decides which it is.
        if (CombatantAttributes::IsFlag(attr)) fill.SetBoolAttr(attr, Dot::Bool(key, info, false));
        else fill.SetIntAttr(attr, Dot::Integer(key, info, 0));
    }
    return fill;
}

// Unlike ParseCombatantAttributes, this overwrites nearly every field it reads, with a default
// where the key is absent. What `fill` holds survives only in fields not read here, and in
// Equipments if the entry has no such list.
CombatantData ParseCombatantData(const Value& info, CombatantData fill) {
    fill.IsPlayer = Dot::Bool("isUser", info, false);
    fill.IsPlayerMirror = Dot::Bool("isUserMirror", info, false);
    fill.PlayerId = Dot::Long("uid", info, 0);
    fill.IsEnemy = Dot::Bool("isEnemy", info, false);
    fill.EnemyId = Dot::Integer("enemyId", info, 0);
    fill.IsPlayerTroop = Dot::Bool("isPlayerTroop", info, false);
    fill.IsPlayerTroopMirror = Dot::Bool("isPlayerTroopMirror", info, false);
    fill.IsEnemyTroop = Dot::Bool("isEnemyTroop", info, false);
    fill.TroopId = Dot::Integer("troopId", info, 0);
    fill.Threaten = Dot::Bool("threaten", info, false);
    fill.Level = Dot::Integer("level", info, 0);
    fill.Name = Dot::String("name", info, "");
    fill.Model = Dot::String("model", info, "");
    fill.Portrait = Dot::String("portrait", info, "");
    fill._position = Dot::String("pos", info, "");
    fill.TplId = Dot::Integer("tplId", info, 0);
    fill.CharacterId = Dot::Integer("characterId", info, 0);
    fill.Index = CombatantIndex::Parse(Dot::Find("index", info)).value_or(CombatantIndex());
    // A list replaces the earlier equipment completely, even if it is empty. If two items share a
    // name, the later one wins.
    if (const auto* equipments = Dot::Find("equipments", info).As<List>()) {
        fill.Equipments.clear();
        for (const Value& item : *equipments)
            fill.Equipments[Dot::String("name", item, "")] = Dot::String("assetName", item, "");
    }
    // Has to come after both Name and CharacterId are read, since the template's name is only a
    // substitute for one that the entry leaves out.
    if (fill.Name.empty()) fill.Name = CharacterTemplateManager::Instance().GetHeroName(fill.CharacterId);
    return fill;
}

// TeamId is the one field here that keeps its value from `fill` when the key is absent; the others
// are reset.
TeamData ParseTeamData(const Value& info, TeamData fill) {
    fill.Index = TeamIndex::Parse(Dot::Find("index", info)).value_or(TeamIndex());
    fill.Layout = Dot::String("layout", info, "");
    fill.LeaderIndex = Dot::Integer("leader", info, 0);
    fill.TeamId = Dot::String("teamId", info, fill.TeamId);
    fill.Team.clear();
    // Members keep the order of the list, and none is left out: ParseCombatantData can't fail, so
    // a poor entry still gives a member, with defaults in it.
    for (const Value& member : Dot::Array("team", info)) fill.Team.push_back(ParseCombatantData(member));
    return fill;
}

SkillData ParseSkillData(const Value& info, SkillData fill) {
    fill.CoolDown = Dot::Integer("cooldown", info, 0);
    fill.DeathStatus = Dot::Bool("deathStatus", info, false);
    fill.EffectStatus = Dot::Bool("effectStatus", info, false);
    fill.SkillId = Dot::Integer("id", info, 0);
    // Stays empty if the entry has no valid index, whereas ParseCombatantData puts a default index
    // in its place. Readers have to test it before use.
    fill.Index = CombatantIndex::Parse(Dot::Find("index", info));
    fill.Level = Dot::Integer("level", info, 0);
    for (const Value& slot : Dot::Array("required", info)) fill.Required.push_back(Dot::Integer("", slot, 0));
    return fill;
}

// All six fields are replaced, so a key that is absent resets its field to 0 or false. Sender is
// left empty in that case, which keeps an impact without a known sender distinct from one sent by
// a real slot.
ImpactData ParseImpactData(const Value& info, ImpactData fill) {
    fill.Fadeout = Dot::Bool("fadeout", info, false);
    fill.ImpactId = Dot::Integer("id", info, 0);
    fill.ImpactIndex = Dot::Integer("impact_index", info, 0);
    fill.Sender = CombatantIndex::Parse(Dot::Find("sender", info));
    fill.SkillId = Dot::Integer("skill_id", info, 0);
    fill.TurnLeft = Dot::Integer("turn_left", info, 0);
    return fill;
}

}  // namespace game::CombatUtil
