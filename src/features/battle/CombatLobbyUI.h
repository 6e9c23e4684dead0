#pragma once

#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class TextureWidget;
}  // namespace engine

namespace game {

class UI3DLobby;

/// "CombatLobbyUI": introduces a character while a battle is paused. The parameter is a table with "Id", the
/// character's id, and "OnClose", the callback that continues the battle.
class CombatLobbyUI : public UIController {
    DESCRIBE(CombatLobbyUI, UIController)
public:
    Ref<TextureWidget> lobbyTexture;
    Ref<Label> displayNameLabel;
    Ref<Label> descriptionLabel;

    /// If the name is empty, the current model is kept.
    void CreateModel(const std::string& modelName);

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    Ref<UI3DLobby> Lobby;
    std::string ModelName;
};

}  // namespace game
