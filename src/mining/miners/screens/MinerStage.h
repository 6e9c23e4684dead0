#pragma once

#include "characters/views/UI3DLobby.h"
#include "engine/ui/TextureWidget.h"

#include <vector>

namespace game {

struct JQMinerData;

/// Shows a miner's model in a screen, in front of the background of its title.
class MinerStage : public Component {
    DESCRIBE(MinerStage, Component)
public:
    Ref<TextureWidget> LobbyTexture;
    /// One for each title, from 1.
    std::vector<Ref<SceneObject>> backgrounds;

    /// The miner may be anybody's.
    void Show(const JQMinerData& miner);
    /// Lets the model make a gesture, once it is there.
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
