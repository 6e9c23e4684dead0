/*
 * Creates the hub from the fields of the engine object and the build configuration, loads the
 * audio level, runs the steps registered for this state and then hands over to the login. The hub
 * comes first, and the data cache manager is asked for after that. The login comes last, because
 * entering it ends this state.
 */
#include "shell/boot/GameStateStart.h"

#include "content/assets/Scenes.h"
#include "content/data/DataCacheManager.h"
#include "core/BuildConfig.h"
#include "core/runtime/Debug.h"
#include "gamedata/templates/tables/ClientDataUtil.h"
#include "platform/device/PerformanceManager.h"
#include "platform/store/GachaManager.h"
#include "platform/store/WalletManager.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "shell/boot/GameEngine.h"
#include "shell/boot/GameStateLogin.h"
#include "shell/boot/GameStateManager.h"
#include "shell/boot/StateStep.h"
#include "shell/events/WalletListenerCorvane.h"
#include "shell/performance/PerformanceManager.h"
#include "shell/settings/UserData.h"

namespace game {

using namespace QZ;

Task GameStateStart::Start() {
    InitializeLumox();
    ClientDataUtil::RegisterEntities(Lumox::DataCacheManager::Instance());
    co_await Assets::LoadLevelAdditive("AudioLoad");
    co_await StateStep::RunAll(kState);
    // The old state ends inside its own method here, so nothing that uses its members may follow.
    GameStateManager::Instance()->SetGameState<GameStateLogin>();
}

void GameStateStart::InitializeLumox() {
    const GameEngine& boot = GameEngine::Instance();
    Debug::Log("Api Server Address = {0}", boot.ApiServerAddress);
    // The sections below must be filled in before the hub is created, since the configuration is
    // moved into it.
    Lumox::Config config{.ApiEndpoint = boot.ApiServerAddress,
                         .ApiKey = RequireBuildConfig("apiKey"),
                         .Locale = UserData::Instance().Locale,
                         .LoginConfig = {.Listener = boot.LoginListener},
                         .GameCenterConfig = {.Enabled = false},
                         .GameComponents = boot.GameComponents};
    config.GetConfig<Lumox::GachaConfig>().Groups = {"Basic_Machine", "Premium_Machine"};
    // The handler looks up the performance manager when data arrive, not while the hub is being
    // configured.
    config.GetConfig<Lumox::PerformanceConfig>() = {
        .DataLoadedHandler = [](const Value& data) { PerformanceManager::Instance().DataLoaded(data); },
        .GetPlatformHandler = PerformanceManager::GetPlatform};
    config.GetConfig<Lumox::WalletConfig>().Listener = boot.WalletListener;
    // The server keeps no statistics about the requests.
    Lumox::Hub::Create(std::move(config)).ApiEndPoint().AddData("nostats", "1");
}

}  // namespace game
