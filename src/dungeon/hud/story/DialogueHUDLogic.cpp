/*
 * Shows the lines of a dialogue in a speech or thought bubble and points its tail at the speaker.
 * The start callback resets the state, OnFrame starts and updates the active interaction, and the
 * interaction delivers its lines through Advance. A line that arrives during a camera transition
 * waits: Advance closes the bubble, and OnFrame sets up the line when the camera has arrived.
 * _currentPoint holds the current line, and the methods that fill and place the bubble need it to
 * be set.
 */
#include "dungeon/hud/story/DialogueHUDLogic.h"

#include "characters/cameras/GlobalCameraData.h"
#include "characters/cinematics/Cinematic.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "dungeon/actions/TutorialActions.h"
#include "dungeon/cinematics/Dialogue.h"
#include "dungeon/quests/Interaction.h"
#include "dungeon/quests/QuestObjectiveMonitor.h"
#include "engine/base/Describe.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/UIRoot.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/util/development/DebugSystem.h"
#include "shell/util/text/StringUtils.h"
#include "ui/common/util/ScreenPlacement.h"
#include "ui/framework/widgets/UITweenActivator.h"

#include <algorithm>
#include <cmath>

namespace game {

DESCRIBE_MEMBERS(DialogueHUDLogic, bubbleContainer, screenBlocker, characterName, dialogueBody, bubbleCorner, arrow,
                 speechTail, thoughtBubbleContainer, thoughtTail, OnForgroundScreenBlockerClicked)

DialogueHUDLogic::DialogueHUDLogic() = default;
// Defined here, where UITweenActivator is complete, because the unique_ptr members need the full
// type to delete it.
DialogueHUDLogic::~DialogueHUDLogic() = default;

// On the screen stack

Task DialogueHUDLogic::OnAddToStack() {
    ++numTimesAddedToUIStack;
    GetSceneObject().SetActive(true);
    co_await Super::OnAddToStack();
}

Task DialogueHUDLogic::OnRemoveFromStack() {
    --numTimesAddedToUIStack;
    GetSceneObject().SetActive(false);
    co_return;
}

void DialogueHUDLogic::OnEnabled() {
    Dialogue::AddStartCallback({this, &DialogueHUDLogic::OnInteractionStart});
    DeactivateImediate();
}

void DialogueHUDLogic::OnDisabled() {
    // Must name the same object and method as in OnEnabled, so that it matches the callback that
    // was added there.
    Dialogue::RemoveStartCallback({this, &DialogueHUDLogic::OnInteractionStart});
}

// The course of a dialogue

template <class T>
static T* GetFrom(const Ref<SceneObject>& object) {
    return object ? object->Get<T>() : nullptr;
}

void DialogueHUDLogic::CacheComponents() {
    // Looked up at each start of a dialogue, since the main camera can be another one by then. If
    // there is none, the previous value stays.
    if (const Camera* main = Camera::GetMain()) _cameraComponent = main->GetSceneObject().Get<CameraBase>();
    _uiLabelCharacterName = GetFrom<Label>(characterName);
    _uiLabelDialogueBody = GetFrom<Label>(dialogueBody);
    _uiSpriteSpeechTail = GetFrom<Sprite>(speechTail);
    _uiSpriteThoughtTail = GetFrom<Sprite>(thoughtTail);
    _uiPanel = GetSceneObject().Get<Panel>();
}

bool DialogueHUDLogic::AreAllComponentsCached() const {
    // OnFrame and Advance check this before they touch the bubble, so the methods they call use
    // these members without checks. The labels and tail sprites also vouch for their objects:
    // _uiLabelDialogueBody is found only if dialogueBody is set.
    return GlobalCameraData::Instance() && _cameraComponent && bubbleContainer && screenBlocker &&
           _uiLabelCharacterName && _uiLabelDialogueBody && bubbleCorner && arrow && _uiSpriteSpeechTail &&
           thoughtBubbleContainer && _uiSpriteThoughtTail && _uiPanel;
}

void DialogueHUDLogic::OnInteractionStart(const std::shared_ptr<const DialogueScript>& data) {
    // Makes the next OnFrame call Start, so the interaction begins there, after PreStart, and not
    // within this callback.
    _hasStarted = false;
    _waitingForCameraTransition = false;
    _currentPoint.reset();
    CacheComponents();
    if (AreAllComponentsCached()) {
        // The tails keep their heights while they follow the speaker.
        _initialLocalTailY = speechTail->GetLocalPosition().y;
        _initialLocalThoughtTailY = thoughtTail->GetLocalPosition().y;
        DeactivateImediate();
    }
    if (Interaction* interaction = Dialogue::GetActiveInteraction()) interaction->PreStart(data);
    if (screenBlocker) screenBlocker->SetActive(true);
}

void DialogueHUDLogic::OnFrame() {
    // Reading the flag clears it, so a new line leads to one redraw, in the next OnFrame.
    if (std::exchange(_doRefreshPanel, false) && _uiPanel) _uiPanel->Redraw();
    Interaction* interaction = Dialogue::GetActiveInteraction();
    if (!interaction) return;
    // The flag is set before Start runs, so Start is called once for each dialogue.
    if (!std::exchange(_hasStarted, true)) interaction->Start({this, &DialogueHUDLogic::Advance});
    interaction->Update();

    if (!_currentPoint || !AreAllComponentsCached()) return;
    if (_waitingForCameraTransition) {
        // As long as the camera moves, the line stays pending and the tail isn't placed.
        if (_cameraComponent->IsCameraTransitioning()) return;
        _waitingForCameraTransition = false;
        SetUpNewConversation();
    }
    // Repeated each frame, because the speaker and the camera can move. The bubble itself stays
    // where SetUpNewConversation put it.
    PositionBubbleTailHorizontally(GetLatestCameraTransform());
}

void DialogueHUDLogic::Advance(const DialoguePoint* point) {
    // Keeps a copy, so the line doesn't depend on how long the interaction's point lives. Null
    // clears it, and OnFrame then leaves the bubble alone.
    _currentPoint = point ? std::optional(*point) : std::nullopt;
    if (!point || !AreAllComponentsCached()) return;
    _waitingForCameraTransition = _cameraComponent->IsCameraTransitioning();
    if (_waitingForCameraTransition) ActivateBubbleContainer(false);
    else SetUpNewConversation();
}

void DialogueHUDLogic::OnForgroundScreenBlockerClicked() {
    Interaction* interaction = Dialogue::GetActiveInteraction();
    // During a camera transition the pending line isn't visible yet, so a tap mustn't skip it.
    if (_waitingForCameraTransition || !_hasStarted || !interaction || !interaction->IsTapToProgress()) return;
    // Comes before AdvanceInteraction, which may deliver the next line and so replace
    // _currentPoint.
    if (_currentPoint) CORVANE_BITrigger::SendBiID(_currentPoint->BiID);
    interaction->AdvanceInteraction();
}

// A line

void DialogueHUDLogic::SetUpNewConversation() {
    constexpr auto kBubbleSound = static_cast<eSoundEvent>(44200);
    CorvaneAudio::PostEvent(kBubbleSound);
    ActivateBubbleContainer(true);
    SetCharacterName(_currentPoint->caller.Get());
    _uiLabelDialogueBody->SetText(StringUtils::ReplaceTokens(_currentPoint->call));
    dialogueBody->SetActive(true);
    ToggleBubbleType(_currentPoint->bubbleType);

    // One pose serves both calls, so that the bubble and the tail are placed for the same view.
    const CameraPose pose = GetLatestCameraTransform();
    PositionBubbleHorizontally(pose);
    PositionBubbleTailHorizontally(pose);
    _doRefreshPanel = true;
}

void DialogueHUDLogic::SetCharacterName(const CharacterModel* caller) {
    std::string name = caller ? caller->displayName : "";
    // For the player's character, the colour comes from the local player's model instead of the
    // caller. Without a model, the label keeps the colour of the line before.
    const CharacterModel* coloured = caller;
    if (caller && caller->isPlayer) {
        name = StringUtils::TOKEN_CHAR_NAME;
        const PlayerController* player = PlayerManager::LocalPlayerController();
        coloured = player ? player->Model() : nullptr;
    }
    if (coloured) _uiLabelCharacterName->SetColour(coloured->dialogueTextColor);
    _uiLabelCharacterName->SetText(StringUtils::ReplaceTokens(name));
    // A line without a caller has an empty name, which hides the label.
    characterName->SetActive(!name.empty());
}

void DialogueHUDLogic::ToggleBubbleType(ConversationBubble type) {
    if (type != ConversationBubble::speech && type != ConversationBubble::thought)
        DebugSystem::LogError("DialogueHUDLogic.SetUpNewConversationStep() : Unsupported conversation bubble type");
    // Thought is the only type tested here, so an unsupported type is logged and then shown as
    // speech.
    speechTail->SetActive(type != ConversationBubble::thought);
    thoughtBubbleContainer->SetActive(type == ConversationBubble::thought);
}

// Where the bubble is

CameraPose DialogueHUDLogic::GetLatestCameraTransform() const {
    // A running cinematic takes precedence over the game camera.
    if (const auto pose = Cinematic::GetCurrentCinematicTransform()) return *pose;
    return _cameraComponent->GetNewestGameCameraBehaviorTransform().value_or(
        _cameraComponent->GetGameCameraTransform());
}

// Projects a point for the given pose; the main camera supplies only the screen size, field of
// view, aspect and near plane. With 1600 x 900 pixels and a field of view of 90 degrees, height is
// 1. A point seen at (0, 5, 10) gets the place (0, 0.5), which is the pixel (800, 675). The z of
// the result is the distance in front of the camera.
Vec3 DialogueHUDLogic::WorldToScreenPoint(const Vec3& point, const Vec3& cameraPosition, const Quat& cameraRotation) {
    const Camera* camera = Camera::GetMain();
    if (!camera) return Vec3(0);
    const Vec2 screen = camera->GetPixelSize();
    const Vec3 seen = glm::inverse(cameraRotation) * (point - cameraPosition);
    // Dividing by a z that is negative or close to zero would mirror the point or throw it far
    // off. It goes to twice the screen size instead, so a speaker behind the camera counts as
    // being on the right.
    if (seen.z < camera->nearPlane) return {screen * 2.f, seen.z};
    const float height = std::tan(glm::radians(camera->fieldOfView) / 2);
    const Vec2 place = Vec2(seen) / seen.z / Vec2(height * camera->GetAspect(), height);
    return {(place + 1.f) * screen / 2.f, seen.z};
}

std::optional<Vec3> DialogueHUDLogic::FindSpeaker(const CameraPose& pose) const {
    // If the character isn't found, the result is empty, and the callers leave the bubble and the
    // tail where they are.
    const SceneObject* speaker = QuestObjectiveMonitor::FindCharacter(_currentPoint->caller.Get());
    if (!speaker) return std::nullopt;
    return WorldToScreenPoint(speaker->GetPosition(), pose.position, pose.rotation);
}

void DialogueHUDLogic::PositionBubbleHorizontally(const CameraPose& pose) {
    constexpr float kAside = 250;
    const std::optional<Vec3> speaker = FindSpeaker(pose);
    // There is no camera while a full-screen screen hides the world.
    const Camera* camera = Camera::GetMain();
    if (!speaker || !camera) return;
    // On a screen 1500 pixels wide the limits are 500 and 1000: a speaker at 300 puts the bubble
    // at -250, one at 700 leaves it in the middle, and one at 1200 puts it at 250.
    const float third = camera->GetPixelSize().x / 3;
    float place = 0;
    if (speaker->x < third) place = -kAside;
    if (speaker->x > third * 2) place = kAside;
    // On a narrow screen, the text would be cut off.
    const Vec3 kept = ScreenPlacement::KeepOnScreen(*bubbleContainer, {place, 0, 0}, {.Left = 16, .Right = 16});
    bubbleContainer->SetLocalPosition({kept.x, 0, 0});
}

/// Points the tail at a screen position, within the bubble's width.
static void PlaceTail(SceneObject& tail, const Sprite& sprite, const Vec3& target, float limit, float height) {
    const float depth = tail.GetLocalPosition().z;
    // Setting the world position and reading back the local one converts the target to the space
    // of the tail's parent. Only x is taken from it; the height and the depth are put back.
    tail.SetPosition(target);
    const float place = tail.GetLocalPosition().x + static_cast<float>(sprite.GetWidth()) / 2;
    tail.SetLocalPosition({std::clamp(place, -limit, limit), height, depth});
}

void DialogueHUDLogic::PositionBubbleTailHorizontally(const CameraPose& pose) {
    const std::optional<Vec3> speaker = FindSpeaker(pose);
    if (!speaker) return;
    const Vec3 target = UIRoot::ToWorld(Vec2(*speaker));
    // Three quarters of half the text's width: for a text 400 wide, the tail stays within 150 of
    // the middle on either side.
    const float limit = static_cast<float>(_uiLabelDialogueBody->GetWidth()) / 2 * 0.75f;
    // Both tails are placed, whichever is visible, so this doesn't depend on the type of the
    // bubble.
    PlaceTail(*speechTail, *_uiSpriteSpeechTail, target, limit, _initialLocalTailY);
    PlaceTail(*thoughtTail, *_uiSpriteThoughtTail, target, limit, _initialLocalThoughtTailY);
}

// How the bubble opens and closes

static UITweenActivator& GetTween(std::unique_ptr<UITweenActivator>& tween, const SceneObject& object, int group) {
    // The object and the group count only on the first call; later calls return the same tween.
    // Group 0 opens the bubble and group 1 closes it.
    if (!tween) tween = std::make_unique<UITweenActivator>(object, group, false);
    return *tween;
}

void DialogueHUDLogic::ActivateBubbleContainer(bool activate) {
    if (!activate) {
        if (!bubbleContainer->IsActive()) return;
        UITweenActivator& closing = GetTween(closeTween, *bubbleContainer, 1);
        // A closing that is under way goes on; starting it again would only delay its end.
        if (closing.IsRunning()) return;
        closing.onFinished = {this, &DialogueHUDLogic::OnCloseTweenFinished};
        closing.PlayForward();
        return;
    }
    if (bubbleContainer->IsActive()) {
        // An open bubble stays as it is, so the opening doesn't play again for each line. If it is
        // closing, that is undone: the callback must go first, because OnCloseTweenFinished would
        // hide the bubble that is being opened again.
        if (!closeTween || !closeTween->IsRunning()) return;
        closeTween->onFinished.Clear();
        closeTween->ResetToBeginning();
    }
    bubbleContainer->SetActive(true);
    GetTween(openTween, *bubbleContainer, 0).PlayForward();
}

void DialogueHUDLogic::OnCloseTweenFinished() {
    closeTween->onFinished.Clear();
    bubbleContainer->SetActive(false);
}

void DialogueHUDLogic::DeactivateImediate() {
    if (!bubbleContainer) return;
    // Also before the first line: otherwise the closing tweens would play as soon as the bubble is activated.
    UITweenActivator& closing = GetTween(closeTween, *bubbleContainer, 1);
    // Removed before the reset, so that a closing that was under way can't hide the bubble of a
    // later line.
    closing.onFinished.Clear();
    closing.ResetToBeginning();
    if (openTween) openTween->ResetToBeginning();
    bubbleContainer->SetActive(false);
}

}  // namespace game
