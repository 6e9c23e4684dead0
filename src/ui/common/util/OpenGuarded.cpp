/*
 * Blocks input for a moment and then opens a view through the global menu manager, so the block is
 * already in force while the view opens.
 */
#include "ui/common/util/OpenGuarded.h"

#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

void IgnoreSecondTap(float seconds) {
    InputBlockerManager::Instance().Block(InputBlockReason::CORVANE_BLOCK_UI_INTERACTION, seconds);
}

void OpenGuarded(const std::string& viewname, const Value& param) {
    IgnoreSecondTap();
    GlobalMenuManager::Instance()->Open(viewname, param);
}

}  // namespace game
