/*
 * Works out which online gift comes next, and how long it takes, from the claims in the player's
 * data and the list of stages. GetCurrentStageIndex is the basis: the stage and its duration both
 * derive from it. An index equal to the number of stages means that everything is claimed, so
 * callers must check it before indexing.
 */
#include "features/welfare/OnlineGift.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"
#include "features/welfare/WelfareStages.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <algorithm>

namespace game::OnlineGift {

using namespace QZ;

/// Logs each error only once per session, since the main screen reads the data every frame.
static void WarnOnce(const char* line) {
    static Global<std::vector<const char*>> logged(Lifetime::Account);
    // Compares addresses, not characters, so pass string literals, which live as long as the
    // program.
    if (std::ranges::find(*logged, line) != logged->end()) return;
    logged->push_back(line);
    engine::LogWarning(line);
}

int32_t GetCurrentStageIndex() {
    Value claims;
    DataLookupsCache::Instance().SearchDataByID("user_prize_data.online_reward", claims);
    const Table* claimed = claims.As<Table>();
    // No claims table means that nothing is claimed yet, so the first stage is next.
    if (!claimed) return 0;
    if (claimed->Empty()) WarnOnce("find online gift current index fail");
    int32_t lastId = 0;
    for (const auto& [key, value] : *claimed) {
        const auto id = ParseInt32(key);
        if (!id) WarnOnce("parse online_gift.stage.key fail");
        // A key that isn't a number counts as 0 and so can't raise the highest claimed id.
        lastId = std::max(lastId, id.value_or(0));
    }
    const auto stages = ReadWelfareStages(ActivityId);
    const auto last = std::ranges::find(stages, lastId, &RewardStageData::Id);
    // With stage ids 11, 12 and 13 and a highest claim of 12, the result is 2, the position of 13.
    // After 13 it is 3, past the end. An id that isn't in the list starts again at 0.
    return last == stages.end() ? 0 : int32_t(last - stages.begin()) + 1;
}

std::optional<RewardStageData> GetCurrentStage() {
    const auto stages = ReadWelfareStages(ActivityId);
    const int32_t index = GetCurrentStageIndex();
    if (index >= std::ssize(stages)) return {};
    return stages[index];
}

int32_t GetNextTs() {
    int32_t time = 0;
    if (!DataLookupsCache::Instance().SearchDataByID("user_prize_data.daily_login.next_ts_online", time))
        WarnOnce("search user_prize_data.daily_login.next_ts_online fail");
    return time;
}

Countdown GetCountdown() {
    const int32_t seconds = Time::After(GetNextTs());
    // The remaining seconds are formatted as a time of day, so the hours can't show 24 or more.
    return {.text = Time::FromPosixTime(seconds).Format("HH:mm:ss"), .time = seconds, .over = seconds < 1};
}

int32_t GetCurrentTotalTime() {
    constexpr int32_t kFallbackSeconds = 300;
    const auto stages = ReadWelfareStages(ActivityId);
    const int32_t index = GetCurrentStageIndex();
    // Stage values are totals counted from the start: with 300 and 900, the second stage lasts 600
    // seconds.
    if (index < std::ssize(stages)) return stages[index].Stage - (index > 0 ? stages[index - 1].Stage : 0);
    Debug::LogError("online gift GetCurrentTotalTime fail");
    return kFallbackSeconds;
}

}  // namespace game::OnlineGift
