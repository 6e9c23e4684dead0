#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"
#include "features/pvp/ArenaData.h"

#include <optional>

namespace engine {
class Button;
class Label;
class Sprite;
class TextureWidget;
}  // namespace engine

namespace game {

class UI3DLobby;

/// One of the arena's opponents. Updates when its entry in the server's list changes.
class ArenaChallengerController : public Component {
    DESCRIBE(ArenaChallengerController, Component)
public:
    Ref<Label> nameLabel;
    Ref<Label> rankLabel;
    Ref<Sprite> rankTopFlag;
    Ref<Button> startButton;
    Ref<TextureWidget> modelTexture;

    /// Empty until the server has sent the opponent.
    std::optional<ArenaChallenger> Challenger;
    Delegate<void(const ArenaChallenger&)> onChallenge;
    Delegate<void(const ArenaChallenger&)> onCheck;

    void Register(const std::string& dataId);
    void Clean();
    void Fill(const ArenaChallenger& challenger);
    void ActiveModel(bool isShown);

    void OnChallengeClick();
    void OnCheckClick();

private:
    void OnChallengerListener(const std::string& path, INodeData& data);
    void ShowModel(const std::string& modelName);

    std::string DataId;
    Ref<UI3DLobby> lobby;
};

}  // namespace game
