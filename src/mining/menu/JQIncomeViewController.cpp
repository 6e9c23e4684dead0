/*
 * Fills the screen with the gold and the time from its parameters. When it leaves the stack, it
 * raises two flags in MainMenuState for the code that reads them there.
 */
#include "mining/menu/JQIncomeViewController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "features/common/MainMenuState.h"
#include "mining/MineUtil.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQIncomeViewController, effect, InforLabel, IncomeLabel, OnSureClick)

void JQIncomeViewController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const int32_t gold = Dot::Integer("getGold", param, 0);
    const int32_t seconds = Dot::Integer("timeInterval", param, 0);
    const int32_t hours = seconds / MineUtil::kSecondsPerHour;
    // The operators group from the left: with 3600 seconds per hour, 7500 seconds give 2 hours,
    // and the remaining 300 / 60 = 5 minutes.
    const int32_t minutes = seconds % MineUtil::kSecondsPerHour / 60;
    InforLabel->SetText(Localizer::Format("ID_Income_Away", hours, minutes, gold));
    IncomeLabel->SetText(Localizer::Format("ID_Income_Total", gold));
}

Task JQIncomeViewController::OnRemoveFromStack() {
    // Both flags are set before the wait, so whatever runs during the removal already finds them.
    GetMainMenuState().isPlayGetIncome = true;
    GetMainMenuState().isGetIncome = true;
    co_await Super::OnRemoveFromStack();
}

}  // namespace game
