/*
 * Hands pushed battle messages to the listener by name, unparsed, and posts the choices of a turn
 * to the server or a simulator. Route picks the handler, and each handler passes its payload on
 * through Tell.
 */
#include "combat/sync/CombatEventManager.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "service/Hub.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CombatEventManager)

CombatEventManager& CombatEventManager::Instance() {
    static Global<CombatEventManager> outsideHub;
    auto* manager = Lumox::Hub::Exists() ? Lumox::Hub::Instance().GetManager<CombatEventManager>() : nullptr;
    return manager ? *manager : *outsideHub;
}

void CombatEventManager::SetSkill(int32_t combat_id, const Value& selects, bool isAuto) {
    Post(ServerOrSimulator(), "/combat/setSkill", {{"combatId", combat_id}, {"skills", selects}, {"auto", isAuto}},
         OnSuccess("SetSkill - /combat/setSkill"));
}

// False means that the message is unknown here. "rewarddata" counts as handled although nothing is
// done with it.
bool CombatEventManager::Route(const std::string& message, const Value& payload) {
    if (message == "attack_actions") OnCombatEventArrayReceived(payload);
    else if (message == "battleover") OnBattleOver(payload);
    else if (message == "showskillmenu") OnShowSkillUI(payload);
    else if (message == "refreshdata") OnRefreshData(payload);
    else return message == "rewarddata";
    return true;
}

// A "combatOver" refusal leaves the battle instead of reaching the base class; a response without
// an error does nothing.
void CombatEventManager::OnReadyRefused(int32_t combat_id, Lumox::Response& response) {
    if (response.error.ToText() == "combatOver") LeaveEndedCombat(combat_id);
    else if (response.error) Super::OnReadyRefused(combat_id, response);
}

}  // namespace game
