#pragma once

#include "core/Names.h"
#include "features/tasks/RewardStageData.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/EventTemplates.h"
#include "service/Response.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

/// What several activity pages do alike.
namespace ActivityRules {

inline constexpr int32_t kActivityHasEnded = 902067;

/// Leads the player to where an activity is played. False if the type leads nowhere.
bool Navigate(eActivityNavType type, const std::string& parameter, int32_t activityId);

/// Whether a page that is being shown should fetch first. The first showing of a session uses the login's data.
/// `lastTime` is the page's own record, 0 at first.
bool TakeFetchTurn(int32_t& lastTime, int32_t leastSeconds);

/// The fights of a daily activity that are used up today.
int32_t GetFightTimes(int32_t activityId);

std::vector<ShowItemData> GetAwards(const TimeLimitActivityStageTemplate& stage);

/// Gives a claim button the text of the state, and enables it while the reward can be claimed.
void SetReceiveBtnState(Button& button, Label& label, eReceiveState state);

/// A fatal error ends the session; any other is shown in the message box.
void ShowFailure(const QZ::Lumox::Response& response);

}  // namespace ActivityRules

}  // namespace game
