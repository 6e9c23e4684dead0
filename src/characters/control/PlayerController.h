#pragma once

#include "characters/control/Controller.h"
#include "characters/control/PlayerReticles.h"
#include "characters/data/CharacterModel.h"
#include "shell/events/TouchEvents.h"

#include <memory>

namespace QZ::Lumox {
class Game;
struct Player;
}  // namespace QZ::Lumox

namespace game {

class AvatarComponent;
class CombatController;
class IMinerMoveController;
class ReplicationView;

/// Loot that players collect by tapping their own character.
class IAutoPickup {
public:
    virtual void AutoPickup(PlayerController& player) = 0;

protected:
    ~IAutoPickup() = default;
};

/// The character of the local player (template "Player"), of another player or of a miner (both "OtherPlayer").
///
/// The local player's character is built when the object is created, with its rig inactive: the scene activates
/// SkinnedRigPrefab when it is ready. The others are built by CreateOtherPlayer.
class PlayerController : public Controller {
    DESCRIBE(PlayerController, Controller)
public:
    static constexpr std::string_view kPeerMethods =
        "CancelPreparingToCastRPC, OnReviveRPC, CastAbilityRPC, FinishAbilityRPC, ApplyAbilityRPC, EndAbilityRPC, "
        "InterruptAbilityRPC, StartPreparingToCastRPC, FinishAbilityAnimationRPC";

    float rangedAttackRange = 14;
    float meleeAttackRange = 2.5f;
    /// For a miner, the user who owns the mine. Set it before the player id.
    int64_t UserId = 0;

    /// Called when the player touches an NPC, and when that contact ends.
    static Delegate<void(const Table&)>& onCollisionOpen();
    static Delegate<void(const std::string&)>& onCollisionExit();

    /// The user id; for a miner, the miner's id.
    int64_t playerUid() const { return _playerUid; }
    void SetPlayerUid(int64_t value);
    bool IsLocal() const;
    /// The character has no health left.
    bool IsDead() const;
    eClass ClassId() const { return _characterClass; }
    eGender Gender() const { return eGender::Male; }
    SceneObject* Pixie() const { return _pixie.Get(); }
    int32_t InitialPlayerIndex() const { return _initialPlayerIndex; }
    /// Null without a real-time session.
    QZ::Lumox::Player* ReplicationPlayer() const;
    /// Null unless the character can be a miner.
    IMinerMoveController* MinerMoveController();

    /// Builds the local player's character, if the view is this controller's.
    void OnViewIdAllocated(ReplicationView* view);
    /// After a failure, which is logged, the character stays incomplete.
    void CreateOtherPlayer(const std::string& characterClass, int64_t userid);
    /// The partition asset of each equipment slot that a user of the current scene has filled.
    static Table GetPartitionsData(int64_t userid);
    /// The pooled variant that already wears the most of these partitions; null if there are none.
    static SceneObject* ChooseBody(const std::vector<SceneObject*>& candidates, const Table& partitions);
    void SetPlayerSpawnLocation(const Vec3& position) { m_SpawnLocation = position; }
    /// Call it once the player is below the scene's root, so that the markers end with the scene.
    void SetInstantiatedParents() { reticles.SetParents(GetSceneObject()); }
    /// Gives the character back to its pool and destroys the object.
    void Destroy();

    bool IsTargetInCombatRange(const SceneObject& target) const;
    bool IsPlayerInDart() const;
    /// True if the NPC offers a function or a dialogue.
    static bool IsFunctionNPC(const std::string& npc_id, const std::string& scene_name);
    /// Once a second, attacks the first enemy in range while the character is idle. It never ends.
    Task FindTarget();

    // Controlling the local player. These do nothing if there is none.
    static void LocalPlayerEnableNavigation();
    static void LocalPlayerDisableNavigation();
    static void LocalPlayerEnableSingleTouch();
    static void LocalPlayerDisableSingleTouch();
    /// Walks to the object, and uses it if it is interactable.
    static void LocalPlayerWalkTo(SceneObject* destination);
    /// Walks a step in the direction of the axes, as the main camera sees it.
    void OnJoystickAxis(const JoystickAxisEvent& evt);
    void DropTarget();
    void AutoPickupLoot();
    static void StopAutoPathMove(bool immediately);

    void UpdateMovementReticle(const std::optional<Vec3>& target) { reticles.ShowMoveTarget(target); }
    void UpdateMoveReticleScale(float scale) { reticles.SetMoveScale(scale); }
    void ShowMoveFailedReticle() { reticles.ShowMoveFailed(); }
    void ShowSelfSelection() { reticles.ShowSelf(GetSceneObject()); }
    void HideSelfSelection() { reticles.HideSelf(); }
    void EnableMoveDirection() { reticles.ShowDirection(); }
    void HideReticles() { reticles.Hide(); }

    /// Until the handler has finished, it gets all gestures first. Ends the previous handler.
    void SetInputHandler(std::shared_ptr<IPlayerInputHandler> handler);
    /// Casts the ability on the attack target.
    void TryAbility(int index);
    // Called by input handlers. They do nothing, since players cast no abilities in scenes.
    bool HasSelfSelectAbility() const { return false; }
    bool HasDragFromSelfAbility() const { return false; }
    bool ShouldContinueAfterInterruptingAbility() const { return false; }
    void StartAbility(int /*index*/, const InputEvent*) {}
    void StartWaitingAbility(int /*index*/) {}
    void CancelWaitingAbility() {}
    void CastWhenWithinRange(int /*index*/, SceneObject* /*castTarget*/, const std::optional<Vec3>&) {}
    SceneObject* FindTargetInRadius(float) const { return nullptr; }
    SceneObject* FindTargetInDirection(const Vec3&, float /*range*/, SceneObject* /*preferredTarget*/,
                                       float /*maxAngle*/) const {
        return nullptr;
    }
    void CancelPreparingToCast(int32_t index);
    void CancelPreparingToCastRPC(int32_t /*index*/) {}
    /// There is no flag to clear, since IsDead reads the character's health.
    void OnReviveRPC() {}
    void OnDeathFinished(SceneObject* who) { engine::Destroy(who); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void BuildLocalCharacter();
    void BuildOtherCharacter(const std::string& characterClass, int64_t userid);
    void OnPlayerLeft(QZ::Lumox::Game& game, QZ::Lumox::Player& player);

    // PlayerController_Input.cpp
    void ListenToInput(bool listen);
    /// Sets the touch limit. True if the event is the local player's and no input handler has consumed it.
    bool Accept(const InputEvent& event, int maxTouches);
    void OnTouchStart(const TouchStartEvent& event);
    void OnTouchUpdate(const TouchUpdateEvent& event);
    void OnTouchEnd(const TouchEndEvent& event);
    void OnTap(const TapEvent& event);
    void OnDragFromPlayerEnd(const DragFromPlayerGestureEndEvent& event);
    /// For gestures that only input handlers use.
    template <class Event>
    void OfferToInputHandler(const Event& event);
    /// The same without changing the touch limit.
    template <class Event>
    void OfferDuringTouch(const Event& event);
    void OnTouchUpdateOrTap(SceneObject* target, const Vec3& groundPosition, bool hasValidNavPoint,
                            bool isTouchUpdateEvent);
    void SelectTarget(SceneObject& target);
    void Attack(SceneObject& enemy);
    /// False if the target is out of range.
    bool TryInteract(SceneObject& target);
    void UpdateAttackReticle(SceneObject* target);
    void OnAttackTargetDeath(SceneObject* killer, bool isForcedKill);
    void UpdateInputHandler();
    void SlowUpdate();

    // Set by the template
    bool _isLocalPlayer = false;
    Ref<SceneObject> _pixie;
    eClass _characterClass = eClass::Barbarian;

    int64_t _playerUid = 0;
    /// The session player who has spawned the object.
    std::optional<uint32_t> replicationPlayerId;
    int32_t _initialPlayerIndex = 0;
    Ref<CombatController> _combatController;
    Ref<IMinerMoveController> _minerMoveController;
    Ref<AvatarComponent> _avatar;
    /// Set until the avatar is dressed, when its silhouette can be set up.
    bool _shouldSetHideColor = false;
    PlayerReticles reticles;
    std::shared_ptr<IPlayerInputHandler> _inputHandler;
};

}  // namespace game
