#pragma once

#include "dungeon/cinematics/DialogueScript.h"
#include "engine/base/Delegate.h"

#include <memory>

namespace game {

class Interaction;

/// Plays the dialogues of a level, one at a time. As a component, it holds one that belongs to an object.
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

    /// Plays a copy of the data. A dialogue that is active ends first, with all its callbacks.
    static void Play(const DialogueData& data);
    /// Nothing if none is active.
    static void Stop();
    /// Drops the active dialogue when its level is left: no exit actions, and nobody is told of an end.
    static void Abandon();
    /// The quest manager calls it in each frame: lines that change by themselves during the game.
    static void Update();

    /// Null while none is active.
    static const DialogueData* GetActiveDialogue();
    /// What steps through the active dialogue; null while there is none.
    static Interaction* GetActiveInteraction();
    /// The same one at any time, for the screen, which starts it.
    static Interaction& GetInteraction();
    /// Makes the dialogue screen unless it is there.
    static void CreateDialogueHUD();

    /// Each callback is held once.
    static void AddStartCallback(const InteractionStartDelegate& callback);
    static void RemoveStartCallback(const InteractionStartDelegate& callback);
    static void AddEndCallback(const InteractionEndDelegate& callback);
    static void RemoveEndCallback(const InteractionEndDelegate& callback);

    /// Takes the speakers of the active dialogue out of combat.
    static void EnterParticipantsToDialogue();
    /// For dialogues that bring no animations for their end. Characters have none yet.
    static void TriggerEndAnimations() {}

private:
    static void Start(const std::shared_ptr<const DialogueData>& data);
};

/// A dialogue that several places play, as a data file.
class DialogueModel : public DataAsset {
    DESCRIBE(DialogueModel, DataAsset)
public:
    static constexpr std::string_view InitialName = "DialogueModel";

    Dialogue::DialogueData dialogueData;

    static DialogueModel& Create() { return NewAsset<DialogueModel>(std::string(InitialName)); }
};

}  // namespace game
