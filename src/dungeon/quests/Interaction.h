#pragma once

#include "core/runtime/Action.h"
#include "engine/assets/DataAsset.h"
#include "engine/scene/SceneObject.h"

#include <memory>

namespace game {

class CameraLerp;
class CharacterModel;
class DialogueModel;
class DialoguePointCamera;
class LocomotionComponentAPP;
class NPCStatsComponent;
struct DialoguePoint;
struct DialogueScript;

/// The settings of all dialogues.
class GlobalDialogueData : public DataAsset {
    DESCRIBE(GlobalDialogueData, DataAsset)
public:
    /// The camera blend for points without their own, and for the return to the game's camera.
    Ref<CameraLerp> defaultDialogueLerp;
    std::vector<Ref<DialogueModel>> dialogues;

    static GlobalDialogueData& Instance();
    static std::string GetDataPath() { return "Bundles/DataModels/GlobalDialogueData"; }
};

/// Steps through the points of a dialogue. It also stores which characters the dialogue has taken over, to release them
/// at its end.
class Interaction : public Tracked {
public:
    static constexpr int32_t InteractionNotStarted = -1;
    using DialoguePoints = std::vector<DialoguePoint>;
    /// Gets the new point; null after the last one.
    using DialogueAdvanceDelegate = QZ::Action<const DialoguePoint*>;

    Interaction();
    ~Interaction() override;

    void PreStart(std::shared_ptr<const DialogueScript> dialogueData);
    /// Shows the first point. Without a callback, a dialogue during gameplay uses chat bubbles.
    void Start(const DialogueAdvanceDelegate& callback = {});
    void Start(DialoguePoints dialoguePoints, const DialogueAdvanceDelegate& callback = {});
    /// Advances when the point's time is over, if the dialogue progresses by time.
    void Update();
    void AdvanceInteraction();

    bool IsTapToProgress() const;
    bool IsDuringGameplay() const;
    /// Null before the start and after the last point.
    const DialoguePoint* GetCurrentDialoguePoint() const;
    const DialoguePoints& GetAllDialoguePoints() const { return _dialoguePoints; }

    /// Frames the speakers, or plays the cinematic of the point.
    static void SetUpNewCamera(const DialoguePointCamera& conversation, const CharacterModel* inputCaller,
                               const DialoguePoints& dialoguePoints);
    /// The speakers who are in the scene, in the order of their first lines.
    static std::vector<SceneObject*> GetAllInteractionParticipants(const DialoguePoints& dialoguePoints);
    static bool UsesParticipant(const DialoguePoints& dialoguePoints, const SceneObject* participant);

    void LockCharacterRotation(LocomotionComponentAPP* loco);
    void ClearCharacterRotationLocks();
    /// Changes an enemy to an NPC that can be talked to.
    void SwitchCharacterTeam(NPCStatsComponent* stats);
    void SwitchCharactersBackToPreviousTeam();
    void ClearCharacterInfo() { _charactersInfo.clear(); }

private:
    /// A character that the dialogue has taken over.
    struct InteractionCharacterInfo {
        Ref<SceneObject> gameObj;
        Ref<LocomotionComponentAPP> loco;
        Ref<NPCStatsComponent> stats;
    };

    void AdvanceDialogue();
    void SetDefaultFacing(const DialoguePoint& point) const;
    void AdvanceChatBubbles(const DialoguePoint* point);
    InteractionCharacterInfo& InfoOf(SceneObject& character);

    std::shared_ptr<const DialogueScript> _dialogueData;
    DialoguePoints _dialoguePoints;
    int32_t _currentInteraction = InteractionNotStarted;
    float _lastAdvanceTime = -1;
    DialogueAdvanceDelegate _onDialogueAdvance;
    std::vector<InteractionCharacterInfo> _charactersInfo;
};

}  // namespace game
