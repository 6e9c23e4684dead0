#include "combat/hud/LeaveBattle.h"

#include "combat/CombatLogic.h"
#include "combat/sync/CombatEventManager.h"
#include "content/texts/Localizer.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/common/dialogs/MessageDialog.h"

namespace game {

using namespace QZ;

void AskToLeaveBattle(const Delegate<void()>& onLeave) {
    const auto onAnswer = [onLeave](int button) {
        const CombatLogic& combat = CombatLogic::Instance();
        if (button != 0 || !combat.Ready()) return;
        CombatEventManager::Instance().RequestExitCombat(combat.CombatId, [onLeave](Lumox::Response& response) {
            if (!response.sucessful) return;
            onLeave();
            DataLookupsCache::Instance().CacheData(response.hashtable());
        });
    };
    MessageDialog::Show({.title = Localizer::GetString("ID_COMBAT_EXIT_COMBAT_TITLE"),
                         .content = Localizer::GetString("ID_COMBAT_EXIT_COMBAT_CONFIRM"),
                         .ok = Localizer::GetString("ID_DIALOG_BUTTON_OK"),
                         .cancel = Localizer::GetString("ID_DIALOG_BUTTON_CANCEL"),
                         .hideCloseButton = true,
                         .onClose = onAnswer,
                         .alignment = Alignment::Center});
}

}  // namespace game
