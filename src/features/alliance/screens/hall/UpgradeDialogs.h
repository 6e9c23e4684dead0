#pragma once

#include "features/alliance/screens/AllianceScreen.h"

namespace game {

/// A dialog that raises one of the alliance's levels from its funds.
class AllianceUpgradeDialog : public AllianceScreen {
    DESCRIBE(AllianceUpgradeDialog, AllianceScreen)
public:
    Ref<Label> costLabel;
    Ref<Label> balanceLabel;
    Ref<Label> currentLevelLabel;
    Ref<Label> nextLevelLabel;

    void OnFocus() override;

protected:
    virtual int32_t GetLevel() const = 0;
    virtual int32_t GetMaxLevel() const = 0;
    /// Of the next level; 0 if it is unknown.
    virtual int32_t GetCost() const = 0;
    /// The id of the warning about a limit that only this kind of level has, or null.
    virtual const char* FindOwnLimit() const { return nullptr; }

    /// False, and tells the player why, if the level can't be raised.
    bool CheckLevelUp() const;

private:
    void OnDetailListener();
};

class AllianceLevelUpUI : public AllianceUpgradeDialog {
    DESCRIBE(AllianceLevelUpUI, AllianceUpgradeDialog)
public:
    void OnLevelUpButtonClick();

protected:
    int32_t GetLevel() const override { return Alliance().Detail->Level; }
    int32_t GetMaxLevel() const override;
    int32_t GetCost() const override;
};

class AllianceTechnologyUpUI : public AllianceUpgradeDialog {
    DESCRIBE(AllianceTechnologyUpUI, AllianceUpgradeDialog)
public:
    void OnTechnologyUpButtonClick();

protected:
    int32_t GetLevel() const override { return Alliance().Detail->TechnologyLevel; }
    int32_t GetMaxLevel() const override;
    int32_t GetCost() const override;
    const char* FindOwnLimit() const override;
};

}  // namespace game
