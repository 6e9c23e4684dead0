#pragma once

#include "combat/sync/CombatTransport.h"

namespace game {

/// Connects the live protocol to the server: stores the server's numbered messages in CombatSyncData, and sends the
/// player's choices.
class CombatManager : public CombatTransport {
    MANAGER(CombatManager, CombatTransport)
public:
    /// The hub's manager or, without a hub, a separate instance.
    static CombatManager& TestInstance();

    /// Sends nothing unless the server waits for a choice. The server knows the skill by actor and skill_type: 0 is the
    /// common skill, 1 the special one.
    void SetSkill(int32_t character_id, int32_t skill_id, int32_t combat_id, int32_t team, int32_t actor,
                  int32_t skill_type, int32_t target);
    using CombatTransport::LastEventPlayed;
    /// Calls back unless the failure is fatal.
    void LastEventPlayed(int32_t combat_id, int32_t logid, const Callback& callback);

    void Disconnect(bool isLogout) override;

private:
    bool Route(const std::string& message, const Value& payload) override;
    void OnCombatEventArrayReceived(const Value& payload);
    Task WaitForCombatReady();

    TaskHandle polling;
};

}  // namespace game
