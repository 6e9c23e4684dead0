#pragma once

#include "ui/framework/stack/UIController.h"

namespace engine {
class BoxCollider;
class Label;
}  // namespace engine

namespace game {

/// Shows the five playable heroes. A press leads to the creation screen or, if the screen was opened with the "role"
/// that the player has now, offers to change the hero for diamonds.
class NameSelectHerosController : public UIController {
    DESCRIBE(NameSelectHerosController, UIController)
public:
    Ref<SceneObject> TransferRoleRoot;
    Ref<SceneObject> SelectRoleTip;
    // One for each slot.
    std::vector<Ref<SceneObject>> TransferRoleBtns;
    std::vector<Ref<SceneObject>> CurrentRoles;
    std::vector<Ref<BoxCollider>> Colliders;
    /// Each label's parent is the whole cost display.
    std::vector<Ref<Label>> TransferCostLabels;
    Ref<Label> ResidueTransferNumLabel;

    bool IsTransfer() const { return CurrentRoleIndex > 0; }
    void RefreshCost();
    void PopHeroCreateView(int index);
    void TransferRole(int index);

    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    void OnFocus() override;

private:
    void ShowMode();
    void ChangeHero(int index);

    /// The slot of the player's hero, from 1; 0 for a player without a character.
    int32_t CurrentRoleIndex = 0;
    int32_t Cost = 0;
};

}  // namespace game
