#pragma once

#include "combat/sync/CombatSyncEvents.h"
#include "core/runtime/Collections.h"
#include "engine/scene/SceneObject.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

#include <array>

namespace game {

/// Slides a row of objects: each starts with the position and size of the previous one, and moves to its own.
class ZVCombatMoveIconProgress : public Component {
    DESCRIBE(ZVCombatMoveIconProgress, Component)
public:
    /// The first one only marks where the second comes from.
    std::vector<Ref<SceneObject>> listGO;
    Delegate<void()> onTweenEnd;

    bool IsMoving() const { return isMove; }
    void Move(float moveTime);
    void AnimationEnd();

private:
    struct Place {
        Vec3 position;
        Vec3 scale;
    };

    std::vector<Place> homes;
    bool isMove = false;
};

/// The portraits of the fighter whose turn it is and of the next two. Changes slide by one after the other.
class TurnOrderTrack : public Component {
    DESCRIBE(TurnOrderTrack, Component)
public:
    /// Each of these three has a child "TeamColor".
    Ref<ZVIconMaskHelper> CurrentActionPortrait, ReadyActionPortrait, ThreeActionPortrait;
    /// The fighter that has just had its turn.
    Ref<ZVIconMaskHelper> BackActionPortrait;
    Ref<ZVCombatMoveIconProgress> moveIconProgress;
    /// Optional.
    Ref<ZVCombatMoveIconProgress> bgIconProgress;

    /// Only the first call with any fighters counts.
    void InitActionOrder(CombatCharacterList fighters);
    /// Moves on to the fighter after this one. Defeated fighters aren't shown.
    void Advance(const CombatCharacterPtr& fighter);
    /// It is this fighter's turn. After a resume, the order begins anywhere.
    void BeginWith(const CombatCharacterPtr& fighter);

private:
    using Front = std::array<CombatCharacterPtr, 3>;

    void QueueChange();
    void ShowNextChange();

    CombatCharacterList order;
    QZ::Collections::Queue<Front> waitingChanges;
};

}  // namespace game
