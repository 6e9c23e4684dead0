#pragma once

#include "characters/control/Controller.h"
#include "characters/state/CharacterState.h"
#include "engine/base/Delegate.h"
#include "realtime/replication/IOwnerCallsOnly.h"

namespace engine {
class Material;
class StateMachine;
}  // namespace engine

namespace game {

class ConditionComponent;
class EnemyController;
class MoveController;
struct ActivateBuffEvent;
struct CinematicEvent;
struct SpawnEndedEvent;

/// The spawner location that has spawned an enemy. Implementations must be Tracked.
class ISpawnerLocation {
public:
    /// The enemies of all locations of its spawner.
    virtual std::vector<EnemyController*> GetSpawnerEnemies() const = 0;

protected:
    ~ISpawnerLocation() = default;
};

/// An NPC or monster (template "EnemyCharacter"). It builds the character from a model and runs the model's AI graph,
/// whose actions call back here. Only the client that owns the character decides for it.
class EnemyController : public Controller, public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(EnemyController, Controller)
public:
    static constexpr std::string_view kPeerMethods =
        "SetBestTargetRPC, ClearBestTargetRPC, CastAbilityRPC, FinishAbilityRPC, ApplyAbilityRPC, EndAbilityRPC, "
        "InterruptAbilityRPC, StartPreparingToCastRPC, FinishAbilityAnimationRPC";

    /// Raised by each SetAIAwake(true), even if the AI was awake.
    Delegate<void(EnemyController&)> onAiStarted;
    Delegate<void(EnemyController&)> onDestroy;
    float fadeLength = 1;
    /// The ability that the AI graph has chosen.
    Ref<IAbility> SelectedAbility;

    /// Builds the character. After a failure, which is logged, the character stays incomplete.
    virtual void OnSpawn(CharacterModel* characterModel, ISpawnerLocation* parentSpawnerLoc = nullptr,
                         int spawnAnimationIndex = -1, bool playEffect = false);
    /// Gives the character back to its pool and destroys the object.
    void Destroy();

    ISpawnerLocation* ParentSpawnerLoc() const { return _parentSpawnerLoc.Get(); }
    /// The role that the scene has given it: "func", "guard", "w_boss" and so on.
    const std::string& Role() const { return _role; }
    void SetRole(std::string role);
    /// The object's name at the first call.
    const std::string& Name();
    /// Shows the name that the scene's tables give to this role and object name.
    void SetNpcName(const std::string& sceneName);
    /// Makes the character dance during the player's boosts.
    void SetNpcAction();

    /// The object with the character's animator; null before the spawn.
    SceneObject* Body() const;
    bool IsBodyActive() const;
    void AppearBody();
    void DisAppearBody();
    /// AppearBody with an effect.
    void DoAppearingWay();
    void StopParticle() {}

    // For the AI graph
    void SetAIAwake(bool isAwake);
    bool IsLocallyOwned() const;
    bool CanThink() const;
    bool CanMove() const;
    bool CanFireAbilityOn(IAbility& ability, SceneObject* target, const std::optional<Vec3>& position) override;
    bool IsTargetValid(const SceneObject* target) const { return target != nullptr; }
    SceneObject* AttackTarget() const;
    void SetAttackTarget(SceneObject* target);
    void MoveToPosition(const Vec3& position);
    void Stop();
    void SetCharacterState(eCampaignCharacterState state);

    /// The AI's preferred target. A change raises TargetChangedEvent.
    SceneObject* BestTarget() const { return _bestTarget.Get(); }
    void SetBestTarget(SceneObject* target);
    void SetBestTargetRPC(ViewId viewId);
    void ClearBestTargetRPC();
    SceneObject* GetNearestTargetWithinDetectionArea() const;
    /// Finds a point from which the location can be shot at. If there is none, returns false and the own position.
    bool GetBestRangedPosition(const Vec3& targetLocation, Vec3& bestTarget) const;
    /// A nearby point at some distance from the location, or the character's own position.
    Vec3 GetBestPatrolPosition(const Vec3& targetLocation) const;
    Vec3 GetBestEscapePosition() const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    Vec3 GetPosition() const { return GetSceneObject().GetPosition(); }
    float GetAttackRange() const;
    void BuildCharacter(int spawnAnimationIndex, bool playEffect);
    void PrepareDeathMaterial();
    void CleanupMaterials();
    /// Restarts or stops the model's AI graph.
    void RunGraph(bool run);

    void OnSpawnAnimationEnded(const SpawnEndedEvent& event);
    void OnCinematicEvent(const CinematicEvent& event);
    Task WatchForBestTarget();
    void UpdateBestTarget();
    SceneObject* FindTargetOfAllies() const;
    void SetBestTargetFromRPC(SceneObject* target);
    void RaiseTargetChanged(SceneObject* newTarget, SceneObject* previousTarget) const;
    void OnTargetDeath(SceneObject* killer, bool isForcedKill);
    void OnTargetChanged(SceneObject* newAttackTarget);

    void OnActivateBuffListener(const ActivateBuffEvent& event);
    void StartDancing();
    Task Dance();
    void PlayDanceFX(bool isPlay);

    std::string _role;
    std::string _cachedName;
    Ref<ISpawnerLocation> _parentSpawnerLoc;
    Ref<ConditionComponent> _conditionComponent;
    /// Enabled while the AI is awake.
    Ref<StateMachine> _fsm;
    Ref<SceneObject> _bestTarget;
    TaskHandle bestTargetTask;

    Ref<Renderer> _renderer;
    Ref<Material> _originalMaterial;
    /// A copy of the material whose shader can fade out.
    Ref<Material> _deathMaterial;

    /// True if the character dances during the player's boosts. The current boost ends at movementExpireTime, in server
    /// time.
    bool movementValid = false;
    int32_t movementExpireTime = 0;
    bool isActiveDanceFX = false;
    TaskHandle danceTask;
};

namespace EnemyManager {
/// All enabled controllers. Copy the list for a loop that may spawn or disable some.
const std::vector<Ref<EnemyController>>& sEnemyControllers();
}  // namespace EnemyManager

}  // namespace game
