#pragma once

#include "engine/base/Value.h"
#include "ui/framework/screens/LoadingText.h"
#include "ui/framework/stack/StackableScreen.h"

#include <string>
#include <vector>

namespace engine {
class Label;
class TextureWidget;
}  // namespace engine

namespace game {

/// The screen before a fight between two players, shown by UIStack::ShowWaittingScreen until both clients have loaded
/// the battle. A timeout leads back to the login.
class WaittingLogic : public StackableScreen {
    DESCRIBE(WaittingLogic, StackableScreen)
public:
    /// The portraits' paths, in the order of the models.
    std::vector<std::string> TextureResources;
    std::vector<std::string> Models;
    Ref<Label> selfLabel;
    Ref<Label> enemyLabel;
    Ref<TextureWidget> selfTex;
    Ref<TextureWidget> enemyTex;
    Ref<Label> LoadLabel;
    Ref<Label> WaitLabel;

    /// Shows both players, from the server's data of the fight.
    void SetWaittingScreen(const Value& payload);
    /// This player's game has loaded. From now on the screen waits for the other player.
    void OnCombatViewLoaded();

    Task OnAddToStack() override { co_return; }
    Task OnRemoveFromStack() override;
    void OnFrame() override;

private:
    void SetPlayerInfo(const Value& data, TextureWidget& texture, Label& label) const;
    void SetWaiting(bool value);

    bool isWaitingForOther = false;
    float waitTimer = 0;
    LoadingText loadingText;
};

}  // namespace game
