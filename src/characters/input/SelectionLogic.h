#pragma once

#include "characters/input/TouchWrapper.h"
#include "shell/events/TouchEvents.h"

#include <deque>
#include <span>

namespace engine {
struct CastHit;
}

namespace game {

struct CinematicEvent;

/// Turns touches on the world into the gesture events of TouchEvents.h, with the object and the ground under each
/// finger. Touches that begin on the UI are ignored. A component of the local player's character. The scene needs a
/// TouchController.
class SelectionLogic : public Component {
    DESCRIBE(SelectionLogic, Component)
public:
    /// In seconds. Touches shorter than TapLength are taps, and a tap within DoubleTapLength of the last one is a
    /// double tap.
    static constexpr float TapLength = 0.15f;
    static constexpr float DoubleTapLength = 0.35f;
    static constexpr size_t TOUCH_HISTORY_LENGTH = 60;
    static constexpr int DEFAULT_MAX_TOUCHES = 2;

    /// An enemy this near to the touched point counts as touched.
    float fingerRadius = 1;

    /// The layers of targets and of the ground. Each new component, and enabling the controls, restores them.
    static uint32_t& CharacterLayerMask();
    static uint32_t& GroundLayerMask();
    /// While this list has objects, only touches on them count.
    static std::vector<Ref<SceneObject>>& HighlightedObjects();
    /// The number of touches that are handled. Further ones are ignored.
    static int& MaxTouches();

    void EnablePlayerSelectionControls();
    void DisablePlayerSelectionControls();
    bool AreControlsEnabled() const { return _areControlsEnabled; }
    void EnableSingleTouch() { _areSingleTouchEnabled = true; }
    void DisableSingleTouch() { _areSingleTouchEnabled = false; }

    /// The objects at a point of the screen.
    struct Selection {
        Ref<SceneObject> target;
        /// The target or the ground, at the height of the player's muzzle.
        Vec3 location{0};
        Vec3 groundPosition{0};
        /// From the player to the ground position.
        Vec3 direction{0};
        bool hasValidNavPoint = false;
    };
    Selection FindTargetAndLocation(const Vec2& screenPosition) const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    struct TouchHistory {
        /// In real time.
        double _time;
        Vec2 _position;
    };

    void OnCinematic(const CinematicEvent& event);
    bool IsListening() const;
    bool IsTakenByUI(std::span<const TouchWrapper> touches);
    void HandleSingleTouch(const TouchWrapper& touch);
    void HandleTwoFingers(const TouchWrapper& first, const TouchWrapper& second) const;
    void StartSingleTouch(const TouchWrapper& touch);
    void UpdateSingleTouch(const TouchWrapper& touch);
    void RaiseLongPress(const TouchWrapper& touch);
    void EndSingleTouch(const TouchWrapper& touch);
    void RaiseTap(const TouchWrapper& touch, const Selection& selection);
    void RaiseFlick(const TouchWrapper& touch) const;
    template <class Event>
    void RaiseTwoFingers(const TouchWrapper& first, const TouchWrapper& second) const;
    SceneObject* FindTarget(const CastHit& hit) const;
    /// Squared, on the ground plane.
    float GetDistanceToPlayer(const Selection& selection) const;

    bool _areControlsEnabled = true;
    bool _areSingleTouchEnabled = true;
    Ref<SceneObject> _muzzleTransform;
    /// Touches are ignored until one ends.
    bool _touchStartOverUI = false;
    std::optional<double> _lastTapTime;

    // The single touch
    int32_t _firstFingerID = 0;
    double _singleTouchStartTime = 0;
    int _singleTouchStartFrame = 0;
    bool _longPressStarted = false;
    bool _touchStartedOnPlayer = false;
    bool _playerLongPressStarted = false;
    /// The finger has started to drag the joystick, which handles the touch from then on.
    bool isOnJoystick = false;
    /// The newest first.
    std::deque<TouchHistory> _touchHistory;
};

}  // namespace game
