#include "features/vip/VIPLevelDataLookup.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "service/login/LoginManager.h"
#include "shell/boot/GamePart.h"
#include "shell/events/EventManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(VIPLevelDataLookup)

/// Beside the stack of all screens, since each screen comes and goes, but the level can change at any time.
static const GamePart part(
    eGamePart::Screens,
    {.enter = [] { UIStack::Instance()->GetSceneObject().Add<VIPLevelDataLookup>().dataIDList = {"vip"}; },
     .exit =
         [] {
             if (auto* screens = UIStack::Instance()) Destroy(screens->GetSceneObject().Get<VIPLevelDataLookup>());
         }});

void VIPLevelDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    if (!value) return;
    const auto level = ParseInt32(value.ToText());
    if (!level) return QZ::Debug::LogWarning("VIPLevelDataLookup: invalid level = {0} dataID = {1}", value, dataID);
    if (const auto& user = QZ::Lumox::LoginManager::Instance().LocalUser()) user->Vip = *level;
    EventManager::Raise(VIPLevelChangedEvent{.VipLevel = *level});
}

}  // namespace game
