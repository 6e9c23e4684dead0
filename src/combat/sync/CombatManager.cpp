/*
 * Files the server's numbered messages in CombatSyncData and keeps one polling task that parses
 * them once the battle logic is ready. Messages come in through Route, and the player's choice
 * goes out through SetSkill, which the store's NeedSetSkill flag guards.
 */
#include "combat/sync/CombatManager.h"

#include "combat/sync/CombatSyncData.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "service/Hub.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CombatManager)

CombatManager& CombatManager::TestInstance() {
    static Global<CombatManager> outsideHub;
    auto* manager = Lumox::Hub::Exists() ? Lumox::Hub::Instance().GetManager<CombatManager>() : nullptr;
    return manager ? *manager : *outsideHub;
}

void CombatManager::SetSkill(int32_t character_id, int32_t skill_id, int32_t combat_id, int32_t, int32_t actor,
                             int32_t skill_type, int32_t target) {
    CombatSyncData& store = CombatSyncData::Instance();
    if (!store.NeedSetSkill) return;
    // Cleared before the request goes out, so a second tap sends nothing until the server asks
    // again.
    store.NeedSetSkill = false;
    Debug::Log("setSkill character_id={0},skill_id={1},skill_type={2}", character_id, skill_id, skill_type);
    const Table choice{
        {"combatId", combat_id}, {"team", 0}, {"actor", actor}, {"action", skill_type}, {"target", target}};
    const auto onReply = [report = OnSuccess("SetSkill - /combat/setSkill")](Lumox::Response& response) {
        // While the player leaves, auto mode goes on choosing.
        if (response.error.ToText() != "combatOver") report(response);
    };
    Post(ServerOrSimulator(), "/combat/setSkill", choice, {this, onReply});
}

void CombatManager::LastEventPlayed(int32_t combat_id, int32_t logid, const Callback& callback) {
    Post(Server(), "/combat/lastEventPlayed", {{"combat_id", combat_id}, {"logid", logid}},
         UnlessFatal("lastEventPlayed - /combat/lastEventPlayed", callback));
}

void CombatManager::Disconnect(bool isLogout) {
    Super::Disconnect(isLogout);
    polling.Stop();
}

bool CombatManager::Route(const std::string& message, const Value& payload) {
    if (message != "set") return false;
    OnCombatEventArrayReceived(payload);
    return true;
}

void CombatManager::OnCombatEventArrayReceived(const Value& payload) {
    // The listener gets the raw payload at once, before it is checked or parsed.
    Tell("OnCombatEventListReceived", payload);
    const auto* message = payload.As<Table>();
    if (!message) return Debug::LogError("Combat message error");

    CombatSyncData& store = CombatSyncData::Instance();
    const int32_t eid = Dot::Integer("combat.eid", payload, 0);
    if (store.isResume && eid > 0 && Dot::Bool("combat.reset", payload, false)) {
        // The store looks for EId + 1, so a reset numbered 41 sets EId to 40 and is itself parsed
        // next. Clearing isResume then makes later resets count as ordinary messages.
        store.CombatResume(eid - 1);
        store.isResume = false;
    }
    if (store.PendingEvents.contains(eid)) Debug::LogError(" eid {0} repetition!!! ", eid);
    // A repeated number is logged, and the newer message replaces the waiting one.
    store.PendingEvents.insert_or_assign(eid, *message);
    // A running task will find the new message by itself; a second one would parse the same store
    // alongside it.
    if (!polling.IsRunning()) polling = StartTask(WaitForCombatReady());
}

Task CombatManager::WaitForCombatReady() {
    while (true) {
        while (!CombatLogic::Instance().Ready()) co_await NextFrame();
        // True means that nothing is left to wait for or that the wait was given up. Otherwise
        // readiness is checked again after the pause.
        if (CombatSyncData::Instance().ParseAll()) break;
        co_await Seconds(0.2f);
    }
    Debug::Log("WaitForCombatReadyCoroutine stop");
}

}  // namespace game
