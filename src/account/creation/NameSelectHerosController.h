#pragma once

#include "ui/framework/stack/UIController.h"

namespace engine {
class BoxCollider;
class Label;
}  // namespace engine

namespace game {

/// Shows the five playable heroes. If the parameter has the player's current "role", selecting a hero offers to change
/// to it for diamonds. Otherwise it opens the creation screen.
class NameSelectHerosController : public UIController {
    DESCRIBE(NameSelectHerosController, UIController)
public:
    Ref<SceneObject> TransferRoleRoot;
    Ref<SceneObject> SelectRoleTip;
    // These lists have an entry for each slot.
    std::vector<Ref<SceneObject>> TransferRoleBtns;
    std::vector<Ref<SceneObject>> CurrentRoles;
    std::vector<Ref<BoxCollider>> Colliders;
    /// The parent of each label is the object that shows the cost.
    std::vector<Ref<Label>> TransferCostLabels;
    Ref<Label> ResidueTransferNumLabel;

    /// The slot of a hero, counted from 1; 0 if players can't choose this one.
    static int32_t FindRole(std::string_view characterId);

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

    /// The slot of the player's hero, counted from 1; 0 if the player has no character.
    int32_t CurrentRoleIndex = 0;
    int32_t Cost = 0;
};

}  // namespace game
