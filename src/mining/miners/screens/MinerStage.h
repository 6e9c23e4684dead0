#pragma once

#include "characters/views/UI3DLobby.h"
#include "engine/ui/widgets/TextureWidget.h"

#include <vector>

namespace game {

struct JQMinerData;

/// Shows a miner's model in a screen, with the background for the miner's title.
class MinerStage : public Component {
    DESCRIBE(MinerStage, Component)
public:
    Ref<TextureWidget> LobbyTexture;
    /// The backgrounds for the titles, which begin with 1.
    std::vector<Ref<SceneObject>> backgrounds;

    /// Also works for miners of other players.
    void Show(const JQMinerData& miner);
    /// Plays a gesture when the model is loaded.
    void Cheer() { StartTask(CheerWhenLoaded()); }
    void PlayMove(std::string_view name);

    void OnDestroyed() override;

private:
    void ShowBackground(int32_t title);
    Task CheerWhenLoaded();

    Ref<UI3DLobby> Lobby;
    int32_t MinerId = 0;
};

}  // namespace game
