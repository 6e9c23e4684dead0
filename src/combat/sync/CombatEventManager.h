#pragma once

#include "combat/sync/CombatTransport.h"

namespace game {

/// Connects the event-tree protocol to the server; its push messages go straight to the listener. Live battles, too,
/// report their readiness and ask to leave through it.
class CombatEventManager : public CombatTransport {
    DESCRIBE(CombatEventManager, CombatTransport)
public:
    /// The hub's manager. Without a hub, a separate instance whose requests only a simulator answers.
    static CombatEventManager& Instance();

    /// The choices of a turn; none if the player has made none.
    void SetSkill(int32_t combat_id, const Value& selects, bool isAuto);

    void OnCombatEventArrayReceived(const Value& payload) { Tell("OnCombatEventListReceived", payload); }
    void OnBattleOver(const Value& payload) { Tell("SetWinningTeam", payload); }
    void OnShowSkillUI(const Value& payload) { Tell("ShowSkillUI", payload); }
    void OnRefreshData(const Value& payload) { Tell("CombatRefreshDataReceived", payload); }

private:
    bool Route(const std::string& message, const Value& payload) override;
    void OnReadyRefused(int32_t combat_id, QZ::Lumox::Response& response) override;
};

}  // namespace game
