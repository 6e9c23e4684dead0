/*
 * Keeps one MainMenuState with account lifetime, so that callers share the same flags.
 */
#include "features/common/MainMenuState.h"

#include "engine/base/Global.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

MainMenuState& GetMainMenuState() {
    static Global<MainMenuState> state(Lifetime::Account);
    return *state;
}

}  // namespace game
