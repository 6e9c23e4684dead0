#pragma once

#include "characters/testing/Characters.h"
#include "combat/CombatDriver.h"
#include "combat/CombatLogic.h"
#include "combat/fighter/Combatant.h"
#include "combat/fighter/Formations.h"
#include "combat/states/CombatActionState.h"
#include "engine/assets/Resources.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {

/// Plays the events that a test sets up, and records what the fighters report.
class ScriptedDriver : public CombatDriver {
    DESCRIBE(ScriptedDriver, CombatDriver)
public:
    std::map<CombatantIndex, Ref<Combatant>> fighters;
    /// The hits of the next skill on each target, in their order.
    std::map<CombatantIndex, std::vector<int32_t>> damage;
    eSpecialBuffState buffState = eSpecialBuffState::None;
    int endedSkills = 0;
    std::vector<const CombatEvent*> endedEvents;

    bool IsInCombatView() const override { return true; }
    bool IsCombatInit() const override { return true; }
    int GetTurn() const override { return 1; }
    Combatant* GetCombatant(const CombatantIndex& index) const override {
        return fighters.contains(index) ? fighters.at(index).Get() : nullptr;
    }
    std::vector<Combatant*> GetCombatants() const override {
        std::vector<Combatant*> all;
        for (const auto& [index, fighter] : fighters) all.push_back(fighter.Get());
        return all;
    }
    void EndSkill(Combatant&) override { ++endedSkills; }
    // The hits aren't used up: a second call for the same target returns them again. Each one is
    // inserted at the front, so damage of {10, 20, 30} comes back as 30, 20, 10. A target without
    // an entry gets an empty one from the map, and so no hits.
    std::vector<CombatDamageSyncData> GetDamageDataList(int, const CombatantIndex& source, const CombatantIndex& target,
                                                        int32_t) override {
        std::vector<CombatDamageSyncData> hits;
        for (const int32_t amount : damage[target]) {
            CombatDamageSyncData& hit = *hits.emplace(hits.begin());
            hit.Damage = amount;
            hit.SourceIndex = source;
            hit.TargetIndex = target;
        }
        return hits;
    }
    eSpecialBuffState GetCurrentBuffState(const CombatCharacterSyncData&) const override { return buffState; }
    void OnCombatEventEnd(CombatEvent& event) override { endedEvents.push_back(&event); }
    // The index must be in the map, because at() throws otherwise. The fighter is cleaned while
    // the map still leads to it; its scene object is not destroyed here.
    void RemoveCombatant(const CombatantIndex& index) override {
        fighters.at(index)->CleanCombat();
        fighters.erase(index);
    }
};

/// A stage with the stand-in formations, for fighters without a server.
class StageTest : public SceneTest {
protected:
    enum Skill { kStrike = 1, kTriple, kShot, kQuake, kHeal, kBroken };
    static constexpr float kFrame = 1 / 60.f;

    // The member initialisers at the end of the class have already run, so the stage and the
    // driver exist here. Spawn relies on the sides and on the cloned formations when it looks for
    // a fighter's place.
    StageTest() {
        DeliverTables("Combat", R"({"skills": [
            {"id": 1, "action": "Attack", "skill_position": 2, "target_distance": 150},
            {"id": 2, "action": "SKILL_Triple", "skill_position": 3, "target_distance": 150, "skill_type": 3},
            {"id": 3, "action": "SKILL_Shot"},
            {"id": 4, "action": "SKILL_Quake", "skill_position": 5, "hide_others": true},
            {"id": 5, "action": "SKILL_Heal"},
            {"id": 6, "action": "Juggle"}], "buffs": [
            {"id": 1, "effect_turns": 2, "stack_num": 2, "loop_FX": "fx_burn_loop", "loop_FX_attachment": 29},
            {"id": 2, "loop_FX": "fx_instant_loop"}]})");
        CombatLogic::Instance().Sides = {FormationSide::PlayerOrChallenger, FormationSide::Opponent};
        driver.MakeCurrent();
        Clone(*LoadAsset<SceneObject>(Formations::kStandIn), &stage);
    }

    /// A fighter with 100 hit points that stands ready in the formation of three.
    Combatant& Spawn(int team, int slot, const std::string& model = "P001-Variant") {
        const auto record = std::make_shared<CombatCharacterSyncData>();
        record->Index = {team, slot};
        record->Hp = record->MaxHp = 100;
        SceneObject& body = SpawnCharacter(model);
        body.SetParent(Formations::Instance()->GetPositionTransform(CombatLogic::Instance().GetSide(team), "3",
                                                                    record->Position()),
                       false);
        body.SetLocalPosition(Vec3(0));
        auto& fighter = *body.Get<Combatant>();
        // Entered before SetupCombat and OnReady, so that a lookup by index during either of them
        // already finds the fighter.
        driver.fighters[record->Index] = &fighter;
        fighter.SetupCombat(record);
        fighter.OnReady();
        return fighter;
    }

    static std::shared_ptr<CombatSkillEvent> Use(Combatant& attacker, int32_t skillId,
                                                 std::vector<CombatantIndex> targets) {
        const auto skill = std::make_shared<CombatSkillEvent>();
        skill->SkillId = skillId;
        // The list is moved into the event first and copied from there to the fighter, so both
        // hold the same targets before the skill starts.
        attacker.ZVTargets = skill->Targets = std::move(targets);
        attacker.StartSkill(skill);
        return skill;
    }

    static std::shared_ptr<ReactionEffectEvent> Strike(Combatant& target, eReactionType kind, int32_t damage = 1) {
        const auto reaction = std::make_shared<ReactionEffectEvent>();
        reaction->Reaction = kind;
        reaction->Damage = damage;
        target.StartEffect(reaction);
        return reaction;
    }

    /// The class name of the action state, such as "Ready" for ReadyActionState.
    static std::string StateOf(const Combatant& fighter) {
        // Cuts at the last "ActionState": in "ReadyActionState" it begins at 5, which leaves
        // "Ready". A name without it is returned whole, because substr accepts npos as a length.
        const std::string name = fighter.ActionState->GetClassName();
        return name.substr(0, name.rfind("ActionState"));
    }

    /// Runs frames; fails after ten seconds of game time.
    static void PlayUntil(const auto& condition) {
        // The condition is tested before the first frame, so one that already holds runs none. 600
        // frames of 1/60 s make the ten seconds. The assertion leaves only this function: the
        // caller goes on after a timeout.
        for (int frames = 0; !condition(); ++frames) {
            ASSERT_LT(frames, 600);
            RunFrame(kFrame);
        }
    }

    /// The action states that the fighter shows until its skill or reaction is over.
    static std::vector<std::string> PlayOut(const Combatant& fighter) {
        std::vector<std::string> states;
        PlayUntil([&] {
            // A state is added only when it differs from the last one, so Ready, Attack, Attack,
            // Ready gives three entries. It is added before the test for the end, so the state in
            // which the event ends is listed too.
            if (states.empty() || states.back() != StateOf(fighter)) states.push_back(StateOf(fighter));
            return !fighter.EventState;
        });
        return states;
    }

    static float DistanceFromSlot(const Combatant& fighter) {
        return glm::distance(fighter.GetSceneObject().GetPosition(), fighter.OriginPosition());
    }

    // The order of these two matters: members are initialised as declared, and the driver is added
    // to the stage.
    SceneObject& stage = SceneObject::Create("Stage");
    ScriptedDriver& driver = stage.Add<ScriptedDriver>();
};

}  // namespace game
