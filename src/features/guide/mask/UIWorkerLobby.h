#pragma once

#include "characters/views/UI3DLobby.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace game {

/// Shows a miner in a widget, as the speaker of the guide's monologues.
class UIWorkerLobby : public Component {
    DESCRIBE(UIWorkerLobby, Component)
public:
    Ref<TextureWidget> renderTo;

    /// Events for all workers: play a gesture, and turn to an angle.
    static Delegate<void()>& PlayAnimAction();
    static Delegate<void(float)>& CharacterYRotate();

    const std::string& CurModelName() const { return mCurModelName; }
    void SetCurModelName(const std::string& name);

    void OnCreated() override;

private:
    void ShowAni();
    void OnCharacterYRotate(float y);

    Ref<UI3DLobby> mLobby;
    std::string mCurModelName;
};

}  // namespace game
