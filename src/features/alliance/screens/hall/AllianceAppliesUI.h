/*
 * Declares the screen of applications, its scrolling list and the cell that shows and answers one
 * application. The list fills and cleans its cells through the two overrides, and a cell keeps its
 * application for its buttons.
 */
#pragma once

#include "engine/ui/widgets/Sprite.h"
#include "features/alliance/AllianceScreen.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

class ApplyDynamicCellController : public DynamicCellController<std::shared_ptr<AllianceApply>> {
    DESCRIBE(ApplyDynamicCellController, DynamicCellController<std::shared_ptr<AllianceApply>>)
public:
    Ref<Label> nameLabel;
    Ref<Label> levelLabel;
    Ref<Label> donateDegreeLabel;
    Ref<Sprite> raceSprite;

    void Fill(const std::shared_ptr<AllianceApply>& apply) override;
    void Clean() override;
    void OnAcceptButtonClick();
    void OnRejectButtonClick();

private:
    // Null while the cell is empty. Shared, so the cell can still use it if the list's data is
    // replaced.
    std::shared_ptr<AllianceApply> mApply;
};

class ApplyDynamicScroll : public DynamicGridScroll<ApplyDynamicCellController> {
    DESCRIBE(ApplyDynamicScroll, DynamicGridScroll<ApplyDynamicCellController>)
};

/// The list of players who want to join.
class AllianceAppliesUI : public AllianceScreen {
    DESCRIBE(AllianceAppliesUI, AllianceScreen)
public:
    Ref<ApplyDynamicScroll> scroll;
    Ref<Label> sumLabel;

    void OnFocus() override;

private:
    void ShowApplications();
    // Updates the shared member count and shows nothing itself.
    void CountMembers();
};

}  // namespace game
