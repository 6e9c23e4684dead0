#pragma once

#include "combat/fighter/CombatantIndex.h"
#include "gamedata/templates/heroes/CharacterTemplates.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

/// The records that are parsed from the events in the server's sync messages. docs/combat.md shows the messages.
namespace game {

ENUM(eCombatDataSyncEventType, None, Team, Character, Skill, Damage, Buff, SyncAction, Error, SkillStart)
ENUM(eCombatSyncAction, None, FirstCombat, WaitAction, Finish)

struct CombatSyncEventBase {
    eCombatDataSyncEventType EventType;
};

/// Gives each kind of record its EventType.
template <eCombatDataSyncEventType Type>
struct CombatSyncRecord : CombatSyncEventBase {
    CombatSyncRecord() : CombatSyncEventBase{Type} {}
};

struct CombatTeamSyncData : CombatSyncRecord<eCombatDataSyncEventType::Team> {
    int32_t TeamId = 0;
    /// Turns until the team's combo is ready.
    int32_t ComboCD = 0;
    /// The points that special skills cost.
    int32_t SPoint = 0;
};

/// A fighter as the newest parsed message describes it, which is usually ahead of what the stage shows.
struct CombatCharacterSyncData : CombatSyncRecord<eCombatDataSyncEventType::Character> {
    struct BuffData {
        static constexpr int32_t kEndless = -1;

        int32_t Id = 0;
        /// The remaining turns of each stack.
        std::vector<int32_t> LeftTurnArray = {};
        int32_t MaxTurn = 0;

        std::string GetMaxTurnStr() const { return MaxTurn == kEndless ? "" : std::to_string(MaxTurn); }
    };
    struct SkillCDData {
        /// 0 if the fighter has no such skill.
        int32_t ID = 0;
        /// Turns until the skill can be used again.
        int32_t CD = 0;
    };

    /// The hero's profile.
    int32_t ID = 0;
    int32_t TeamId = 0;
    int32_t TplId = 0;
    /// Unique in the battle; all other events name the fighter by it.
    int32_t ActionId = 0;
    std::string Model;
    std::string Portrait;
    eRoleAttr Attr{};
    std::map<std::string, std::string> Equipments;
    std::vector<BuffData> BuffDatas;
    int32_t Hp = 0;
    int32_t MaxHp = 0;
    SkillCDData CommondSkill;
    SkillCDData PassiveSkill;
    SkillCDData SpecialSkill;
    /// Only set for opponents; the player's fighters always have one.
    bool IsHaveSpecialSkill = false;
    bool Threaten = false;
    int32_t Level = 0;
    /// Stays (-1, -1) for a fighter that the battle's first message didn't introduce.
    CombatantIndex Index;

    int32_t TeamIndex() const { return Index.TeamIndex; }
    int32_t IndexOnTeam() const { return Index.IndexOnTeam; }
    /// The name of the fighter's anchor in its formation.
    std::string Position() const { return std::to_string(IndexOnTeam() + 1); }
    std::string ToString() const {
        return "CombatCharacterSyncData{TeamId:" + std::to_string(TeamId) + ",ActionId:" + std::to_string(ActionId) +
               "}";
    }
};

using CombatCharacterPtr = std::shared_ptr<CombatCharacterSyncData>;
using CombatCharacterList = std::vector<CombatCharacterPtr>;

/// Orders fighters by their in-game ids.
struct CombatCharacterComparer {
    bool operator()(const CombatCharacterPtr& a, const CombatCharacterPtr& b) const {
        return a->ActionId < b->ActionId;
    }
};

/// A queued update of a fighter, with the values at the time of that message.
struct CombatCharacterAttrSyncData : CombatSyncRecord<eCombatDataSyncEventType::Character> {
    explicit CombatCharacterAttrSyncData(const CombatCharacterPtr& fighter)
        : Hp(fighter->Hp),
          MaxHp(fighter->MaxHp),
          Index(fighter->Index),
          BuffDatas(fighter->BuffDatas),
          SpecialSkillData(fighter, &fighter->SpecialSkill) {}

    int32_t Hp;
    int32_t MaxHp;
    CombatantIndex Index;
    std::vector<CombatCharacterSyncData::BuffData> BuffDatas;
    /// Points into the fighter's record, so later updates show through.
    std::shared_ptr<const CombatCharacterSyncData::SkillCDData> SpecialSkillData;
};

// In these three, an address is (-1, -1) if the event names a fighter that doesn't exist.

struct CombatSkillSyncData : CombatSyncRecord<eCombatDataSyncEventType::Skill> {
    int32_t SkillID = 0;
    bool IsCombo = false;
    CombatantIndex SourceIndex;
    std::optional<CombatantIndex> TargetIndex;
};

struct CombatDamageSyncData : CombatSyncRecord<eCombatDataSyncEventType::Damage> {
    /// Negative for healing.
    int32_t Damage = 0;
    bool IsCrit = false;
    CombatantIndex SourceIndex;
    CombatantIndex TargetIndex;
};

struct CombatBuffSyncData : CombatSyncRecord<eCombatDataSyncEventType::Buff> {
    int32_t ID = 0;
    CombatantIndex SourceIndex;
    CombatantIndex TargetIndex;
};

struct CombatSyncActionData : CombatSyncRecord<eCombatDataSyncEventType::SyncAction> {
    eCombatSyncAction ActionType = eCombatSyncAction::None;
    /// Whose choice the server waits for; null for the other states.
    CombatCharacterPtr CurActor;
};

struct CombatSkillStartEvent : CombatSyncRecord<eCombatDataSyncEventType::SkillStart> {};

}  // namespace game
