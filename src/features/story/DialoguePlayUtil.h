#pragma once

#include "gamedata/templates/DialogueData.h"
#include "ui/framework/stack/UIController.h"

#include <memory>

namespace engine {
class RenderTexture;
class Texture;
class TextureWidget;
}  // namespace engine

namespace game {

class DialogueFrame;

/// Tells the story: plays one dialogue at a time, step by step, and raises OnDialogueEvent at its start and end.
///
///     DialoguePlayUtil::Instance().Play(dialogueId, {this, &Trigger::OnDialogueOver});
class DialoguePlayUtil : public UIController {
    DESCRIBE(DialoguePlayUtil, UIController)
public:
    Ref<DialogueFrame> m_DialogueFrame;
    /// Behind the speakers; in the dialogues of the first story, the blurred battle.
    Ref<TextureWidget> m_BGTexture;

    /// Loaded at its first use. Throws before there is a UI.
    static DialoguePlayUtil& Instance();

    // These two don't load the screen.
    /// True while a dialogue plays.
    static bool State();
    /// Ends a playing dialogue now.
    static void FinishDialogue();

    /// The callback always runs: at once for an unknown dialogue, and also when another dialogue cuts this one short.
    void Play(int32_t dialogueId, const Delegate<void()>& onFinished = {});
    void Play(std::shared_ptr<const DialogueData> dialogue, const Delegate<void()>& onFinished = {});
    void PlayStep(const DialogueStepData& step);
    /// Makes the shown step the last.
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

    Delegate<void()> onFinish;
    /// Null between dialogues.
    std::shared_ptr<const DialogueData> m_DialogueData;
    /// Counts from 1.
    int32_t m_CurrentStepIndex = 0;
    bool m_state = false;
    /// The guide's input block was lifted for the dialogue.
    bool mSaveBlock = false;
    Ref<Texture> usualBackground;
    /// Borrowed while it is shown.
    Ref<RenderTexture> battle;
};

}  // namespace game
