#pragma once

#include "characters/control/EnemyController.h"
#include "characters/interaction/ActionProgressComponent.h"
#include "characters/props/MeshClick.h"
#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/graph/GraphAction.h"
#include "engine/graph/GraphValue.h"
#include "shell/events/GameEvent.h"

namespace game {

class CharacterModel;
class ISpawnerLocation;

/// A treasure box of a campaign scene, which is spawned like a monster.
class BoxController : public EnemyController {
    DESCRIBE(BoxController, EnemyController)
public:
    void OnSpawn(CharacterModel* characterModel, ISpawnerLocation* parentSpawnerLoc = nullptr,
                 int spawnAnimationIndex = -1, bool playEffect = false) override;
};

/// Opens a box after a while, or starts a battle if it turns out to be guarded.
class BoxInteractableComponent : public ActionProgressComponent {
    DESCRIBE(BoxInteractableComponent, ActionProgressComponent)
public:
    /// Seconds.
    static constexpr float MaxProgressTime = 10;

    void StartProgress() override;
    void ProgressFinish() override;
    Task PlayAnimation();

private:
    /// Plays the animation, and takes the box out of the scene if it may be opened. Otherwise it closes again.
    Task OpenInCampaign(Answer<bool> isGranted);

    /// The chance of a guard, in percent.
    float m_MonsterRate = 0;
    bool m_IsCampaign = false;
};

struct RewardChestClickEvent : GameEvent {
    int32_t Index = -1;
};

class RewardChest : public MeshClick {
    DESCRIBE(RewardChest, MeshClick)
public:
    int32_t Index = -1;

    void OnMeshClick(SceneObject& go) override;
};

/// An action for the box's state machine: shows its reward message when the target is near.
class YQ_ShowBoxReward : public GraphAction {
    DESCRIBE(YQ_ShowBoxReward, GraphAction)
public:
    GraphValue<SceneObject*> target;

    void OnEnter() override;
    void OnUpdate() override;

private:
    bool hadTarget = false;
};

}  // namespace game
