/*
 * Runs a dialogue as an index into a list of points. Start sets the index before the first point
 * and advances once; later advances come from AdvanceInteraction or, for timed dialogues, from
 * Update. Each advance that reaches a point sets up its camera, runs its animations and actions
 * and turns the speaker, and then the delegate is told. Separately, a list of taken-over
 * characters records whose rotation was locked and whose team was switched, so that both can be
 * undone.
 */
#include "dungeon/quests/Interaction.h"

#include "characters/cameras/CameraBase.h"
#include "characters/cinematics/Cinematic.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/GlobalAsset.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/stats/NPCStatsComponent.h"
#include "dungeon/cinematics/Dialogue.h"
#include "dungeon/cinematics/ShowChatBubble.h"
#include "dungeon/quests/QuestObjectiveMonitor.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/Camera.h"

namespace game {

DESCRIBE_MEMBERS(GlobalDialogueData, defaultDialogueLerp, dialogues)

GlobalDialogueData& GlobalDialogueData::Instance() {
    return GetGlobalAsset<GlobalDialogueData>();
}

// Defined here because the header only declares DialoguePoint, and destroying a vector of points
// needs the complete type.
Interaction::Interaction() = default;
Interaction::~Interaction() = default;

// Must come before Start: without this data, Start with only a callback does nothing, and the
// other Start stores its points but shows none.
void Interaction::PreStart(std::shared_ptr<const DialogueScript> dialogueData) {
    _dialogueData = std::move(dialogueData);
}

void Interaction::Start(const DialogueAdvanceDelegate& callback) {
    if (_dialogueData) Start(_dialogueData->dialoguePoints, callback);
}

void Interaction::Start(DialoguePoints dialoguePoints, const DialogueAdvanceDelegate& callback) {
    _onDialogueAdvance = callback;
    // This fallback needs the data from PreStart, since IsDuringGameplay is false without it.
    if (!callback && IsDuringGameplay()) _onDialogueAdvance = {this, &Interaction::AdvanceChatBubbles};
    _dialoguePoints = std::move(dialoguePoints);
    _currentInteraction = InteractionNotStarted;
    AdvanceInteraction();
}

void Interaction::Update() {
    // Also returns if there is no dialogue data, which the next line dereferences.
    if (IsTapToProgress()) return;
    // One duration holds for all points. It is counted from the last advance, whichever way that
    // came about.
    if (GetClock().time - _lastAdvanceTime > _dialogueData->progressionTime) AdvanceDialogue();
}

void Interaction::AdvanceInteraction() {
    if (_dialogueData) AdvanceDialogue();
}

// With three points, the index goes from -1 to 0, 1 and 2, and the delegate gets a point each
// time. The fourth advance makes it 3, which is outside the list: the delegate gets null and the
// dialogue is stopped.
void Interaction::AdvanceDialogue() {
    ++_currentInteraction;
    // A copy, since the following calls may start another dialogue.
    std::optional<DialoguePoint> point;
    if (const DialoguePoint* current = GetCurrentDialoguePoint()) {
        point = *current;
        DialoguePointCamera camera;
        camera.camera = point->camera;
        camera.cameraLerpOverride = point->cameraLerpOverride;
        camera.cinematic = point->cinematic;
        camera.targets = point->targets;
        SetUpNewCamera(camera, point->caller.Get(), _dialoguePoints);
        point->animationSequence.Execute();
        point->actions.Execute();
        // Comes after the point's own actions, and does nothing if these already include facing.
        SetDefaultFacing(*point);
    }
    _lastAdvanceTime = GetClock().time;
    // The delegate gets a pointer to the local copy, so it must not keep it after the call.
    _onDialogueAdvance(point ? &*point : nullptr);
    if (!point) Dialogue::Stop();
}

bool Interaction::IsTapToProgress() const {
    return !_dialogueData || _dialogueData->progressionMethod == DialogueProgression::tap;
}

bool Interaction::IsDuringGameplay() const {
    return _dialogueData && _dialogueData->isDuringGameplay;
}

// The pointer leads into the stored list and becomes invalid when Start replaces that list.
const DialoguePoint* Interaction::GetCurrentDialoguePoint() const {
    const bool isInside =
        _currentInteraction >= 0 && _currentInteraction < static_cast<int32_t>(_dialoguePoints.size());
    return isInside ? &_dialoguePoints[_currentInteraction] : nullptr;
}

/// The targets of the camera. Empty if the camera returns to the player, or if the targets aren't in the scene.
static CameraTargets FindTargets(const DialoguePointCamera& conversation, const CharacterModel* caller,
                                 const Interaction::DialoguePoints& points) {
    CameraTargets targets;
    const auto add = [&](SceneObject* object) {
        if (object) targets.emplace_back(object);
    };
    // A value without a case here leaves the list empty, and so does a character who isn't found.
    switch (conversation.targets) {
        case DialogueCameraTargets::all:
            for (SceneObject* speaker : Interaction::GetAllInteractionParticipants(points)) add(speaker);
            break;
        case DialogueCameraTargets::caller: add(QuestObjectiveMonitor::FindCharacter(caller)); break;
        case DialogueCameraTargets::localPlayer: add(PlayerManager::LocalPlayerGameObject()); break;
    }
    return targets;
}

static void PlayCinematic(const DialoguePointCamera& conversation) {
    SceneObject* object = conversation.cinematic.Get();
    if (!object) return;
    // A prefab isn't part of the scene, so a copy is made first. The check for activity below then
    // applies to the copy.
    if (conversation.IsCinematicAPrefabRequiringInstantiation()) object = &Clone(*object);
    if (object->IsActiveInTree()) Cinematic::Play(object->Get<Cinematic>(), PlayerManager::LocalPlayerGameObject());
}

void Interaction::SetUpNewCamera(const DialoguePointCamera& conversation, const CharacterModel* inputCaller,
                                 const DialoguePoints& dialoguePoints) {
    CameraParams* parameters = conversation.camera.Get();
    if (!parameters) return;
    // The type of the parameters decides: cinematic ones play the cinematic and ignore the
    // targets, while game camera ones frame the targets. With other parameters the camera stays as
    // it is.
    if (dynamic_cast<CinematicCameraParams*>(parameters)) return PlayCinematic(conversation);

    auto* framing = dynamic_cast<GameCameraParams*>(parameters);
    const Camera* main = Camera::GetMain();
    auto* camera = main ? main->GetSceneObject().Get<CameraBase>() : nullptr;
    if (!framing || !camera) return;

    CameraLerp* lerp = conversation.cameraLerpOverride.Get();
    if (!lerp) lerp = GlobalDialogueData::Instance().defaultDialogueLerp.Get();
    const CameraTargets targets = FindTargets(conversation, inputCaller, dialoguePoints);
    // A caller counts as the player only if the character was found in the scene and its model is
    // marked as a player.
    const bool isPlayer =
        conversation.targets == DialogueCameraTargets::localPlayer ||
        (conversation.targets == DialogueCameraTargets::caller && !targets.empty() && inputCaller->isPlayer);
    // Parameters with gameCamera set return to the game's camera when the player is the target,
    // even if the target list is empty. Otherwise at least one target is needed, or the camera
    // doesn't change.
    if (framing->gameCamera && isPlayer) camera->EnterFixedOffsetGameCamera(lerp);
    else if (!targets.empty()) camera->EnterInteractionCamera(targets, framing, lerp);
}

std::vector<SceneObject*> Interaction::GetAllInteractionParticipants(const DialoguePoints& dialoguePoints) {
    std::vector<SceneObject*> participants;
    for (const DialoguePoint& point : dialoguePoints) {
        SceneObject* speaker = QuestObjectiveMonitor::FindCharacter(point.caller.Get());
        // Duplicates are detected by scene object. The callers imp, ogre, imp therefore give imp,
        // ogre.
        if (!speaker || std::ranges::find(participants, speaker) != participants.end()) continue;
        participants.push_back(speaker);
    }
    return participants;
}

bool Interaction::UsesParticipant(const DialoguePoints& dialoguePoints, const SceneObject* participant) {
    // Without the check for null, a null participant would match any point whose caller isn't in
    // the scene.
    return participant && std::ranges::any_of(dialoguePoints, [&](const DialoguePoint& point) {
               return QuestObjectiveMonitor::FindCharacter(point.caller.Get()) == participant;
           });
}

void Interaction::SetDefaultFacing(const DialoguePoint& point) const {
    // During gameplay the speaker isn't turned, so a dialogue doesn't interfere with what the
    // character is doing.
    if (point.actions.ContainsFacingActions() || IsDuringGameplay()) return;
    SceneObject* speaker = QuestObjectiveMonitor::FindCharacter(point.caller.Get());
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    if (speaker && player && speaker != player) FacingAction::OrientFacing(speaker, player);
}

// The end of the dialogue arrives here as null and shows nothing.
void Interaction::AdvanceChatBubbles(const DialoguePoint* point) {
    SceneObject* speaker = point ? QuestObjectiveMonitor::FindCharacter(point->caller.Get()) : nullptr;
    // Added on demand, since the characters' templates don't have this component.
    if (speaker) speaker->GetOrAdd<ShowChatBubble>().Show(point->call);
}

// Keeps one entry per character, so a rotation lock and a team switch of the same character share
// it. The reference is valid only until the next entry is added, because the vector may then move
// its elements.
Interaction::InteractionCharacterInfo& Interaction::InfoOf(SceneObject& character) {
    const auto found = std::ranges::find(_charactersInfo, Ref(&character), &InteractionCharacterInfo::gameObj);
    return found == _charactersInfo.end() ? _charactersInfo.emplace_back(&character) : *found;
}

void Interaction::LockCharacterRotation(LocomotionComponentAPP* loco) {
    if (!loco) return;
    InfoOf(loco->GetSceneObject()).loco = loco;
    loco->ExclusivelyRotate(true);
}

// Keeps the entries, so it has to run before ClearCharacterInfo, which would forget who is locked.
// The same holds for SwitchCharactersBackToPreviousTeam.
void Interaction::ClearCharacterRotationLocks() {
    for (const InteractionCharacterInfo& character : _charactersInfo) {
        if (character.loco) character.loco->ExclusivelyRotate(false);
    }
}

void Interaction::SwitchCharacterTeam(NPCStatsComponent* stats) {
    // Only enemies are recorded. That is why switching back can always choose the enemy team
    // without storing the former one.
    if (!stats || stats->Team() != eTeamId::Enemy) return;
    InfoOf(stats->GetSceneObject()).stats = stats;
    stats->ChangeTeamToInteractable();
}

void Interaction::SwitchCharactersBackToPreviousTeam() {
    for (const InteractionCharacterInfo& character : _charactersInfo) {
        if (character.stats) character.stats->ChangeTeamToEnemy();
    }
}

}  // namespace game
