#pragma once

#include "features/alliance/screens/AllianceScreen.h"

namespace game {

/// Unlocks a scene from the alliance's funds. Its parameter holds the scene as "data", and may hold an Action as
/// "callback", which runs after a success.
class AllianceCopyOpenController : public AllianceScreen {
    DESCRIBE(AllianceCopyOpenController, AllianceScreen)
public:
    Ref<Label> CostLabel;

    void OnUnlockBtnClick();

    Task OnAddToStack() override;

private:
    std::shared_ptr<AllianceCopyInfo> mData;
};

/// Shows the AllianceCopyCost of a dungeon's next level. The server has no request for raising it yet.
class AllianceCopyLevelUpController : public AllianceScreen {
    DESCRIBE(AllianceCopyLevelUpController, AllianceScreen)
public:
    Ref<Label> CostLabel;
    Ref<Button> LevelUpBtn;

    void OnLevelUpBtnClick();

    Task OnAddToStack() override;
};

/// Names the scene of its parameter in the question whether to reset it. Resetting isn't open to players yet.
class AllianceCopyResetController : public AllianceScreen {
    DESCRIBE(AllianceCopyResetController, AllianceScreen)
public:
    Ref<Label> TitleLabel;

    Task OnAddToStack() override;
};

}  // namespace game
