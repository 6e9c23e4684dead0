/*
 * Works out when vigor grows next and when it will be full. Updates of the player's resources
 * supply the time of the next point, and a level change refreshes the cached maximum. The
 * countdowns look up the current vigor at each call and combine it with that time.
 */
#include "shell/refresh/VigorDeltaTimeRefresher.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/maths/Clamp.h"
#include "engine/base/text/Format.h"
#include "platform/rewards/LevelRewardsManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/tree/ResourcesManager.h"

#include <algorithm>

namespace game {

namespace Dot = QZ::Dot;

static int32_t GetVigorMax() {
    int32_t max = 0;
    DataLookupsCache::Instance().SearchDataByID("res.vigor.max", max);
    return max;
}

/// 0 when that moment has passed.
static int64_t GetSecondsUntil(int64_t time) {
    return std::max<int64_t>(time - QZ::Time::Now(), 0);
}

static std::string WriteCountDown(int64_t time) {
    const int64_t seconds = GetSecondsUntil(time);
    // 3725 seconds give 01:02:05.
    return Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

VigorDeltaTimeRefresher::VigorDeltaTimeRefresher() {
    QZ::Lumox::ResourcesManager::Instance().OnResourcesUpdateListener.Add(this,
                                                                          &VigorDeltaTimeRefresher::OnResourcesUpdate);
    QZ::Lumox::LevelRewardsManager::Instance().OnLevelChange.Add(this, &VigorDeltaTimeRefresher::OnLevelChange);
}

int32_t VigorDeltaTimeRefresher::GetVigorFreshDeltaTime() {
    int32_t seconds = 0;
    // Without an entry in the data a point takes 360 seconds, which is six minutes.
    return DataLookupsCache::Instance().SearchDataByID("res.vigor.growthInterval", seconds) ? seconds : 360;
}

std::string VigorDeltaTimeRefresher::GetVigorRecoverOneCountDown() const {
    int32_t vigor = 0;
    DataLookupsCache::Instance().SearchDataByID(m_dataPath, vigor);
    if (vigor >= GetVigorMax()) return QZ::Localizer::GetString("ID_HAVE_RECOVER_FULL");
    return WriteCountDown(m_nextRequestTime);
}

std::string VigorDeltaTimeRefresher::GetVigorRecoverAllCountDown() const {
    int32_t vigor = 0;
    if (!DataLookupsCache::Instance().SearchDataByID(m_dataPath, vigor)) return "00:00";
    const int32_t max = GetVigorMax();
    if (vigor >= max) return QZ::Localizer::GetString("ID_HAVE_RECOVER_FULL");
    return WriteCountDown(GetFullTime(vigor, max));
}

int32_t VigorDeltaTimeRefresher::GetVigorRecoverFullNeedTime() const {
    int32_t vigor = 0;
    const bool isKnown = DataLookupsCache::Instance().SearchDataByID(m_dataPath, vigor);
    // Uses the cached maximum, where the countdowns look it up anew, and gives 0 when vigor is
    // unknown or full.
    return isKnown && vigor < m_max ? ClampToInt32(GetSecondsUntil(GetFullTime(vigor, m_max))) : 0;
}

int64_t VigorDeltaTimeRefresher::GetFullTime(int32_t vigor, int32_t max) const {
    // The next point arrives at m_nextRequestTime, so only the points after it cost a whole
    // interval: at 57 of 60 with 360 seconds each, 2 * 360 = 720 seconds are added. The 64 bits
    // keep the product from overflowing.
    const int64_t missingAfterNext = int64_t{max} - vigor - 1;
    return m_nextRequestTime + missingAfterNext * m_delta;
}

void VigorDeltaTimeRefresher::OnLevelChange(const QZ::Lumox::LevelRewardsStatus&) {
    m_max = GetVigorMax();
}

void VigorDeltaTimeRefresher::OnResourcesUpdate(const Value& payload) {
    const auto* list = payload.As<List>();
    // The payload is a list of resources or a single one, which is wrapped so that one loop
    // handles both.
    for (const Value& entry : list ? *list : List{payload}) {
        if (Dot::String("resource", entry, "") != "vigor" || !Dot::Find("balance", entry)) continue;
        const int64_t time = Dot::Long("nextGrowthTime", entry, 0);
        // Without a positive time the previous one stays. Either way the search ends at the first
        // vigor entry that has a balance.
        if (time > 0) m_nextRequestTime = time;
        return;
    }
}

}  // namespace game
