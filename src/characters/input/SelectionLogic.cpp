/*
 * Turns the touches of each frame into gestures in the world: taps, double taps, long presses,
 * drags from the player, flicks and two-finger moves. OnFrame drops touches while the controls are
 * off or the UI holds them, then passes one finger or two to a handler, which casts rays to find
 * target and ground and raises events. The state of a single touch is reset when it begins and
 * read until it ends. The layer masks, the touch limit and the highlighted objects are shared by
 * all instances, while the switch for the controls belongs to each.
 */
#include "characters/input/SelectionLogic.h"

#include "characters/cinematics/Cinematic.h"
#include "characters/control/Controller.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/GlobalBalanceData.h"
#include "characters/input/JoystickController.h"
#include "characters/input/TouchController.h"
#include "characters/interaction/InteractableComponent.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/props/MeshClick.h"
#include "engine/base/Describe.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/events/UIEvents.h"
#include "realtime/Replication.h"
#include "shell/boot/GameStateManager.h"
#include "shell/events/EventManager.h"
#include "shell/settings/GameVars.h"
#include "shell/util/geometry/GeometryUtils.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/framework/stack/GuideHooks.h"

namespace game {

DESCRIBE_MEMBERS(SelectionLogic, fingerRadius)

namespace {

constexpr float kRayLength = 200;
/// A flick is measured over at most the last kLongestFlick seconds, and ignored below kSlowestFlick.
constexpr double kLongestFlick = 1.5;
constexpr float kSlowestFlick = 0.2f;

// Besides the shared copy, a fresh one is built in EnablePlayerSelectionControls to read the
// default masks from.
struct SharedSettings {
    uint32_t characterLayers = GetLayerMask({"Enemy", "Player", "Interactable"});
    uint32_t groundLayers = GetLayerMask({"Ground"});
    int maxTouches = SelectionLogic::DEFAULT_MAX_TOUCHES;
};
Global<SharedSettings> shared;

bool HasBegun(const TouchWrapper& touch) {
    return touch.phase == TouchPhase::Began;
}

bool HasEnded(const TouchWrapper& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
}

float SelfSelectRadiusSq() {
    return GameUtils::Square(GlobalBalanceData::Instance().selfSelectRadius);
}

bool IsAnythingHighlighted() {
    return std::ranges::any_of(SelectionLogic::HighlightedObjects(), [](const auto& object) { return bool(object); });
}

/// True if the tutorial highlights objects, and this is none of them.
bool IsBlockedByTutorial(const SceneObject* object) {
    if (!IsAnythingHighlighted()) return false;
    return !object || std::ranges::count(SelectionLogic::HighlightedObjects(), object, &Ref<SceneObject>::Get) == 0;
}

// While something is highlighted, an event needs a highlighted target to get out. Events not
// derived from TouchEvent count as having no target, so a highlight holds them back.
template <class Event>
void RaiseEvent(const Event& event) {
    const SceneObject* target = nullptr;
    if constexpr (std::derived_from<Event, TouchEvent>) target = event.target.Get();
    if (!IsBlockedByTutorial(target)) EventManager::Raise(event);
}

void Fill(FingerEvent& finger, const SelectionLogic::Selection& selection, bool withTarget) {
    if (withTarget) {
        finger.target = selection.target;
        finger.position = selection.target ? selection.target->GetPosition() : selection.location;
    }
    finger.direction = selection.direction;
    finger.groundPosition = selection.groundPosition;
}

// The requires checks are settled at compile time, so an event type without one of these fields
// still compiles and the field is just skipped.
template <class Event>
Event MakeEvent(const TouchWrapper& touch, const SelectionLogic::Selection& selection) {
    Event event(Vec3(touch.position, 0));
    Fill(event, selection, true);
    if constexpr (requires { event.hasValidNavPoint; }) event.hasValidNavPoint = selection.hasValidNavPoint;
    if constexpr (requires { event.deltaPosition; }) event.deltaPosition = Vec3(touch.deltaPosition, 0);
    return event;
}

}  // namespace

uint32_t& SelectionLogic::CharacterLayerMask() {
    return shared->characterLayers;
}

uint32_t& SelectionLogic::GroundLayerMask() {
    return shared->groundLayers;
}

std::vector<Ref<SceneObject>>& SelectionLogic::HighlightedObjects() {
    static Global<std::vector<Ref<SceneObject>>> objects;
    return *objects;
}

int& SelectionLogic::MaxTouches() {
    return shared->maxTouches;
}

// Resets the masks for all controllers, including changes made through the references returned
// above, but switches on the controls of this one alone.
void SelectionLogic::EnablePlayerSelectionControls() {
    const SharedSettings defaults;
    CharacterLayerMask() = defaults.characterLayers;
    GroundLayerMask() = defaults.groundLayers;
    _areControlsEnabled = true;
}

void SelectionLogic::DisablePlayerSelectionControls() {
    CharacterLayerMask() = 0;
    GroundLayerMask() = 0;
    _areControlsEnabled = false;
}

void SelectionLogic::OnCreated() {
    EnablePlayerSelectionControls();
}

void SelectionLogic::OnEnabled() {
    // A cinematic may have sent its event before this listener was added, so the switches of a
    // running one are applied here.
    if (const auto* switches = Cinematic::GetCurrentCinematicSwitches()) OnCinematic({.switches = *switches});
    EventManager::AddListener(this, &SelectionLogic::OnCinematic);
}

void SelectionLogic::OnStarted() {
    const auto* controller = GetSceneObject().Get<Controller>();
    // Without a controller the object itself stands in for the muzzle, so the height that
    // FindTargetAndLocation adds is zero.
    _muzzleTransform =
        controller ? GameUtils::SearchHierarchyForBone(controller->SkinnedRigPrefab(), "muzzle") : &GetSceneObject();
}

void SelectionLogic::OnDisabled() {
    EventManager::RemoveListener(this, &SelectionLogic::OnCinematic);
}

void SelectionLogic::OnCinematic(const CinematicEvent& event) {
    // Holds for the start and the end alike: a cinematic that lets the player navigate changes
    // nothing here.
    if (event.switches.AllowPlayerNavigation) return;
    if (event.type == CinematicEvent::eType::starting) DisablePlayerSelectionControls();
    else EnablePlayerSelectionControls();
}

void SelectionLogic::OnFrame() {
    if (!IsListening()) return;
    // A copy, since a listener may destroy the controller.
    const std::vector active = TouchController::Instance()->ActiveTouches();
    // A limit of 1 ignores a second finger and 0 ignores them all. A negative limit is raised to 0
    // before the cast, which would otherwise make it a huge number and let every touch through.
    const auto touches = std::span(active).first(std::min(active.size(), size_t(std::max(MaxTouches(), 0))));
    if (IsTakenByUI(touches)) return;
    if (touches.size() >= 2) HandleTwoFingers(touches[0], touches[1]);
    else if (touches.size() == 1 && _areSingleTouchEnabled) HandleSingleTouch(touches[0]);
}

// In a networked game a controller listens if the local player instantiated it; otherwise one
// finger would also steer the characters of other players.
bool SelectionLogic::IsListening() const {
    if (!_areControlsEnabled || GameVars::paused() || !TouchController::Instance()) return false;
    if (!GameStateManager::HasLumoxGame() || Replication::IsLocalGame()) return true;
    const auto* view = GetSceneObject().Get<ReplicationView>();
    return view && view->instantiatorPlayer() == Replication::LocalPlayer();
}

// A touch that began over the UI is swallowed until a finger lifts, that frame included, since the
// flag is cleared but true is still returned. The first check also holds for an empty list, so the
// flag falls once no finger is down.
bool SelectionLogic::IsTakenByUI(std::span<const TouchWrapper> touches) {
    // If a touch has opened a screen that disables the controls, its end was missed.
    if (std::ranges::all_of(touches, HasBegun)) _touchStartOverUI = false;
    if (_touchStartOverUI) {
        _touchStartOverUI = std::ranges::none_of(touches, HasEnded);
        return true;
    }
    // The joystick's area lets taps through to the world.
    _touchStartOverUI = std::ranges::any_of(touches, HasBegun) && UIEvents::IsOverUI() && !IsAnythingHighlighted() &&
                        !JoystickController::IsTouchEnable();
    return _touchStartOverUI;
}

// One finger

void SelectionLogic::HandleSingleTouch(const TouchWrapper& touch) {
    if (HasBegun(touch)) StartSingleTouch(touch);
    // Stays set until the next touch begins, because the joystick may already be released when the
    // end of the touch is handled here. It must come after StartSingleTouch, which clears it.
    if (const auto* joystick = JoystickController::Instance(); joystick && joystick->IsPressed()) isOnJoystick = true;

    if (HasEnded(touch)) return EndSingleTouch(touch);
    // If the first finger lifts and another stays down, the id differs and the remaining finger
    // raises no updates.
    if (touch.fingerId == _firstFingerID && !isOnJoystick && !GetGuideHooks().stopLongPressInMove())
        UpdateSingleTouch(touch);
}

void SelectionLogic::StartSingleTouch(const TouchWrapper& touch) {
    _firstFingerID = touch.fingerId;
    _singleTouchStartTime = GetClock().time;
    _singleTouchStartFrame = GetClock().frame;
    _longPressStarted = _playerLongPressStarted = isOnJoystick = false;
    const Selection selection = FindTargetAndLocation(touch.position);
    // Kept for the whole touch, as it decides whether a long press turns into a drag from the
    // player or into plain touch updates. Both sides of the comparison are squared.
    _touchStartedOnPlayer = selection.hasValidNavPoint && GetDistanceToPlayer(selection) < SelfSelectRadiusSq();
}

// Until TapLength has passed the touch may still be a tap, so only its history is gathered. The
// newest sample is in front, and at most TOUCH_HISTORY_LENGTH - 1 of them remain after a call.
void SelectionLogic::UpdateSingleTouch(const TouchWrapper& touch) {
    if (GetClock().time - _singleTouchStartTime >= TapLength) RaiseLongPress(touch);
    _touchHistory.push_front({GetClock().RealTime(), touch.position});
    if (_touchHistory.size() >= TOUCH_HISTORY_LENGTH) _touchHistory.pop_back();
}

// Raises at most one event per frame. The first call gives the start; later ones give updates,
// unless the touch began on the player. Then nothing is raised until the finger leaves the select
// radius, which starts the drag, and from there on it gives drag updates even if the finger comes
// back.
void SelectionLogic::RaiseLongPress(const TouchWrapper& touch) {
    const Selection selection = FindTargetAndLocation(touch.position);
    if (!_longPressStarted) {
        _longPressStarted = true;
        RaiseEvent(MakeEvent<TouchStartEvent>(touch, selection));
    } else if (!_touchStartedOnPlayer) {
        RaiseEvent(MakeEvent<TouchUpdateEvent>(touch, selection));
    } else if (_playerLongPressStarted) {
        RaiseEvent(MakeEvent<DragFromPlayerGestureUpdateEvent>(touch, selection));
    } else if (GetDistanceToPlayer(selection) > SelfSelectRadiusSq()) {
        _playerLongPressStarted = true;
        RaiseEvent(MakeEvent<DragFromPlayerGestureStartEvent>(touch, selection));
    }
}

// A short touch may tap, a long one may end a drag from the player, and TouchEndEvent follows in
// both cases. The history is cleared last: RaiseFlick still reads it, and the next touch must not
// measure from this one.
void SelectionLogic::EndSingleTouch(const TouchWrapper& touch) {
    const Selection selection = FindTargetAndLocation(touch.position);
    // On a slow device, the very next frame may come later than the length of a tap.
    const bool hasNoFrameBetween = GetClock().frame <= _singleTouchStartFrame + 1;
    if (hasNoFrameBetween || GetClock().time - _singleTouchStartTime < TapLength) {
        if (!isOnJoystick) RaiseTap(touch, selection);
    } else if (std::exchange(_touchStartedOnPlayer, false)) {
        RaiseEvent(MakeEvent<DragFromPlayerGestureEndEvent>(touch, selection));
    }
    RaiseEvent(MakeEvent<TouchEndEvent>(touch, selection));
    if (!isOnJoystick) RaiseFlick(touch);
    _touchHistory.clear();
}

void SelectionLogic::RaiseTap(const TouchWrapper& touch, const Selection& selection) {
    const double now = GetClock().time;
    // A double tap leaves _lastTapTime alone, so time counts from the first tap. If
    // DoubleTapLength were 0.5, taps at 0, 0.3 and 0.4 seconds would give a tap and two double
    // taps, and one at 0.6 a tap again.
    if (!_lastTapTime || now - *_lastTapTime > DoubleTapLength) {
        _lastTapTime = now;
        return RaiseEvent(MakeEvent<TapEvent>(touch, selection));
    }
    auto event = MakeEvent<DoubleTapEvent>(touch, selection);
    // Replaces the ground point under the finger by the selection's location, which is the
    // target's own place if there is a target.
    event.groundPosition = selection.location;
    RaiseEvent(event);
}

void SelectionLogic::RaiseFlick(const TouchWrapper& touch) const {
    double span = 0;
    Vec2 start = touch.position;
    // Walks from the newest sample to older ones, and the one that reaches the limit is still
    // used. Samples at 10.0, 9.9 and 9.8 seconds span 0.2; with a start at x = 100 and an end at x
    // = 300 the result is (100 - 300) * 0.2 = -40. With fewer than two samples the span is 0, so
    // no flick is raised.
    for (const TouchHistory& sample : _touchHistory) {
        span = _touchHistory.front()._time - sample._time;
        start = sample._position;
        if (span >= kLongestFlick) break;
    }
    // Not a speed, but the vector back to the start multiplied by the duration. Listeners rely on that.
    const Vec2 velocity = (start - touch.position) * float(span);
    if (glm::length(velocity) > kSlowestFlick) RaiseEvent(FlickEvent(Vec3(touch.position, 0), Vec3(velocity, 0)));
}

// Two fingers

template <class Event>
void SelectionLogic::RaiseTwoFingers(const TouchWrapper& first, const TouchWrapper& second) const {
    Event event(Vec3(first.position, 0), Vec3(second.position, 0));
    for (FingerEvent* finger : {&event.finger1, &event.finger2, &event.center}) {
        const Selection selection = FindTargetAndLocation(Vec2(finger->screenPosition));
        // Target and position are filled in if the point can be walked to, while direction and
        // ground position are set regardless.
        Fill(*finger, selection, selection.hasValidNavPoint);
    }
    RaiseEvent(event);
}

void SelectionLogic::HandleTwoFingers(const TouchWrapper& first, const TouchWrapper& second) const {
    // A frame in which a finger begins raises the start and then an update, or the end if the
    // other finger lifts in that same frame.
    if (HasBegun(first) || HasBegun(second)) RaiseTwoFingers<TwoFingerTouchStartEvent>(first, second);
    if (HasEnded(first) || HasEnded(second)) RaiseTwoFingers<TwoFingerTouchEndEvent>(first, second);
    else RaiseTwoFingers<TwoFingerTouchUpdateEvent>(first, second);
}

// Objects under a finger

float SelectionLogic::GetDistanceToPlayer(const Selection& selection) const {
    // The squared distance, ignoring height, so callers must compare it with a squared radius: 3
    // units away gives 9.
    return GameUtils::GetDistSqXZ(selection.groundPosition, GetSceneObject().GetPosition());
}

SelectionLogic::Selection SelectionLogic::FindTargetAndLocation(const Vec2& screenPosition) const {
    Selection selection;
    const Camera* camera = Camera::GetMain();
    if (!camera) return selection;
    const Ray ray = camera->GetScreenRay(screenPosition);
    const Vec3 player = GetSceneObject().GetPosition();
    const auto cast = [&](uint32_t layers) {
        return Cast{.ray = ray, .distance = kRayLength, .layers = layers}.FindFirst();
    };

    const auto hit = cast(CharacterLayerMask() | GroundLayerMask());
    if (!hit) {
        // With nothing hit, the ray is cut with the horizontal plane at the player's height: from
        // y = 10 down to 0 with a direction of -0.5 the distance is 20. A level ray divides by
        // zero and a plane behind the camera gives a negative distance; both leave the selection
        // empty. No target or valid nav point is set on this path.
        const float distance = (player.y - ray.origin.y) / ray.direction.y;
        if (!std::isfinite(distance) || distance <= 0) return selection;
        selection.groundPosition = ray.origin + ray.direction * distance;
        selection.direction = Normalize(selection.groundPosition - player);
        return selection;
    }
    // A second cast is needed because the first one may have stopped at a character, while this
    // looks for the ground behind it.
    if (const auto ground = cast(GroundLayerMask())) selection.groundPosition = ground->point;
    selection.target = FindTarget(*hit);
    selection.location = selection.target ? selection.target->GetPosition() : selection.groundPosition;
    if (_muzzleTransform) {
        // Lifts the location by the muzzle's height above the player's origin. The direction is
        // still taken from the ground point, and the nav mesh check below uses the lifted
        // location.
        selection.location.y += _muzzleTransform->GetPosition().y - player.y;
        selection.direction = Normalize(selection.groundPosition - player);
    }
    selection.hasValidNavPoint = AStarPathfindingUtils::IsPointOnNavMeshOptimized(selection.location);
    return selection;
}

SceneObject* SelectionLogic::FindTarget(const CastHit& hit) const {
    SceneObject* object = &hit.collider->GetSceneObject();
    // Comes before the layer check, so a clickable mesh on the ground layer can be picked too. One
    // that the tutorial blocks goes on to the checks below.
    if (object->Get<MeshClick>() && !IsBlockedByTutorial(object)) return object;
    if (object->GetLayer() == FindLayer("Ground")) return nullptr;
    if (PlayerManager::IsPlayer(object) || object->Get<Selectable>()) return object;

    // Forgives a finger that narrowly misses: the enemy whose origin is nearest to the hit point,
    // among those within fingerRadius, is taken. If that one is not Selectable the result is null,
    // and the next nearest is not tried.
    const auto near = FindColliders(hit.point, fingerRadius, GetLayerMask({"Enemy"}));
    const auto nearest = std::ranges::min_element(near, {}, [&](const Collider* collider) {
        return GameUtils::GetDistSq(collider->GetSceneObject().GetPosition(), hit.point);
    });
    if (nearest == near.end()) return nullptr;
    object = &(*nearest)->GetSceneObject();
    return object->Get<Selectable>() ? object : nullptr;
}

}  // namespace game
