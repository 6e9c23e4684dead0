/*
 * Answers the questions that the player lookups share: which model class a user has, where a scene
 * keeps a user's data, who the local player is and whether the device is slow.
 */
#include "characters/looks/lookups/PlayerLooks.h"

#include "characters/looks/AvatarComponent.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/performance/PerformanceManager.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

namespace game::PlayerLooks {

std::string GetModelName(const std::string& userid) {
    // "Lieyan-Variant" becomes "Lieyan", so both use the same assets. An id that can't be parsed
    // is looked up as user 0.
    return Replace(BuddyAttributesManager::GetModelClass(ParseInt64(userid).value_or(0)), "-Variant", "");
}

std::string GetScenePath(const std::string& sceneType, int64_t userid, std::string_view field) {
    return sceneType + ".pl." + ToText(userid) + "." + std::string(field);
}

int64_t GetLocalUserId() {
    using namespace QZ::Lumox;
    // The hub is checked first, so that the login manager isn't asked before it exists.
    return Hub::Exists() ? LoginManager::Instance().LocalUserId().Value() : 0;
}

bool IsSlowDevice() {
    const EnvironmentInfo* environment = PerformanceManager::Instance().CurrentEnvironmentInfo();
    // A device without known environment data counts as not slow.
    return environment && environment->slowDevice;
}

void RequestHideColor(SceneObject& character, int64_t userid) {
    auto* avatar = character.Get<AvatarComponent>();
    if (avatar && userid == GetLocalUserId() && !IsSlowDevice()) avatar->KeepHideColor();
}

}  // namespace game::PlayerLooks
