/*
 * Holds the one active dialogue and leads it from start to end. Play ends the former dialogue,
 * stores a copy of the data and calls Start, which either starts the Interaction at once, for
 * dialogues during gameplay, or opens the dialogue screen. Stop runs the exit actions, gives back
 * characters and camera, and then tells the listeners. Listeners may call Play or Stop from within
 * these steps, so Start compares the active data with its own before it goes on.
 */
#include "dungeon/cinematics/Dialogue.h"

#include "characters/cameras/CameraBase.h"
#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/stats/NPCStatsComponent.h"
#include "core/runtime/Debug.h"
#include "dungeon/hud/story/DialogueHUDLogic.h"
#include "dungeon/quests/Interaction.h"
#include "dungeon/quests/QuestObjectiveMonitor.h"
#include "engine/base/Describe.h"
#include "shell/events/EventManager.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(Dialogue, dialogueData)
DESCRIBE_MEMBERS(DialogueModel, dialogueData)

namespace {

struct State {
    // Shared, so that Start and Stop can hold the data while a callback ends or replaces the
    // dialogue.
    std::shared_ptr<const Dialogue::DialogueData> active;
    Interaction interaction;
    /// Created for the first dialogue that needs it, and kept.
    Ref<SceneObject> screen;
    Dialogue::InteractionStartDelegate onStart;
    Dialogue::InteractionEndDelegate onEnd;

    ~State() { Destroy(screen.Get()); }
};
Global<State> state(Lifetime::Account);

DialogueHUDLogic* GetScreen() {
    return state->screen ? state->screen->Get<DialogueHUDLogic>() : nullptr;
}

}  // namespace

void Dialogue::Play(const DialogueData& data) {
    Stop();
    // Set before Start raises its event, so that listeners already find the new dialogue as the
    // active one. The copy makes it independent of the object that it came from.
    state->active = std::make_shared<const DialogueData>(data);
    Start(state->active);
}

void Dialogue::Start(std::shared_ptr<const DialogueData> data) {
    EventManager::Raise(DialogueEvent{.type = DialogueEvent::eType::start});
    if (UIStack* stack = UIStack::Instance()) stack->ExitStack(true);
    // A listener may have started another dialogue, or ended this one.
    if (state->active != data) return;
    state->interaction.ClearCharacterInfo();
    // There is no screen to start the Interaction in this case, so it is started here and then
    // driven by Update.
    if (data->isDuringGameplay) {
        state->interaction.PreStart(data);
        state->interaction.Start();
        state->onStart(data);
        return;
    }

    CreateDialogueHUD();
    DialogueHUDLogic* screen = GetScreen();
    if (screen && !screen->IsOnUIStack()) UIStack::Open(*screen);
    EnterParticipantsToDialogue();
    state->onStart(data);
    // A callback may have ended this dialogue or begun another, which must not be stopped here. If
    // it is still active without a screen, nothing would step through its lines, so it has to end
    // now.
    if (screen || state->active != data) return;
    QZ::Debug::LogWarning("A dialogue ends at once: while the game loads, there is no screen for it");
    Stop();
}

void Dialogue::Stop() {
    // Keeps the data alive for the whole function, even after the active pointer is cleared.
    const auto data = state->active;
    if (!data) return;
    // The default animations are only for dialogues where neither the exit sequence nor the exit
    // actions have animations.
    if (!data->exitAnimationSequence.ContainsTracks() && !data->exitActions.ContainsAnmationTracks())
        TriggerEndAnimations();
    data->exitAnimationSequence.Execute();
    data->exitActions.Execute();

    Interaction& interaction = state->interaction;
    interaction.ClearCharacterRotationLocks();
    // Reverts the change of teams made by EnterParticipantsToDialogue.
    interaction.SwitchCharactersBackToPreviousTeam();
    interaction.ClearCharacterInfo();

    // An exit camera of the dialogue comes first. Without one, exit actions that control the
    // camera are left to do so, and only if there are none does the main camera return to its view
    // for the game.
    if (const DialoguePointCamera* camera = data->GetExitCamera()) {
        Interaction::SetUpNewCamera(*camera, nullptr, data->dialoguePoints);
    } else if (!data->exitActions.ContainsCameraAction()) {
        const Camera* main = Camera::GetMain();
        auto* gameCamera = main ? main->GetSceneObject().Get<CameraBase>() : nullptr;
        if (gameCamera)
            gameCamera->EnterFixedOffsetGameCamera(GlobalDialogueData::Instance().defaultDialogueLerp.Get());
    }
    DialogueHUDLogic* screen = GetScreen();
    if (!data->isDuringGameplay && data->removeDialogueHUDOnExit && screen) UIStack::Close(*screen);

    // Cleared before the callbacks, so that one of them can play the next dialogue: the Stop
    // inside Play then finds nothing active and returns, instead of ending this dialogue again.
    state->active = nullptr;
    state->onEnd();
    EventManager::Raise(DialogueEvent{.type = DialogueEvent::eType::stop});
}

void Dialogue::Abandon() {
    // Clears the pointer and tests its old value in one step. Unlike Stop, the rest closes the
    // screen even if the dialogue asks to keep it, and leaves teams and camera as they are.
    if (!std::exchange(state->active, nullptr)) return;
    state->interaction.ClearCharacterInfo();
    DialogueHUDLogic* screen = GetScreen();
    if (screen && screen->IsOnUIStack()) UIStack::Close(*screen);
}

void Dialogue::Update() {
    // Dialogues with a screen are not advanced from here.
    if (state->active && state->interaction.IsDuringGameplay()) state->interaction.Update();
}

const Dialogue::DialogueData* Dialogue::GetActiveDialogue() {
    return state->active.get();
}

Interaction* Dialogue::GetActiveInteraction() {
    return state->active ? &state->interaction : nullptr;
}

Interaction& Dialogue::GetInteraction() {
    return state->interaction;
}

void Dialogue::CreateDialogueHUD() {
    UIHierarchyHelper* ui = UIHierarchyHelper::Instance();
    // Without a UI nothing is created, and a later call tries again.
    if (state->screen || !ui) return;
    state->screen = ui->LoadAndPlace("UI/UI_DialogueBubble_Container", eUIType::NewPanel);
    // Inactive until a dialogue opens it: otherwise it would receive all taps and the lines of dialogues during
    // gameplay.
    if (state->screen) state->screen->SetActive(false);
}

void Dialogue::AddStartCallback(const InteractionStartDelegate& callback) {
    // Removing first keeps a callback from being registered twice, and so from being called twice
    // for one dialogue.
    state->onStart.Remove(callback);
    state->onStart.Add(callback);
}

void Dialogue::RemoveStartCallback(const InteractionStartDelegate& callback) {
    state->onStart.Remove(callback);
}

void Dialogue::AddEndCallback(const InteractionEndDelegate& callback) {
    state->onEnd.Remove(callback);
    state->onEnd.Add(callback);
}

void Dialogue::RemoveEndCallback(const InteractionEndDelegate& callback) {
    state->onEnd.Remove(callback);
}

void Dialogue::EnterParticipantsToDialogue() {
    if (!state->active) return;
    for (const DialoguePoint& point : state->active->dialoguePoints) {
        SceneObject* character = QuestObjectiveMonitor::FindCharacter(point.caller.Get());
        // A speaker who can't be found is skipped, and the others still enter.
        if (!character) continue;
        if (const auto* component = character->Get<CharacterComponent>()) {
            AnimationSequence::SetAnimationEnterState(*character);
            if (CharacterTargetingComponent* targeting = component->TargetingComponent()) {
                // The empty target and the null one make the character give up its walk and its
                // fight.
                targeting->SetMovementTarget({});
                targeting->SetAttackTarget(nullptr);
            }
        }
        state->interaction.SwitchCharacterTeam(character->Get<NPCStatsComponent>());
    }
}

}  // namespace game
