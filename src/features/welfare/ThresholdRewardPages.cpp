/*
 * Runs the pages that reward the player for reaching thresholds in level or combat rating. The
 * base class measures the value, shows the stages and sends a claim; the subclasses supply the
 * value and the path of the claimed stages. A successful reply is cached under that path before
 * the page and the red points are refreshed. The static HasRewardCanGet methods make the same
 * comparison without a page.
 */
#include "features/welfare/ThresholdRewardPages.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/widgets/Label.h"
#include "features/activities/ActivityRules.h"
#include "features/activities/limited/TimeActivityStageRows.h"
#include "features/partners/AttributesManager.h"
#include "features/welfare/screens/WelfareController.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "shell/util/values/Awards.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/OpenGuarded.h"

#include <algorithm>
#include <string_view>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ThresholdRewardLogic, m_TitleLabel, m_Scroll, m_ServerRequest, m_ActivityId, OnGetRewardClick)
DESCRIBE_MEMBERS(LevelRewardLogic)
DESCRIBE_MEMBERS(FightRewardLogic, m_ErrorPostServerRequest)

namespace {

// HasRewardCanGet uses these ids while an open page uses m_ActivityId, so the two must name the
// same activity for the red point to match the rows.
constexpr int32_t kLevelActivity = 3001;
constexpr int32_t kFightActivity = 3002;
constexpr char kLevelClaims[] = "user_prize_data.level_reward";
constexpr char kFightClaims[] = "user_prize_data.battle_rating";

int32_t MeasureFight() {
    AttributesManager::CalcAllAttributes();
    return AttributesManager::CalcAllFight();
}

// A stage is due if the value reaches its threshold and no true entry exists under its id. With
// level 20, stages at 10 and 20 and a claim for 10 only, the second stage makes this true. Without
// a claims table the result is false.
bool HasUnclaimedStage(int32_t activityId, std::string_view claimsPath, int32_t value) {
    const Value& claims = Dot::Find(claimsPath, GetPlayerData());
    const auto isDue = [&](const auto& stage) {
        return value >= stage->stage && !Dot::Bool(ToText(stage->id), claims, false);
    };
    return claims &&
           std::ranges::any_of(EventTemplateManager::Instance().GetTimeLimitActivityStages(activityId), isDue);
}

}  // namespace

void ThresholdRewardLogic::UpdateUI() {
    const int32_t value = Measure();
    const Value& claims = Dot::Find(GetClaimsPath(), GetPlayerData());
    // Without the claims table, claimed and open stages can't be told apart, so the page stays as
    // it is.
    if (!claims) return;
    if (const auto activity = EventTemplateManager::Instance().GetTimeLimitActivity(m_ActivityId))
        m_TitleLabel->SetText(activity->title);
    m_Scroll->ShowStages(m_ActivityId, claims, value, value);
}

void ThresholdRewardLogic::OnGetRewardClick(TimeActivityExchangeTypeScrollItem* item) {
    // The reply arrives later and doesn't name the stage, so the shared pointer keeps the template
    // until OnGetReward needs it.
    claimedStage = item->Data.stage_template;
    if (!claimedStage) return;
    IgnoreSecondTap(0.3f);
    m_ServerRequest->onResponse = {this, &ThresholdRewardLogic::OnGetReward};
    m_ServerRequest->SendWith({claimedStage->id});
}

void ThresholdRewardLogic::OnGetReward(Lumox::Response& response) {
    if (!response.sucessful) {
        // The subclass may react to a refusal that isn't fatal, but the player is shown the
        // failure in either case.
        if (!response.fatal) OnRefused(response);
        return ShowFailure(response);
    }
    // Level stage 300102 is stored as "user_prize_data.level_reward.300102", the entry that
    // HasUnclaimedStage looks up. UpdateUI reads the same table, so this has to come first.
    DataLookupsCache::Instance().CacheData(Format("{0}.{1}", GetClaimsPath(), claimedStage->id), true);
    GameUtils::ShowAwardMsg(ActivityRules::GetAwards(*claimedStage));
    UpdateUI();
    WelfareController::RefreshRedPoints();
}

bool LevelRewardLogic::HasRewardCanGet() {
    return HasUnclaimedStage(kLevelActivity, kLevelClaims, BalanceResourceUtil::GetUserLevel());
}

int32_t LevelRewardLogic::Measure() const {
    return BalanceResourceUtil::GetUserLevel();
}

std::string LevelRewardLogic::GetClaimsPath() const {
    return kLevelClaims;
}

bool FightRewardLogic::HasRewardCanGet() {
    return HasUnclaimedStage(kFightActivity, kFightClaims, MeasureFight());
}

int32_t FightRewardLogic::Measure() const {
    return MeasureFight();
}

std::string FightRewardLogic::GetClaimsPath() const {
    return kFightClaims;
}

void FightRewardLogic::OnRefused(const Lumox::Response& response) {
    if (!m_ErrorPostServerRequest || response.error.ToText() != "ID_LUMOX_ERROR_NO_FITFIGHT") return;
    // The request must already have one parameter, since at(0) doesn't create it. If the
    // attributes can't be turned into JSON, an empty text is sent.
    m_ErrorPostServerRequest->parameters.at(0).parameter =
        JSON::Stringify(Value(AttributesManager::GetAttributeDetail())).value_or("");
    m_ErrorPostServerRequest->SendRequest();
}

}  // namespace game
