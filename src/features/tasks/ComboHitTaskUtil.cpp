/*
 * Sets a negative combo count back to 0, here and on the server. InitComboHit reads the count and
 * checks it, and later level and team events check the stored number again.
 */
#include "features/tasks/ComboHitTaskUtil.h"

#include "core/json/Dot.h"
#include "engine/base/Global.h"
#include "features/tasks/TaskSystem.h"
#include "gamedata/PlayerData.h"
#include "platform/rewards/LevelRewardsManager.h"
#include "scenes/SceneManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"

namespace game {

using namespace QZ;

ComboHitTaskUtil& ComboHitTaskUtil::Instance() {
    static Global<ComboHitTaskUtil> util(Lifetime::Account);
    return *util;
}

void ComboHitTaskUtil::InitComboHit() {
    ComboHitNum = Dot::Integer("user_stats.combo_count", GetPlayerData(), 0);
    // Repeated calls read the count again but add the listeners only once.
    if (!std::exchange(isListening, true)) {
        const auto check = [this](const auto&) { UpdateComboHitNum(); };
        Lumox::LevelRewardsManager::Instance().OnLevelChange.Add(this, check);
        EventManager::AddListener<OnUpdatePartnerTeamSetting>({this, check});
    }
    UpdateComboHitNum();
}

void ComboHitTaskUtil::UpdateComboHitNum() {
    if (ComboHitNum >= 0) return;
    // Cleared before the request, so events that arrive before the reply don't send another one.
    ComboHitNum = 0;
    Lumox::SceneManager::Instance().RequestSetUserComboCount(
        0, [](Lumox::Response& response) { TaskSystem::MergeReply(response, "Error in setComboCount: ", false); });
}

}  // namespace game
