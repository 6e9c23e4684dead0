/*
 * Schedules reminders with the phone's own notifications. The variants for a time of day, for a
 * single date and for every day all end in the last overload, which converts the local date to
 * universal time and refuses one that has passed.
 */
#include "content/texts/Localizer.h"
#include "engine/base/system/Log.h"
#include "engine/device/Phone.h"
#include "platform/push/PushManager.h"

namespace QZ::Lumox {

void PushManager::ScheduleLocalNotification(const std::string& message, int hour, int minute, bool repeatPerDay) {
    // Counts from today's local midnight: 9 and 30 give 570 minutes, so 09:30 today. That may have
    // passed already.
    const DateTime date = DateTime::Now().Date() + TimeSpan::FromMinutes(hour * 60 + minute);
    const std::string title = Localizer::GetString("ID_LUMOX_NOTIFICATION_TITLE");
    if (repeatPerDay) ScheduleDailyLocalNotification(title, message, date);
    else ScheduleOnceLocalNotification(title, message, date);
}

void PushManager::ScheduleDailyLocalNotification(const std::string& title, const std::string& message, DateTime date) {
    // Phones may show the first of a repeated reminder late, so the next week has one for each day.
    for (int day = 0; day < 7; ++day) ScheduleOnceLocalNotification(title, message, date + TimeSpan::FromDays(day));
    // Takes over on the eighth day. If 09:30 has passed on the 1st, that day's reminder is
    // refused, the 2nd to the 7th get single ones, and the one of the 8th repeats.
    ScheduleLocalNotification(title, message, date + TimeSpan::FromDays(7), true);
}

void PushManager::ScheduleOnceLocalNotification(const std::string& title, const std::string& message, DateTime date) {
    ScheduleLocalNotification(title, message, date, false);
}

void PushManager::ScheduleLocalNotification(const std::string& title, const std::string& message, DateTime date,
                                            bool repeatPerDay) {
    const DateTime time = date.ToUtc();
    // Both sides are universal time, so the device's time zone doesn't matter here.
    if (time < DateTime::UtcNow()) return LogWarning("ScheduleLocalNotification: too late to schedule notification");
    GetPhone().notifications.Schedule(
        {.title = title, .text = message, .time = time.ToUnixSeconds(), .repeatsDaily = repeatPerDay});
}

void PushManager::CleanNotification() {
    GetPhone().notifications.Clear();
}

}  // namespace QZ::Lumox
