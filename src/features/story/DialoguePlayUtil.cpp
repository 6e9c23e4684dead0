/*
 * Plays a dialogue step by step on one shared overlay and calls the caller's callback when it
 * ends. Play stores the dialogue, opens the screen and shows the first step; each onFinish of the
 * frame then leads to PlayNextStep, until the steps run out and End cleans up. A non-null
 * m_DialogueData marks a dialogue in progress, and End relies on it to run just once for each.
 * During the first story, a captured picture of the battle replaces the usual background.
 */
#include "features/story/DialoguePlayUtil.h"

#include "characters/cameras/CombatCameraBlur.h"
#include "combat/story/StoryDrivers.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/guide/GuideManager.h"
#include "features/guide/LoadOverlay.h"
#include "features/story/screens/DialogueFrame.h"
#include "gamedata/templates/world/DialogueTemplateManager.h"
#include "service/Hooks.h"
#include "shell/events/EventManager.h"
#include "shell/events/StoryEvents.h"
#include "shell/hooks/StoryHooks.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(DialoguePlayUtil, m_DialogueFrame, m_BGTexture)

static Global<Ref<DialoguePlayUtil>> instance;

// Lets other code start a dialogue through the story hooks, without knowing this class.
static const Lumox::HubStart fillHooks("DialoguePlayUtil", [](const Lumox::Config&) {
    GetStoryHooks().playDialogue = [](int32_t id, const Delegate<void()>& onFinish) {
        DialoguePlayUtil::Instance().Play(id, onFinish);
    };
});

DialoguePlayUtil& DialoguePlayUtil::Instance() {
    // Loads the overlay on first use. State and FinishDialogue read the instance directly, so they
    // don't load it.
    if (!*instance) *instance = LoadOverlay("StoryDialogue").Get<DialoguePlayUtil>();
    return **instance;
}

bool DialoguePlayUtil::State() {
    return *instance && (*instance)->m_state;
}

void DialoguePlayUtil::FinishDialogue() {
    if (*instance) (*instance)->End();
}

void DialoguePlayUtil::OnCreated() {
    usualBackground = m_BGTexture->GetTexture();
    m_DialogueFrame->onFinish.Add(this, &DialoguePlayUtil::PlayNextStep);
    m_DialogueFrame->onSkip.Add(this, &DialoguePlayUtil::Jump);
}

void DialoguePlayUtil::Play(int32_t dialogueId, const Delegate<void()>& onFinished) {
    Play(DialogueTemplateManager::Instance().GetDialogueData(dialogueId), onFinished);
}

void DialoguePlayUtil::Play(std::shared_ptr<const DialogueData> dialogue, const Delegate<void()>& onFinished) {
    // An unknown dialogue counts as finished at once, so the caller can go on.
    if (!dialogue) return onFinished();
    // A loop, since the callback of the interrupted dialogue may start another one.
    while (m_DialogueData) End();

    onFinish = onFinished;
    m_DialogueData = std::move(dialogue);
    m_CurrentStepIndex = 0;
    m_state = true;
    Guarded("the start of a dialogue", [] { EventManager::Raise(OnDialogueEvent{.state = true}); });
    Open();
    PlayNextStep();
}

void DialoguePlayUtil::PlayNextStep() {
    // This copy keeps the steps alive if the dialogue ends while one of them is being played.
    const auto dialogue = m_DialogueData;
    const auto slot = size_t(m_CurrentStepIndex);
    // m_state is tested first, since dialogue is null when nothing is playing.
    if (!m_state || slot >= dialogue->Steps.size()) return End();
    if (!dialogue->Steps[slot]) {
        Debug::LogError("Dialogue step null in index {0} for {1}", slot + 1, dialogue->DialogueId);
        return End();
    }
    PlayStep(*dialogue->Steps[slot]);
}

void DialoguePlayUtil::PlayStep(const DialogueStepData& step) {
    // StepId counts from 1 and slots from 0, so the current step's id is the next step's slot:
    // after step 1, slot 1 holds step 2.
    m_CurrentStepIndex = step.StepId;
    m_DialogueFrame->Play(step);
}

void DialoguePlayUtil::End() {
    // Close below can lead back here through OnRemoveFromStack. The second call finds no dialogue
    // and returns.
    if (!std::exchange(m_DialogueData, nullptr)) return;
    // Taken out first and called last, because it may start a new dialogue that sets onFinish
    // again.
    const Delegate<void()> callback = std::exchange(onFinish, {});
    m_state = false;
    m_DialogueFrame->Clear();
    if (IsOpen()) Close();
    mSaveBlock.End();
    Guarded("the end of a dialogue", [] { EventManager::Raise(OnDialogueEvent{.state = false}); });
    callback();
}

Task DialoguePlayUtil::OnAddToStack() {
    co_await Super::OnAddToStack();
    const bool isFirstStory = StartFirstStory::FirstStoryEnterIsShowing() || StartFirstStory::FirstStoryExitIsShowing();
    if (isFirstStory) CombatCameraBlur::Capture({this, &DialoguePlayUtil::ShowBattle});
}

void DialoguePlayUtil::ShowBattle(RenderTexture& picture) {
    // The picture may arrive after the screen has closed, or when one is already held. It is then
    // given back at once.
    if (!IsOpen() || battle) return picture.GiveBack();
    battle = &picture;
    m_BGTexture->SetTexture(&picture);
}

Task DialoguePlayUtil::OnRemoveFromStack() {
    // The background is restored before the picture is given back, so that the widget no longer
    // uses it.
    m_BGTexture->SetTexture(usualBackground.Get());
    if (battle) std::exchange(battle, nullptr)->GiveBack();
    co_await Super::OnRemoveFromStack();
    // If all screens were closed, end the dialogue, so that its callback is still called.
    if (!IsOpen()) End();
}

void DialoguePlayUtil::OnFocus() {
    Super::OnFocus();
    // Lasts until End, not just until the focus is lost.
    mSaveBlock.Begin();
}

void DialoguePlayUtil::ExcuteGuideStep() {
    GuideManager::Instance().Excute(GetSceneObject());
}

}  // namespace game
