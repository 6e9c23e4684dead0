#pragma once

#include "characters/interaction/AnimatedInteractableComponent.h"

namespace game {

ENUM(eSwitchSide, LeftDown = 0, RightUp)
ENUM(eSwitchType, Floor = 0, Wall)

/// A lever that flips at each use. The character pushes or pulls it, by the side on which both are.
class SwitchComponent : public AnimatedInteractableComponent {
    DESCRIBE(SwitchComponent, AnimatedInteractableComponent)
public:
    using eSide = eSwitchSide;
    using eSwitchType = game::eSwitchType;

    Ref<SceneObject> leftPoint;
    Ref<SceneObject> rightPoint;
    eSide currentSide = eSide::LeftDown;
    eSwitchType switchType = eSwitchType::Floor;

    void Interact(SceneObject* player) override;
    void FinishInteract() override;
    std::string GetInteractionPointsPrefab() const override;
    void OnCreated() override;

private:
    eSide GetSideOf(const Vec3& position) const;
    eInteractVariety ChooseAnimation(const SceneObject& player) const;
};

}  // namespace game
