#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Label;
}

namespace game {

/// A banner with a short text, which hides itself. A new text replaces one that is still shown.
class GeneralNotificationHUDLogic : public Component {
    DESCRIBE(GeneralNotificationHUDLogic, Component)
public:
    /// Seconds.
    static constexpr float StandardDisplayTime = 4;

    Ref<SceneObject> NotificationSprite;
    Ref<SceneObject> NotificationLabel;

    /// The component that started last, or null.
    static GeneralNotificationHUDLogic* Instance();
    static float GetStandardDisplayTime() { return StandardDisplayTime; }

    /// Tokens are replaced.
    void Show(const std::string& notificationText, float displayTimeSeconds = StandardDisplayTime);
    bool IsCurrentlyOnScreen() const { return NotificationSprite && NotificationSprite->IsActiveInTree(); }
    bool HasDisplayTimeConcluded() const;

    void OnStarted() override;
    void OnFrame() override;

private:
    void SetShown(bool shown);

    Ref<Label> _notificationLabelComponent;
    double _displayStartTime = -1;
    float _displayTimeSeconds = StandardDisplayTime;
};

}  // namespace game
