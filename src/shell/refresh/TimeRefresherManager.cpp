/*
 * Tells a caller, by name, whether a daily time has passed since the last time it was told so.
 * Each refresher keeps its next due time, and the manager finds the refresher and passes the
 * question on.
 */
#include "shell/refresh/TimeRefresherManager.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/text/Format.h"

#include <algorithm>

namespace game {

// Hour 5 and minute 30 give the schedule "30 5 * * *", as the minute comes first.
TimeRefresher::TimeRefresher(std::string name, const DateTime& beginTime, int32_t refreshHour, int32_t refreshMinute)
    : name(std::move(name)),
      m_TimerScheduler(Format("{0} {1} * * *", refreshMinute, refreshHour)),
      m_RefreshTime(m_TimerScheduler.GetNext(beginTime)) {
    if (!m_RefreshTime) QZ::Debug::LogError("TimeRefresher cronFormat is illegal");
}

// A true answer uses up the refresh, since it moves the due time on. Planning from now means that
// several missed days yield a single true.
bool TimeRefresher::Refreshed() {
    const DateTime now = QZ::Time::LocalNow();
    if (!m_RefreshTime || now <= *m_RefreshTime) return false;
    m_RefreshTime = m_TimerScheduler.GetNext(now);
    return true;
}

void TimeRefresherManager::AddRefreshExcuter(TimeRefresher refresher) {
    if (Find(refresher.Name())) {
        QZ::Debug::LogError("TimeRefresherExcuter Multiple for Name = {0}", refresher.Name());
    } else {
        refreshers.push_back(std::move(refresher));
    }
}

bool TimeRefresherManager::GetRefreshed(std::string_view name) {
    if (TimeRefresher* refresher = Find(name)) return refresher->Refreshed();
    QZ::Debug::LogWarning("cannot find timeRrefresher excuter ={0}", name);
    return false;
}

TimeRefresher* TimeRefresherManager::Find(std::string_view name) {
    const auto found = std::ranges::find(refreshers, name, &TimeRefresher::Name);
    return found == refreshers.end() ? nullptr : &*found;
}

}  // namespace game
