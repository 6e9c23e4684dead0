#pragma once

#include "characters/views/UI3DLobby.h"
#include "engine/ui/TextureWidget.h"

namespace game {

/// A miner in a widget, who speaks the guide's monologues.
class UIWorkerLobby : public Component {
    DESCRIBE(UIWorkerLobby, Component)
public:
    Ref<TextureWidget> renderTo;

    /// All workers hear these: make a gesture, and turn to an angle.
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
