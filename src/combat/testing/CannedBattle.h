/*
 * Plays a fixed battle through the real driver and HUD, without a server. Begin puts the recorded
 * messages into the data cache, sets the flag that makes the driver read them, builds the stage
 * and the HUD, and finally broadcasts that the view is loaded. Driver and Hud give access to the
 * two running parts, and End takes the stage and the HUD down again.
 */
#pragma once

#include "combat/testing/CombatView.h"
#include "combat/tree/CombatEventReceiver.h"
#include "combat/tree/hud/CombatHudController.h"
#include "content/data/DataCacheManager.h"
#include "core/json/JSON.h"
#include "service/login/LoginManager.h"

namespace game {

/// A recorded battle of the event-tree protocol, on a stage with its HUD. Two heroes meet two waves: in the first turn
/// the first hero strikes, in the second the player chooses, and the third ends it.
class CannedBattle {
public:
    void Begin(SceneObject& uiRoot) {
        // The combat view is entered only once. End leaves it alone, so a later Begin on the same
        // object uses it again.
        if (!flow) flow = &EnterCombatView();
        // Gives the first hero the id of whoever is logged in, so that the hero counts as the
        // local player's. The placeholder has no quotes in the JSON, so the id's text must be a
        // valid JSON value by itself, such as a number.
        const std::string user = QZ::Lumox::LoginManager::Instance().LocalUserId().ToString();
        Start(Replace(kMessages, "$USER", user), uiRoot);
    }
    void End() {
        // The battle is left while the stage and the HUD still exist, and an open HUD is closed
        // before it is destroyed.
        CombatLogic::Instance().ExitCombat();
        if (hud && Hud().IsOpen()) Hud().Close();
        DestroyNow(hud.Get());
        DestroyNow(level.Get());
    }

    // Only valid between Begin and End, since the stage is used without a check; the same holds
    // for Hud.
    CombatEventReceiver& Driver() const { return *level->Get<CombatEventReceiver>(); }
    CombatHudController& Hud() const { return *hud->Get<CombatHudController>(); }

private:
    // The numbers are tuned to each other, so change them together. Wolf has 200 HP, loses 120 in
    // turn 1 and the last 80 in turn 2, when Fox also loses all its 90. Bo drops from 400 to 340
    // and is healed to 365. Bear comes with the second batch, takes over Wolf's address (team 1,
    // combatant 0), and falls to a hit of 50 with 50 HP. The player's move in turn 2 is recorded
    // as well: it is skill 11111 of Ada, the one listed without a cooldown.
    static constexpr const char* kMessages = R"({"winnerTeam": 0, "messageHistory": [
        {"payload": {"combat": {"combatId": 5, "myTeamIndex": 0, "teams": [
            {"index": {"team": 0, "batch": 0}, "layout": "2", "leader": 0, "teamId": "mine", "team": [
                {"index": {"team": 0, "combatant": 0}, "pos": "f1", "isUser": true, "uid": $USER, "name": "Ada", "model": "P001-Variant", "portrait": "Hero_1", "level": 7},
                {"index": {"team": 0, "combatant": 1}, "pos": "b1", "name": "Bo", "model": "P002-Variant", "portrait": "Hero_2", "level": 6}]},
            {"index": {"team": 1, "batch": 0}, "layout": "2", "leader": 0, "teamId": "wolves", "team": [
                {"index": {"team": 1, "combatant": 0}, "pos": "f1", "name": "Wolf", "model": "M001-Variant", "portrait": "Wolf", "level": 3},
                {"index": {"team": 1, "combatant": 1}, "pos": "b1", "name": "Fox", "model": "M002-Variant", "portrait": "Fox", "level": 3}]},
            {"index": {"team": 1, "batch": 1}, "layout": "1", "leader": 0, "teamId": "wolves", "team": [
                {"index": {"team": 1, "combatant": 0}, "pos": "f1", "name": "Bear", "model": "M001-Variant", "portrait": "Bear", "level": 4}]}]}}},
        {"payload": {"combat": {"challengerBatch": 0, "defenderBatch": 0}}},
        {"payload": {"combat": {"current_turn": 1,
            "before_list": [{"type": "sync", "effects": [
                {"type": "attributes", "target": {"team": 0, "combatant": 0}, "maxHP": 500, "hp": 500},
                {"type": "attributes", "target": {"team": 0, "combatant": 1}, "maxHP": 400, "hp": 400},
                {"type": "attributes", "target": {"team": 1, "combatant": 0}, "maxHP": 200, "hp": 200},
                {"type": "attributes", "target": {"team": 1, "combatant": 1}, "maxHP": 90, "hp": 90}]}],
            "action_list": [
                {"type": "skill", "skill_id": 11102, "sender": {"team": 0, "combatant": 0}, "target": {"team": 1, "combatant": 0}, "targets": [{"team": 1, "combatant": 0}],
                 "effects": [{"type": "reaction", "timing": "hit_queue", "target": {"team": 1, "combatant": 0}, "damage": 120, "action": "hit"}]},
                {"type": "skill", "skill_id": 11101, "sender": {"team": 1, "combatant": 0}, "target": {"team": 0, "combatant": 1}, "targets": [{"team": 0, "combatant": 1}],
                 "effects": [{"type": "reaction", "timing": "hit_queue", "target": {"team": 0, "combatant": 1}, "damage": 60, "action": "beat_back"}]}]}}},
        {"payload": {"combat": {"current_turn": 2, "turnon": true, "waitingEndTime": 30, "skillList": [
            {"id": 11111, "index": {"team": 0, "combatant": 0}, "cooldown": 0, "level": 1},
            {"id": 11101, "index": {"team": 0, "combatant": 1}, "cooldown": 2, "level": 1}]}}},
        {"payload": {"combat": {
            "action_list": [
                {"type": "skill", "skill_id": 11111, "sender": {"team": 0, "combatant": 0}, "target": {"team": 1, "combatant": 0},
                 "targets": [{"team": 1, "combatant": 0}, {"team": 1, "combatant": 1}], "effects": [
                    {"type": "reaction", "timing": "hit_queue", "target": {"team": 1, "combatant": 0}, "damage": 80, "action": "beat_down"},
                    {"type": "reaction", "timing": "hit_queue", "target": {"team": 1, "combatant": 1}, "damage": 90, "action": "hit"}]}],
            "impact_list": [{"type": "impact", "sender": {"team": 0, "combatant": 1}, "effects": [
                {"type": "heal", "target": {"team": 0, "combatant": 1}, "heal": 25, "show": 25}]}]}}},
        {"payload": {"combat": {"challengerBatch": 0, "defenderBatch": 1}}},
        {"payload": {"combat": {"current_turn": 3, "won_team": 0,
            "before_list": [{"type": "sync", "effects": [
                {"type": "attributes", "target": {"team": 1, "combatant": 0}, "maxHP": 50, "hp": 50}]}],
            "action_list": [{"type": "skill", "skill_id": 11103, "sender": {"team": 0, "combatant": 1}, "target": {"team": 1, "combatant": 0}, "targets": [{"team": 1, "combatant": 0}],
                "effects": [{"type": "reaction", "timing": "hit_queue", "target": {"team": 1, "combatant": 0}, "damage": 50, "action": "hit"}]}]}}}]})";

    // Replaces the first occurrence only. The name must occur in the text, or replace throws
    // std::out_of_range, because find returns npos.
    static std::string Replace(std::string text, const std::string& name, const std::string& value) {
        return text.replace(text.find(name), name.size(), value);
    }

    /// Starts like the guide's first battle: the state machine's flag makes the driver use the data "GuideCombat".
    void Start(const std::string& messages, SceneObject& uiRoot) {
        auto& cache = QZ::Lumox::DataCacheManager::Instance();
        // The entity is registered under the same name that the data has below, and before that
        // data is processed.
        cache.RegisterJsonEntity("GuideCombat", {});
        const Table data{{"version", "1"}, {"payload", QZ::JSON::Parse(messages)}};
        cache.ProcessCaches(Table{{"GuideCombat", data}}, {});
        // The data and the flag are both in place before the stage is cloned, so no component of
        // the stage can run without them.
        StateMachine::GetGlobalVariable<bool>("StartFTE").Set(true);
        level = &Clone(*LoadAsset<SceneObject>("Combat/TreeStage"));
        // The scenery becomes a child of the stage, so destroying the stage in End removes it too.
        Clone(*LoadAsset<SceneObject>("Levels/PlainStage"), level.Get());
        hud = &Clone(*LoadAsset<SceneObject>(CombatHudController::kViewName), &uiRoot);
        // Gives the copy exactly the view's name, whatever name Clone chose.
        hud->SetName(CombatHudController::kViewName);
        // Has to come last: the driver reacts to this call, and by then the scenery and the HUD
        // exist.
        level->Broadcast("OnCombatViewLoaded");
    }

    // Kept from one battle to the next, while the stage and the HUD below are made anew by each
    // Begin.
    Ref<SceneObject> flow;
    Ref<SceneObject> level;
    Ref<SceneObject> hud;
};

}  // namespace game
