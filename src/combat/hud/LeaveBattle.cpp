/*
 * Chains a confirmation dialog, an exit request and the handling of its reply. Each step starts
 * only if the one before it succeeded.
 */
#include "combat/hud/LeaveBattle.h"

#include "combat/CombatLogic.h"
#include "combat/sync/CombatEventManager.h"
#include "content/texts/Localizer.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/common/dialogs/MessageDialog.h"

namespace game {

using namespace QZ;

void AskToLeaveBattle(const Delegate<void()>& onLeave) {
    // Copies the callback, because the dialog and the reply come after this function has returned.
    const auto leave = [onLeave] {
        const CombatLogic& combat = CombatLogic::Instance();
        // Checked after the confirmation, as the battle's state may change while the dialog is
        // open.
        if (!combat.Ready()) return;
        CombatEventManager::Instance().RequestExitCombat(combat.CombatId, [onLeave](Lumox::Response& response) {
            // A refused request ends here, without a callback or any change to the cached data.
            if (!response.sucessful) return;
            onLeave();
            DataLookupsCache::Instance().CacheData(response.hashtable());
        });
    };
    MessageDialog::Ask({.title = Localizer::GetString("ID_COMBAT_EXIT_COMBAT_TITLE"),
                        .content = Localizer::GetString("ID_COMBAT_EXIT_COMBAT_CONFIRM")},
                       leave);
}

}  // namespace game
