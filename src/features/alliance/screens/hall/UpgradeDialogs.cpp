/*
 * Shows and performs the level-ups of the alliance and of its technology. The base class holds the
 * display and the checks, and asks the derived classes for level, maximum, cost and any extra
 * limit. The display is refreshed by changes of the detail data while the dialog has the focus. A
 * button handler calls CheckLevelUp first and sends its own request only if that returns true.
 */
#include "features/alliance/screens/hall/UpgradeDialogs.h"

#include "engine/base/Describe.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/MenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceUpgradeDialog, costLabel, balanceLabel, currentLevelLabel, nextLevelLabel)
DESCRIBE_MEMBERS(AllianceLevelUpUI, OnLevelUpButtonClick)
DESCRIBE_MEMBERS(AllianceTechnologyUpUI, OnTechnologyUpButtonClick)

void AllianceUpgradeDialog::OnFocus() {
    Super::OnFocus();
    whileFocused.Add(AllianceMembership::detailDataId, this, &AllianceUpgradeDialog::OnDetailListener);
}

void AllianceUpgradeDialog::OnDetailListener() {
    currentLevelLabel->SetText(Localizer::Format("ID_LEVEL_FORMAT", GetLevel()));
    // Must come before GetCost, which asks for the price of the level after the current one.
    if (GetLevel() >= GetMaxLevel()) {
        nextLevelLabel->SetText(Localizer::GetString("ID_LEVEL_ARRIVE_LIMIT"));
        costLabel->SetText("-");
        balanceLabel->SetText("-");
        return;
    }
    const int32_t cost = GetCost();
    const int32_t balance = Alliance().Detail->Balance;
    nextLevelLabel->SetText(Localizer::Format("ID_LEVEL_FORMAT", GetLevel() + 1));
    // A cost of 0 means unknown, so a dash is shown instead of a free upgrade.
    costLabel->SetText(cost > 0 ? AllianceUtil::ToTFS(cost) : "-");
    balanceLabel->SetText(AllianceUtil::ToTFS(balance));
    // Funds equal to the cost are enough: with a cost of 500, a balance of 500 is green and 499 is
    // red. CheckLevelUp draws the line at the same point.
    balanceLabel->SetColour(balance < cost ? GameColorValue::Red_Color : GameColorValue::Green_Color);
}

bool AllianceUpgradeDialog::CheckLevelUp() const {
    const char* warning = nullptr;
    // Only the first reason is shown. The maximum is tested before the balance, so GetCost isn't
    // asked about a level beyond it.
    if (!AllianceUtil::GetIsAdmin()) warning = "ID_ALLIANCE_PERMISSION_NOT_OWNER";
    else if (FindOwnLimit()) warning = FindOwnLimit();
    else if (GetLevel() >= GetMaxLevel()) warning = "ID_ALLIANCE_LEVELUP_MAX_LEVEL_LIMIT";
    else if (Alliance().Detail->Balance < GetCost()) warning = "ID_ALLIANCE_BALANCE_NOT_ENOUGH";
    if (warning) MenuManager::Warning(warning);
    return !warning;
}

/// The next level-up is available immediately, and a second tap would pay for it.
static void KeepSecondTapOut(bool hasRisen) {
    // After a failure taps are not ignored, so the player can retry at once.
    if (hasRisen) IgnoreSecondTap();
}

int32_t AllianceLevelUpUI::GetMaxLevel() const {
    return AllianceUtil::GetMaxLevel();
}

int32_t AllianceLevelUpUI::GetCost() const {
    // Costs are looked up by the level to be reached: at level 3 this asks for the price of level
    // 4.
    return AllianceUtil::GetLevelUpCost(GetLevel() + 1);
}

void AllianceLevelUpUI::OnLevelUpButtonClick() {
    if (!CheckLevelUp()) return;
    Alliance().AdminLevelup(GetLevel(), GetLevel() + 1, KeepSecondTapOut);
}

int32_t AllianceTechnologyUpUI::GetMaxLevel() const {
    return AllianceUtil::GetMaxTechLevel();
}

int32_t AllianceTechnologyUpUI::GetCost() const {
    return AllianceUtil::GetTechLevelUpCost(GetLevel() + 1);
}

const char* AllianceTechnologyUpUI::FindOwnLimit() const {
    // Technology may catch up with the alliance's level but not pass it. In an alliance of level
    // 6, technology can rise from 5 to 6 and then has to wait.
    return GetLevel() >= Alliance().Detail->Level ? "ID_ALLIANCE_TECHLEVEL_CANNOT_GREATER_A_LEVEL" : nullptr;
}

void AllianceTechnologyUpUI::OnTechnologyUpButtonClick() {
    if (!CheckLevelUp()) return;
    // Sends both the current and the desired level; the reply reaches KeepSecondTapOut, while the
    // labels follow the detail data.
    Alliance().AdminTechLevelUp(GetLevel(), GetLevel() + 1, KeepSecondTapOut);
}

}  // namespace game
