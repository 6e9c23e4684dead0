/*
 * Declares the list through which a player outside an alliance searches for one and applies. The
 * screen hands items to a scroll, whose cells each show one alliance together with buttons to
 * apply and to cancel. Listeners for the alliance list and for the player's own account cover the
 * two ways in which the screen can change: new results, and a change in membership.
 */
#pragma once

#include "engine/ui/controls/TextInput.h"
#include "features/alliance/AllianceScreen.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

/// An alliance to which the player can apply.
class AllianceItemDynamicCellController : public DynamicCellController<std::shared_ptr<AllianceItem>> {
    DESCRIBE(AllianceItemDynamicCellController, DynamicCellController<std::shared_ptr<AllianceItem>>)
public:
    Ref<Label> nameLabel;
    Ref<Label> ownerLabel;
    Ref<Label> levelLabel;
    Ref<Label> populationLabel;
    Ref<Button> applyButton;
    Ref<Button> cancelButton;

    void Fill(const std::shared_ptr<AllianceItem>& item) override;
    void Clean() override;
    void OnApplyButtonClick();
    void OnCancelButtonClick();

private:
    void FillApply();

    // Shared ownership keeps the item alive while the cell refers to it, even if the list has
    // dropped it.
    std::shared_ptr<AllianceItem> mItem;
};

class AllianceItemDynamicScroll : public DynamicGridScroll<AllianceItemDynamicCellController> {
    DESCRIBE(AllianceItemDynamicScroll, DynamicGridScroll<AllianceItemDynamicCellController>)
};

/// Lets a player without an alliance find one and apply. When the player has joined, the hall is opened instead.
class AllianceListUI : public AllianceScreen {
    DESCRIBE(AllianceListUI, AllianceScreen)
public:
    Ref<AllianceItemDynamicScroll> scroll;
    Ref<TextInput> searchInput;
    Ref<SceneObject> emptyHint;

    void OnCreateButtonClick() { OpenView("AllianceCreateUI"); }
    void OnSearchButtonClick();

    bool IsFullscreen() const override { return true; }
    void OnFocus() override;

protected:
    // Overridden because the visitor has no alliance yet.
    bool IsForMembersOnly() const override { return false; }

private:
    void OnAllianceListListener();
    void OnAllianceAccountListener();
};

}  // namespace game
