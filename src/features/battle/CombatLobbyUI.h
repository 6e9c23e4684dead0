#pragma once

#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class TextureWidget;
}  // namespace engine

namespace game {

class UI3DLobby;

/// "CombatLobbyUI": presents a character while a battle pauses. It is opened with {"Id": the character, "OnClose": the
/// callback that lets the battle go on}.
class CombatLobbyUI : public UIController {
    DESCRIBE(CombatLobbyUI, UIController)
public:
    Ref<TextureWidget> lobbyTexture;
    Ref<Label> displayNameLabel;
    Ref<Label> descriptionLabel;

    /// An empty name keeps the model that is there.
    void CreateModel(const std::string& modelName);

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    Ref<UI3DLobby> Lobby;
    std::string ModelName;
};

}  // namespace game
