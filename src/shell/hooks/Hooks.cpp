/*
 * Keeps one table of callbacks for each subject and hands out references to it. Each table is a
 * function-local static, constructed on the first call, so the code that sets callbacks and the
 * code that runs them share it whatever the initialisation order of source files.
 */
#include "engine/base/Global.h"
#include "shell/hooks/CampaignHooks.h"
#include "shell/hooks/LevelUpHooks.h"
#include "shell/hooks/MineHooks.h"
#include "shell/hooks/PlayerHooks.h"
#include "shell/hooks/SceneHooks.h"
#include "shell/hooks/StoryHooks.h"

namespace game {

CampaignHooks& GetCampaignHooks() {
    static Global<CampaignHooks> hooks;
    return *hooks;
}

LevelUpHooks& GetLevelUpHooks() {
    static Global<LevelUpHooks> hooks;
    return *hooks;
}

MineHooks& GetMineHooks() {
    static Global<MineHooks> hooks;
    return *hooks;
}

PlayerHooks& GetPlayerHooks() {
    static Global<PlayerHooks> hooks;
    return *hooks;
}

SceneHooks& GetSceneHooks() {
    static Global<SceneHooks> hooks;
    return *hooks;
}

StoryHooks& GetStoryHooks() {
    static Global<StoryHooks> hooks;
    return *hooks;
}

}  // namespace game
