#pragma once

#include "features/guide/MaskPause.h"
#include "gamedata/templates/world/DialogueData.h"
#include "ui/framework/stack/UIController.h"

#include <memory>

namespace engine {
class RenderTexture;
class Texture;
class TextureWidget;
}  // namespace engine

namespace game {

class DialogueFrame;

/// Plays the story's dialogues, one at a time, step by step. Raises OnDialogueEvent at the start and end of each.
///
///     DialoguePlayUtil::Instance().Play(dialogueId, {this, &Trigger::OnDialogueOver});
class DialoguePlayUtil : public UIController {
    DESCRIBE(DialoguePlayUtil, UIController)
public:
    Ref<DialogueFrame> m_DialogueFrame;
    /// The background. In the dialogues of the first story, it shows the blurred battle.
    Ref<TextureWidget> m_BGTexture;
    /// Called at the end of the current dialogue. Set by Play.
    Delegate<void()> onFinish;

    /// Loads the screen at the first call. Throws if there is no UI yet.
    static DialoguePlayUtil& Instance();

    // These two don't load the screen.
    /// True while a dialogue plays.
    static bool State();
    /// Ends the current dialogue, if any.
    static void FinishDialogue();

    /// The callback is always called: at once for an unknown dialogue, and also if another dialogue interrupts it.
    void Play(int32_t dialogueId, const Delegate<void()>& onFinished = {});
    void Play(std::shared_ptr<const DialogueData> dialogue, const Delegate<void()>& onFinished = {});
    void PlayStep(const DialogueStepData& step);
    /// Ends the dialogue after the current step.
    void Jump() { m_state = false; }

    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void ExcuteGuideStep() override;
    void OnCreated() override;

private:
    void PlayNextStep();
    void ShowBattle(RenderTexture& picture);
    void End();

    /// Null if no dialogue is playing.
    std::shared_ptr<const DialogueData> m_DialogueData;
    /// Counted from 1; 0 before the first step.
    int32_t m_CurrentStepIndex = 0;
    bool m_state = false;
    MaskPause mSaveBlock;
    Ref<Texture> usualBackground;
    /// The picture of the blurred battle, which must be given back.
    Ref<RenderTexture> battle;
};

}  // namespace game
