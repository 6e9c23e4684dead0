#include "characters/looks/lookups/PlayerLooks.h"

#include "characters/looks/AvatarComponent.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "service/login/LoginManager.h"

namespace game::PlayerLooks {

std::string GetModelName(const std::string& userid) {
    return Replace(BuddyAttributesManager::GetModelClass(userid), "-Variant", "");
}

std::string GetScenePath(const std::string& sceneType, int64_t userid, std::string_view field) {
    return sceneType + ".pl." + ToText(userid) + "." + std::string(field);
}

bool IsSlowDevice() {
    return SLOW;
}

void RequestHideColor(SceneObject& character, int64_t userid) {
    auto* avatar = character.Get<AvatarComponent>();
    if (avatar && userid == GetLocalUserId() && !IsSlowDevice()) avatar->KeepHideColor();
}

}  // namespace game::PlayerLooks
