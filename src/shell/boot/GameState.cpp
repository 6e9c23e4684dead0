/*
 * Gives the client's states their shared waiting steps: the loading screen, the network dialogs
 * and the loading of a state's object. Screens report through callbacks, which an Answer turns
 * into something that a coroutine can await. The blocking and loading helpers loop, so their
 * callers go on only after success.
 */
#include "shell/boot/GameState.h"

#include "content/assets/Scenes.h"
#include "content/bundles/AssetManager.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/device/NetworkKind.h"
#include "shell/boot/GameScreens.h"

namespace game {

using namespace QZ;

Task GameState::ShowLoadingScreen() {
    Answer<> isReady;
    GetGameScreens().showLoadingScreen(isReady.Callback());
    co_await isReady;
}

void GameState::LoadLevel(const std::string& levelName) {
    Assets::LoadLevel(levelName);
}

void GameState::LoadLevelAdditive(const std::string& levelName) {
    Assets::LoadLevelAdditive(levelName);
}

void GameState::PostLoadCleanUp() {
    VQ::AssetManager::UnloadUnusedAssets();
}

/// Tells whether the player has accepted.
static Answer<bool> Ask(const std::string& textId) {
    Answer<bool> answer;
    GetGameScreens().showDialog(Dialog::Confirm(Localizer::GetString(textId), answer.Callback()));
    return answer;
}

Task GameState::ShowNetworkRetryDialog(std::string textId) {
    co_await Seconds(1);
    // The client can do nothing without the network, so Cancel means another try as well.
    co_await Ask(textId);
}

Answer<bool> GameState::ShowNetworkConfirmDialog() {
    return Ask("ID_LUMOX_NETWORK_CARRIER_DATA");
}

Task GameState::BlockForNetworkWithDialog() {
    while (GetNetworkKind() == NetworkKind::None) co_await ShowNetworkRetryDialog();
}

Task GameState::BlockForLocalAreaNetworkWithDialog() {
    while (true) {
        // Both checks run again in each round, since the network may have changed while the dialog
        // was open. A player who refuses mobile data is asked again, unless the client has
        // meanwhile moved to a network other than Carrier: then the loop ends without another
        // question.
        co_await BlockForNetworkWithDialog();
        if (GetNetworkKind() != NetworkKind::Carrier || co_await ShowNetworkConfirmDialog()) co_return;
    }
}

Task GameState::LoadObject(std::string name) {
    while (true) {
        VQ::AssetLoader<SceneObject> loader(name, this);
        co_await loader;
        if (loader.Success()) {
            object = loader.Instance();
            // GameStateManager::EndState unloads the asset by the object's name, so this must be
            // the name used for loading.
            object->SetName(name);
            object->KeepAcrossLevels();
            co_return;
        }
        Debug::LogError("{0} can't be loaded: the player is asked to try again", name);
        co_await ShowNetworkRetryDialog();
    }
}

}  // namespace game
