#pragma once

#include "characters/cameras/CameraBase.h"
#include "dungeon/cinematics/DialogueScript.h"
#include "ui/framework/stack/CorvaneScreenUI.h"

#include <memory>
#include <optional>

namespace engine {
class Label;
class Panel;
class Sprite;
}  // namespace engine

namespace game {

class UITweenActivator;

/// Shows the lines of a dialogue in a bubble above the speaker. A tap shows the next line. There is one screen for all
/// dialogues, which the Dialogue class opens.
class DialogueHUDLogic : public CorvaneScreenUI {
    DESCRIBE(DialogueHUDLogic, CorvaneScreenUI)
public:
    /// Its tweens of group 0 open the bubble, and those of group 1 close it.
    Ref<SceneObject> bubbleContainer;
    Ref<SceneObject> screenBlocker;
    Ref<SceneObject> characterName;
    Ref<SceneObject> dialogueBody;
    Ref<SceneObject> bubbleCorner;
    Ref<SceneObject> arrow;
    Ref<SceneObject> speechTail;
    Ref<SceneObject> thoughtBubbleContainer;
    Ref<SceneObject> thoughtTail;

    DialogueHUDLogic();
    ~DialogueHUDLogic() override;

    bool IsOnUIStack() const { return numTimesAddedToUIStack > 0; }

    void OnInteractionStart(const std::shared_ptr<const DialogueScript>& data);
    /// Shows a line when the camera has reached its position.
    void Advance(const DialoguePoint* point);
    void OnForgroundScreenBlockerClicked();
    void DeactivateImediate();

    /// Converts a point of the world to pixels, as seen from a given camera pose. Points behind the camera are far off
    /// the screen.
    static Vec3 WorldToScreenPoint(const Vec3& point, const Vec3& cameraPosition, const Quat& cameraRotation);

    bool EnstackOnCreate() const override { return false; }
    float BackgroundUIFadeTime() const override { return 1; }
    bool CanAutoBackstack() const override { return false; }
    bool IsRenderingWorldWhileFullscreen() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void CacheComponents();
    bool AreAllComponentsCached() const;
    CameraPose GetLatestCameraTransform() const;
    /// The screen position of the current speaker, in pixels; empty if the speaker isn't in the scene.
    std::optional<Vec3> FindSpeaker(const CameraPose& pose) const;
    void SetUpNewConversation();
    void SetCharacterName(const CharacterModel* caller);
    void ToggleBubbleType(ConversationBubble type);
    void PositionBubbleHorizontally(const CameraPose& pose);
    void PositionBubbleTailHorizontally(const CameraPose& pose);
    void ActivateBubbleContainer(bool activate);
    void OnCloseTweenFinished();

    Ref<Label> _uiLabelCharacterName;
    Ref<Label> _uiLabelDialogueBody;
    Ref<Sprite> _uiSpriteSpeechTail;
    Ref<Sprite> _uiSpriteThoughtTail;
    Ref<Panel> _uiPanel;
    Ref<CameraBase> _cameraComponent;
    float _initialLocalTailY = 0;
    float _initialLocalThoughtTailY = 0;
    bool _waitingForCameraTransition = false;
    std::optional<DialoguePoint> _currentPoint;
    bool _hasStarted = false;
    bool _doRefreshPanel = false;
    int numTimesAddedToUIStack = 0;
    std::unique_ptr<UITweenActivator> openTween;
    std::unique_ptr<UITweenActivator> closeTween;
};

}  // namespace game
