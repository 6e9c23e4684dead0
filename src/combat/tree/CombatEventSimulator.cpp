/*
 * Drives a battle from a recording in place of a live server. SetupCombat loads the message list
 * and hands message 0 to CombatLogic; after that, a supported request uses up the message at
 * nextMessage, and SendNext schedules its payload as a push. The name of the push depends on the
 * request, on isFTE and on whether the waves change. When a played event is reported and no
 * message remains, the winner is pushed and ExitSimulator leaves the battle. SetupCombat has to
 * run before the first request, since an empty history counts as a finished battle.
 */
#include "combat/tree/CombatEventSimulator.h"

#include "combat/CombatLogic.h"
#include "combat/sync/CombatEventManager.h"
#include "combat/tree/ResultScreenLinks.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CombatEventSimulator)

ResultScreenLinks& GetResultScreenLinks() {
    static Global<ResultScreenLinks> links;
    return *links;
}

void CombatEventSimulator::RegisterEndpointListener() {
    CombatEventManager& manager = CombatEventManager::Instance();
    SetSubsystem(&manager);
    manager.RegisterSimulatorEndpointListener(*this);
}

void CombatEventSimulator::UnRegisterEndpointListener() {
    // The end of the session takes the endpoint away before the scene goes.
    if (CombatEventManager::Instance().IsSim()) CombatEventManager::Instance().UnRegisterSimulatorEndpoint();
    SetSubsystem(nullptr);
}

bool CombatEventSimulator::CanCallAsync() {
    return CombatEventManager::Instance().State == Lumox::SubSystemState::Connected;
}

void CombatEventSimulator::SetupCombat(const Value& combat) {
    winnerTeam = Dot::Integer("winnerTeam", combat, -1);
    history = Dot::Array("messageHistory", combat);
    nextMessage = 1;
    CombatLogic::Instance().SetCombatDataFromCampaign(GetPayload(0));
}

// Past the end this gives an empty Value, so IsBatchChanged can look ahead without checking the
// index first.
Value CombatEventSimulator::GetPayload(size_t index) const {
    return index < history.Size() ? Dot::Find("payload", history[index]) : Value();
}

void CombatEventSimulator::HandleRequest(Lumox::Response& response) {
    const std::string path = response.request->uri().Path();
    response.sucessful = true;
    if (path == "/combat/registerCombatant") {
        isFTE = Dot::Bool("fte", response.request->data(), false);
        SendBatchRefreshData();
    } else if (path == "/combat/clientCombatReady" || path == "/combat/setSkill") {
        SendNext("sim.attack_actions");
    } else if (path == "/combat/lastEventPlayed") {
        // The end is tested first, because SendNext has nothing to push by then. With three
        // recorded messages, 1 and 2 are pushed; nextMessage is then 3, and the next report ends
        // the battle.
        if (IsBattleOver()) {
            SendBattleOverData();
            StartTask(ExitSimulator());
        } else if (IsBatchChanged()) {
            SendBatchRefreshData();
        } else {
            SendNext(isFTE ? "sim.showskillmenu" : "sim.attack_actions");
        }
    } else {
        response.sucessful = false;
        response.error = "not supported";
    }
}

void CombatEventSimulator::HandleRPC(Lumox::SimulatedRPCData& data) {
    data.error = "RPC NOT SUPPORTED FOR CombatEventSimulator";
}

bool CombatEventSimulator::IsBatchChanged() const {
    const Value next = GetPayload(nextMessage);
    const int32_t challenger = Dot::Integer("combat.challengerBatch", next, -1);
    const int32_t defender = Dot::Integer("combat.defenderBatch", next, -1);
    // A message that names neither wave leaves the waves as they are and goes out as an ordinary
    // push.
    if (challenger < 0 && defender < 0) return false;
    return challenger != lastChallengerBatch || defender != lastDefenderBatch;
}

void CombatEventSimulator::SendBatchRefreshData() {
    // This has to be read before SendNext, which moves nextMessage on. A wave that the payload
    // doesn't name keeps its last number.
    const Value payload = GetPayload(nextMessage);
    lastChallengerBatch = Dot::Integer("combat.challengerBatch", payload, lastChallengerBatch);
    lastDefenderBatch = Dot::Integer("combat.defenderBatch", payload, lastDefenderBatch);
    SendNext("sim.refreshData");
}

void CombatEventSimulator::SendNext(const char* push) {
    if (IsBattleOver()) return Debug::LogError("The recorded battle has no message left for {0}", push);
    // The index moves on only when a message is sent; after the last one it stays at the history's
    // size.
    SetNextAsyncCall(0, push, GetPayload(nextMessage++));
}

void CombatEventSimulator::SendBattleOverData() {
    SetNextAsyncCall(0, "sim.battleover", Table{{"combat", Table{{"battleover", winnerTeam}}}});
}

Task CombatEventSimulator::ExitSimulator() {
    CombatLogic::Instance().ExitCombat();
    co_await Seconds(0.1f);
    GetResultScreenLinks().leave();
}

}  // namespace game
