#pragma once

#include "features/alliance/AllianceDungeon.h"
#include "features/alliance/AllianceScreen.h"

namespace game {

/// Unlocks a scene with the alliance's funds. The parameter is a table with "data", the scene, and optionally
/// "callback", an Action that runs after a success.
class AllianceCopyOpenController : public AllianceScreen {
    DESCRIBE(AllianceCopyOpenController, AllianceScreen)
public:
    Ref<Label> CostLabel;

    void OnUnlockBtnClick();

    Task OnAddToStack() override;

private:
    std::shared_ptr<AllianceCopyInfo> mData;
};

/// Shows the cost of the dungeon's next level. The parameter is an AllianceCopyCost. The server doesn't support the
/// level-up yet.
class AllianceCopyLevelUpController : public AllianceScreen {
    DESCRIBE(AllianceCopyLevelUpController, AllianceScreen)
public:
    Ref<Label> CostLabel;
    Ref<Button> LevelUpBtn;

    void OnLevelUpBtnClick();

    Task OnAddToStack() override;
};

/// Asks whether to reset the scene in the parameter. The reset isn't available to players yet.
class AllianceCopyResetController : public AllianceScreen {
    DESCRIBE(AllianceCopyResetController, AllianceScreen)
public:
    Ref<Label> TitleLabel;

    Task OnAddToStack() override;
};

}  // namespace game
