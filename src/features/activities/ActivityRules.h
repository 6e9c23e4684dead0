#pragma once

#include "core/Names.h"
#include "features/tasks/RewardStageData.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "service/Response.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

/// Functions that several activity pages share.
namespace ActivityRules {

inline constexpr int32_t kActivityHasEnded = 902067;

/// Returns true if a page should fetch its data before it is shown: not on the first call of a session, which uses the
/// login's data, and at most every leastSeconds. Each page passes its own `lastTime`, initially 0.
bool TakeFetchTurn(int32_t& lastTime, int32_t leastSeconds);

/// The number of fights of a daily activity that were used today.
int32_t GetFightTimes(int32_t activityId);

std::vector<ShowItemData> GetAwards(const TimeLimitActivityStageTemplate& stage);

/// Sets a claim button's text, and enables the button if the reward can be claimed.
void SetReceiveBtnState(Button& button, Label& label, eReceiveState state);

}  // namespace ActivityRules

}  // namespace game
