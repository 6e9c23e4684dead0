#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "gamedata/templates/DialogueData.h"

namespace game {

class DialogueDataFrame;
class UI3DLobby;

/// Shows one step of a dialogue in the frame of its side, until the player taps or its time is over.
class DialogueFrame : public Component {
    DESCRIBE(DialogueFrame, Component)
public:
    Ref<DialogueDataFrame> m_Left;
    Ref<DialogueDataFrame> m_Right;
    Ref<DialogueDataFrame> m_Middle;
    Ref<SceneObject> m_Container;

    /// A step has ended.
    Delegate<void()> onFinish;
    /// The player wants no further steps; onFinish follows.
    Delegate<void()> onSkip;

    void Play(const DialogueStepData& step);
    void Finish();
    /// Takes the step and the speakers' models away, without telling anybody.
    void Clear();

    void OnClick() override;
    void OnJumpClick();
    void OnFrame() override;

private:
    void ShowStep(const DialogueStepData& step);
    void HideStep();
    /// False when the step's icon names no hero.
    bool CreateBuddyModel(DialogueDataFrame& frame, const DialogueStepData& step);

    /// The shown step waits for its end.
    bool m_State = false;
    /// Of a step that ends by itself.
    std::optional<float> secondsLeft;

    /// One lobby films all heroes of a dialogue.
    Ref<UI3DLobby> Lobby;
    std::string ModelName;
    int32_t Layout = 0;
};

}  // namespace game
