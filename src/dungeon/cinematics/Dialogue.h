#pragma once

#include "dungeon/cinematics/DialogueScript.h"
#include "engine/base/Delegate.h"

#include <memory>

namespace game {

class Interaction;

/// Plays the dialogues of a level, one at a time. As a component, it has the dialogue of its object.
///
///     Dialogue::Play(guard.Get<Dialogue>()->dialogueData);
///
/// The Interaction steps through the lines; DialogueHUDLogic shows those of dialogues with a screen.
class Dialogue : public Component {
    DESCRIBE(Dialogue, Component)
public:
    using DialogueData = DialogueScript;
    using InteractionStartDelegate = Delegate<void(const std::shared_ptr<const DialogueData>&)>;
    using InteractionEndDelegate = Delegate<void()>;

    DialogueData dialogueData;

    /// Plays a copy of the data. An active dialogue is ended first, with all its callbacks.
    static void Play(const DialogueData& data);
    /// Does nothing if no dialogue is active.
    static void Stop();
    /// Drops the active dialogue when its level is left, without its exit actions and callbacks.
    static void Abandon();
    /// Called every frame by the quest manager, for lines that advance by themselves.
    static void Update();

    /// Null while none is active.
    static const DialogueData* GetActiveDialogue();
    /// The Interaction of the active dialogue, or null.
    static Interaction* GetActiveInteraction();
    /// The same object, but never null. The dialogue screen uses it to start the dialogue.
    static Interaction& GetInteraction();
    /// Creates the dialogue screen if it doesn't exist.
    static void CreateDialogueHUD();

    /// Adding a callback twice has no effect.
    static void AddStartCallback(const InteractionStartDelegate& callback);
    static void RemoveStartCallback(const InteractionStartDelegate& callback);
    static void AddEndCallback(const InteractionEndDelegate& callback);
    static void RemoveEndCallback(const InteractionEndDelegate& callback);

    /// Takes the speakers of the active dialogue out of combat.
    static void EnterParticipantsToDialogue();
    /// For dialogues without animations of their own at the end. Does nothing, since characters have no such animations
    /// yet.
    static void TriggerEndAnimations() {}

private:
    static void Start(std::shared_ptr<const DialogueData> data);
};

/// A dialogue as a data file, for use in several places.
class DialogueModel : public DataAsset {
    DESCRIBE(DialogueModel, DataAsset)
public:
    static constexpr std::string_view InitialName = "DialogueModel";

    Dialogue::DialogueData dialogueData;

    static DialogueModel& Create() { return NewAsset<DialogueModel>(std::string(InitialName)); }
};

}  // namespace game
