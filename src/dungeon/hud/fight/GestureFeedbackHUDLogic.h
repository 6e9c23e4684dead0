#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "shell/events/TouchEvents.h"

#include <optional>
#include <string>

namespace engine {
class Panel;
}

namespace game {

enum class eCastResult : int32_t;

/// Shows at the touched point why an ability wasn't cast.
class GestureFeedbackHUDLogic : public Component {
    DESCRIBE(GestureFeedbackHUDLogic, Component)
public:
    Ref<SceneObject> labelObject;

    /// The component that started last, or null.
    static GestureFeedbackHUDLogic* Instance();
    /// Null if the template is missing.
    static SceneObject* CreateGestureFeedback();
    /// Also clears the reference.
    static void DestroyGestureFeedback(Ref<SceneObject>& feedback);

    /// The point in the world at which a gesture casts an ability; empty for events that don't cast any.
    template <std::derived_from<GameEvent> Event>
    static std::optional<Vec3> GetCastPosition(const Event& event) {
        if constexpr (std::derived_from<Event, DoubleTapEvent> || std::derived_from<Event, TouchEndEvent> ||
                      std::derived_from<Event, TouchUpdateEvent> ||
                      std::derived_from<Event, DragFromPlayerGestureEvent>) {
            return event.position;
        } else if constexpr (std::derived_from<Event, TwoFingerTouchUpdateEvent>) {
            return event.center.position;
        } else if constexpr (std::derived_from<Event, TwoFingerTouchEndEvent>) {
            return event.center.groundPosition;
        } else {
            return std::nullopt;
        }
    }

    /// Only shows a text for a cooldown and for missing mana.
    template <std::derived_from<GameEvent> Event>
    void Show(eCastResult castResult, const Event& event) {
        if (const std::optional<Vec3> position = GetCastPosition(event)) ShowRefusal(castResult, *position);
    }
    void Show(const Vec3& position, const std::string& text);

    void OnStarted() override;

private:
    void ShowRefusal(eCastResult castResult, const Vec3& position);
    /// Keeps the text at its point in the world while the camera moves, until its animation has faded it out.
    Task FollowPosition(Vec3 position, Ref<Panel> panel);

    TaskHandle _follow;
};

}  // namespace game
