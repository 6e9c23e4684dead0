/*
 * Prepares a dungeon run in the lobby scene: it creates a local game, waits until that has
 * started, and asks the server for the level and its contents. The reply arrives in OnLevelInfo,
 * which stores the contents and hands over to GameStateDungeon through LaunchDungeon. Failures on
 * the way end in FailBackToOverworld, which GameStateDungeon uses too.
 */
#include "dungeon/levels/GameStateStartLocalDungeon.h"

#include "content/assets/Scenes.h"
#include "content/texts/Localizer.h"
#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/levels/GameStateDungeon.h"
#include "dungeon/overworld/GameStateOverworld.h"
#include "dungeon/overworld/MultiplayerSession.h"
#include "dungeon/records/DungeonModel.h"
#include "dungeon/services/LevelManager.h"
#include "realtime/session/GameManager.h"
#include "service/Hub.h"
#include "shell/boot/GameStateManager.h"
#include "shell/hierarchy/HierarchyHelper.h"

namespace game {

using namespace QZ;
using Lumox::GameManager;

Task GameStateStartLocalDungeon::Start() {
    co_await ShowLoadingScreen();
    LoadLevel("Lobby");
    while (Assets::IsLoadingScene()) co_await NextFrame();
    HierarchyHelper::ReloadAllHierarchyHelpers();

    auto* games = Lumox::Hub::Instance().GetManager<GameManager>();
    if (!Dungeon || !games) co_return co_await FailBackToOverworld();
    Table attributes;
    MultiplayerSession::GatherPlayerAttributes(attributes);
    // A null result needs no branch of its own: without a game the loop below ends at once, and
    // the check after it fails back.
    if (Lumox::Game* offline = games->CreateLocalGame({.PlayerAttributes = attributes})) offline->Start();
    while (games->Game() && !games->Game()->Started()) co_await NextFrame();
    if (!games->Game()) co_return co_await FailBackToOverworld();

    // The level 0 lets GameStateDungeon derive the level from the character. No socket data is set
    // on this path.
    if (Dungeon->IsQuestDungeon()) co_return LaunchDungeon(Dungeon->specificLevel, 0);
    Lumox::LevelManager::Instance().GetSocketInfo(*Dungeon, games->Game()->Players(),
                                                  {this, &GameStateStartLocalDungeon::OnLevelInfo});
}

void GameStateStartLocalDungeon::OnLevelInfo(const std::string& levelToLoad, int32_t dungeonLevel,
                                             const std::shared_ptr<Lumox::SocketDataSet>& content) {
    if (!content) {
        // This is a plain callback and can't await, so the way back runs as a task of its own.
        engine::StartTask(FailBackToOverworld(), this);
        return;
    }
    // Must be set before the transition, because GameStateDungeon fills its zones from here.
    Lumox::LumoxSocketData() = content;
    MultiplayerSession::UpdateSocketData(levelToLoad, dungeonLevel, *content);
    LaunchDungeon(levelToLoad, dungeonLevel);
}

void GameStateStartLocalDungeon::LaunchDungeon(const std::string& levelToLoad, int32_t dungeonLevel) {
    GameStateManager::Instance()->LevelToLoad = levelToLoad;
    GameStateManager::Instance()->SetGameState<GameStateDungeon>([&](GameStateDungeon& next) {
        next.Dungeon = Dungeon;
        next.SpawnAtGameObject = SpawnAtGameObject;
        next.DungeonLevel = dungeonLevel;
    });
}

static void EnterOverworld() {
    // Closes the game that Start may have created, so that the overworld doesn't begin inside it.
    if (auto* games = Lumox::Hub::Instance().GetManager<GameManager>()) games->Disconnect(true);
    GameStateManager::Instance()->SetGameState<GameStateOverworld>();
}

Task GameStateStartLocalDungeon::FailBackToOverworld() {
    // The loading screen is shown for at least a second.
    co_await Seconds(1);
    ShowNotice(Localizer::GetString("ID_DUNGEON_START_FAILED"), &EnterOverworld);
}

}  // namespace game
