/*
 * Small helpers with no state of their own, with which activity pages space out their fetches,
 * read the player's data, and fill reward lists and claim buttons.
 */
#include "features/activities/ActivityRules.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/text/Format.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/PlayerData.h"

#include <algorithm>

namespace game {

using namespace QZ;

// The time moves on only at the first call and when a turn is granted, so refused calls don't
// delay the next turn. With leastSeconds 2, calls at 100, 101 and 102 return false, false and
// true.
bool ActivityRules::TakeFetchTurn(int32_t& lastTime, int32_t leastSeconds) {
    const bool isFirst = lastTime == 0;
    const bool isDue = !isFirst && Time::Now() - lastTime >= leastSeconds;
    if (isFirst || isDue) lastTime = Time::Now();
    return isDue;
}

int32_t ActivityRules::GetFightTimes(int32_t activityId) {
    // A missing entry counts as 0, and so does a negative one.
    return std::max(Dot::Integer(Format("special_activity.{0}.c_times", activityId), GetPlayerData(), 0), 0);
}

std::vector<ShowItemData> ActivityRules::GetAwards(const TimeLimitActivityStageTemplate& stage) {
    std::vector<ShowItemData> awards;
    for (const ItemStruct& item : stage.reward_items) awards.push_back({item.type, item.id, double(item.quantity)});
    return awards;
}

void ActivityRules::SetReceiveBtnState(Button& button, Label& label, eReceiveState state) {
    using enum eReceiveState;
    button.SetClickable(state == can);
    label.SetText(Localizer::GetString(state == can    ? "ID_BUTTON_LABEL_PULL"
                                       : state == have ? "ID_BUTTON_LABEL_HAD_PULL"
                                                       : "ID_BUTTON_LABEL_WILL_PULL"));
}

}  // namespace game
