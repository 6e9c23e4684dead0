#include "gamedata/Messages.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"

namespace game {

Delegate<void(int32_t, const Table&)>& GetMessageScreen() {
    static Global<Delegate<void(int32_t, const Table&)>> screen;
    return *screen;
}

void ShowMessage(int32_t id, const Table& arguments) {
    const auto& screen = GetMessageScreen();
    if (screen) screen(id, arguments);
    else QZ::Debug::LogError("ShowMessage: nobody is there to show message {0}", id);
}

}  // namespace game
