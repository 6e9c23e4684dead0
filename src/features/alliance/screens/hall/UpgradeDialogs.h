#pragma once

#include "features/alliance/AllianceScreen.h"

namespace game {

/// Base of the dialogs that raise one of the alliance's levels, paid with its funds.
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
    /// The cost of the next level; 0 if unknown.
    virtual int32_t GetCost() const = 0;
    /// The text id of the warning if a limit of this kind of level is reached, otherwise null.
    virtual const char* FindOwnLimit() const { return nullptr; }

    /// If the level can't be raised, shows the reason and returns false.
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
