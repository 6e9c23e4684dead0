/*
 * Hands each message to the one delegate that the screens have set. While none is set, the message
 * is only logged as an error and onClosed isn't called here.
 */
#include "gamedata/Messages.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"

namespace game {

MessageScreen& GetMessageScreen() {
    static Global<MessageScreen> screen;
    return *screen;
}

void ShowMessage(int32_t id, const Table& arguments, const OnMessageClosed& onClosed) {
    if (const auto& screen = GetMessageScreen()) screen(id, arguments, onClosed);
    else QZ::Debug::LogError("ShowMessage: no screen is loaded that could show message {0}", id);
}

}  // namespace game
