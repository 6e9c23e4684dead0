#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "gamedata/templates/world/DialogueData.h"

namespace game {

class DialogueDataFrame;
class UI3DLobby;

/// Shows one step of a dialogue, in the frame for its side, until the player taps or the step's time is over.
class DialogueFrame : public Component {
    DESCRIBE(DialogueFrame, Component)
public:
    Ref<DialogueDataFrame> m_Left;
    Ref<DialogueDataFrame> m_Right;
    Ref<DialogueDataFrame> m_Middle;
    Ref<SceneObject> m_Container;

    /// Called when a step has ended.
    Delegate<void()> onFinish;
    /// Called when the player skips the remaining steps, before onFinish.
    Delegate<void()> onSkip;

    void Play(const DialogueStepData& step);
    void Finish();
    /// Removes the step and the speakers' models, without calling onFinish.
    void Clear();

    void OnClick() override;
    void OnJumpClick();
    void OnFrame() override;

private:
    void ShowStep(const DialogueStepData& step);
    void HideStep();
    /// False if the step's icon isn't the id of a hero.
    bool CreateBuddyModel(DialogueDataFrame& frame, const DialogueStepData& step);

    /// True until the current step ends.
    bool m_State = false;
    /// The remaining time of a step that ends automatically.
    std::optional<float> secondsLeft;

    /// Shared by all heroes of a dialogue.
    Ref<UI3DLobby> Lobby;
    std::string ModelName;
    int32_t Layout = 0;
};

}  // namespace game
