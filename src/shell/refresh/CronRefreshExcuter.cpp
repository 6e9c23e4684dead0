/*
 * Waits for a scheduled local time and then posts the configured request. The constructor plans
 * the first request; Process compares the clock with the planned time on each call and, once that
 * has passed, plans the following one and sends.
 */
#include "shell/refresh/CronRefreshExcuter.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/maths/Random.h"
#include "playerdata/tree/DataLookupLumoxManager.h"
#include "service/Hub.h"

namespace game {

CronRefreshExcuter::CronRefreshExcuter(std::string name, const Table& rule)
    : m_Name(std::move(name)),
      m_RequestURL(QZ::Dot::String("url", rule, "")),
      m_Parameters(QZ::Dot::Object("parameters", rule)),
      m_TimerScheduler(QZ::Dot::String("regular", rule, "")) {
    PlanNextRequest("Init");
}

void CronRefreshExcuter::PlanNextRequest(std::string_view step) {
    // The search starts from the current time, not from the last planned one, so times that have
    // passed meanwhile are skipped.
    const auto next = m_TimerScheduler.GetNext(QZ::Time::LocalNow());
    // All players of a time zone are due at the same moment. A random delay spreads the load on the server.
    m_NextRequestTime = next ? next->ToUtc().ToUnixSeconds() + GetRandom().Range(1, 180) : 0;
    if (!next) return;
    const DateTime time = DateTime::FromUnixSeconds(static_cast<double>(m_NextRequestTime));
    QZ::Debug::Log("CronRefreshExcuter.{0}: next time = {1}", step, time);
}

void CronRefreshExcuter::Process() {
    // Zero has to be tested first, since the clock is past it and a schedule without a next time
    // would otherwise send on every call.
    if (m_NextRequestTime == 0 || QZ::Time::Now() <= m_NextRequestTime) return;
    PlanNextRequest("Process");
    SendRequest();
}

void CronRefreshExcuter::SendRequest() const {
    auto& data = DataLookupLumoxManager::Instance();
    auto request = data.EndPoint().Post(m_RequestURL);
    request->numRetries = 2;
    request->AddData(m_Parameters);
    // The callback is static and holds no pointer to this object, which may be moved or removed
    // before the reply arrives.
    data.Service(std::move(request), &CronRefreshExcuter::OnReply, true);
}

void CronRefreshExcuter::OnReply(QZ::Lumox::Response& response) {
    if (response.sucessful) {
        QZ::Debug::Log("CronRefreshExcuter.Process: sucessful");
    } else if (response.fatal) {
        QZ::Lumox::Hub::Instance().FatalError(response.localizedError());
    } else {
        // Nothing is sent again from here; the next request is the one that Process has already
        // planned.
        QZ::Debug::LogWarning("CronRefreshExcuter.Process: error = {0}", response.localizedError());
    }
}

}  // namespace game
