/*
 * Takes the world boss's HUD through one window a day, bounded by born, start and end. OnEnabled
 * reads the window, hides the HUD, shows it again if the window is running, and starts Watch,
 * which checks the time each second until the end. Watch announces the phases and brings up a
 * hidden HUD, while OnBackTimeOver moves the countdown on or hides it. Showing and hiding both
 * pass through SetShown, which raises the event for listeners.
 */
#include "scenes/boss/UIWorldBoss.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/common/ActivityUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "scenes/MainLandLogic.h"
#include "shell/events/EventManager.h"
#include "ui/common/progress/UIBackTimeComponent.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIWorldBoss, m_ActivityId, m_BloodObject, m_WorldBossInfomationObject, m_BackTime, m_BackTimePrefix,
                 OnBackTimeOver)

/// An event is only announced within this many seconds.
constexpr int32_t kAnnounceSeconds = 5;
constexpr int32_t kBossHasCome = 902061;
constexpr int32_t kBossHasSurvived = 902066;
constexpr int32_t kFightIsOpen = 902107;

static Global<Ref<UIWorldBoss>> instance;
static Global<int32_t> activityId;

bool WorldBossUtil::IsLive() {
    return Dot::Long("world_boss.blood.l", GetPlayerData(), 0) > 0;
}

std::optional<List> WorldBossUtil::ParseWindows(const std::string& text) {
    const Value windows = JSON::ParseOrNone(text, "the world boss's times");
    return windows.As<List>() ? std::optional(*windows.As<List>()) : std::nullopt;
}

UIWorldBoss* UIWorldBoss::Instance() {
    return instance->Get();
}

int32_t UIWorldBoss::Id() {
    return *activityId;
}

void UIWorldBoss::OnCreated() {
    *instance = this;
    *activityId = m_ActivityId;
    EventManager::AddListener(this, &UIWorldBoss::OnBossRevive);
}

void UIWorldBoss::OnBossRevive(const BossReviveEvent&) {
    GlobalMenuManager::Instance()->Open("WorldBossRevive");
}

/// Today's local "16:43" in server seconds.
static int32_t ReadMoment(std::string_view key, const Value& window) {
    // A missing key or unreadable time counts as midnight. The code holds hours and minutes as
    // decimal digits: 1643 gives 16 * 3600 + 43 * 60 = 60180 seconds after midnight.
    const int32_t code = ActivityUtil::ToTimeCode(Dot::String(key, window, "00:00")).value_or(0);
    const int32_t midnight = Time::Now() - static_cast<int32_t>(Time::LocalTimeOfDay().TotalSeconds());
    return midnight + code / 100 % 100 * 3600 + code % 100 * 60;
}

void UIWorldBoss::ReadWindow() {
    // Zeros mean no window: the current time is never below an end of 0, so IsInWindow is false
    // and OnEnabled starts no Watch. Each early return below relies on this.
    born = start = end = 0;
    const auto activity = EventTemplateManager::Instance().GetSpecialActivity(m_ActivityId);
    if (!activity) return;
    needLevel = activity->level;
    const auto windows = WorldBossUtil::ParseWindows(activity->start_end_time);
    if (!windows) return Debug::LogWarning("Time Condition is illegal {0}", activity->start_end_time);
    // The weekday is searched for as text in open_time. An empty list is no error, so it gets no
    // warning; of several windows, the first alone is used.
    if (windows->Size() == 0 || activity->open_time.find(ToText(Time::LocalWeek())) == std::string::npos) return;
    const Value window = (*windows)[0];
    born = ReadMoment("b", window);
    start = ReadMoment("s", window);
    end = ReadMoment("e", window);
}

bool UIWorldBoss::IsWorldBossStart() const {
    return start <= Time::Now() && Time::Now() < end;
}

bool UIWorldBoss::IsInWindow() const {
    return born <= Time::Now() && Time::Now() < end;
}

void UIWorldBoss::OnEnabled() {
    ReadWindow();
    const MainLandLogic* land = MainLandLogic::Find();
    isInBossScene = land && land->CurrentSceneName == WorldBossUtil::kScene;
    HideWorldBossUI();
    if (IsInWindow()) ShowCountdown();
    // Also started before the boss comes, so that a HUD enabled early still notices the arrival.
    if (Time::Now() < end) StartTask(Watch());
}

void UIWorldBoss::ShowWorldBossUI() {
    if (BalanceResourceUtil::GetUserLevel() >= needLevel) SetShown(true);
}

void UIWorldBoss::SetShown(bool isShown) {
    isShowBossUI = isShown;
    m_BloodObject->SetActive(isShown);
    m_BackTime->GetSceneObject().SetActive(isShown);
    m_WorldBossInfomationObject->SetActive(isShown);
    EventManager::Raise(WorldBossShownEvent());
}

void UIWorldBoss::ShowCountdown() {
    if (isInBossScene) ShowWorldBossUI();
    // Outside the boss's scene, or below the needed level, the HUD is still hidden here and the
    // countdown is left alone.
    if (!isShowBossUI) return;
    const bool isOpen = IsWorldBossStart();
    m_BackTimePrefix->SetText(
        Localizer::GetString(isOpen ? "ID_WORLD_BOSS_END_BACK_TIME" : "ID_WORLD_BOSS_START_BACK_TIME"));
    m_BackTime->SetEndTime(isOpen ? end : start);
}

void UIWorldBoss::OnBackTimeOver() {
    // The countdown to start runs out inside the window, so it is set anew to run until end; when
    // that one is over, the HUD goes.
    if (IsInWindow()) ShowCountdown();
    else HideWorldBossUI();
}

Task UIWorldBoss::Watch() {
    // Phases already begun count as announced. With born at 1000 and start at 1300, a HUD enabled
    // at 1100 announces the fight but not the boss.
    bool hasAnnouncedBoss = Time::Now() >= born;
    bool hasAnnouncedFight = Time::Now() >= start;
    while (Time::Now() < end) {
        co_await Seconds(1);
        if (!IsInWindow()) continue;
        const bool isOpen = IsWorldBossStart();
        // A tick that comes too late announces nothing: with start at 1300, the fight is news up
        // to 1304.
        const bool isNews = Time::Now() < (isOpen ? start : born) + kAnnounceSeconds;
        bool& hasAnnounced = isOpen ? hasAnnouncedFight : hasAnnouncedBoss;
        if (isNews && !hasAnnounced) {
            hasAnnounced = true;
            ShowMessage(isOpen ? kFightIsOpen : kBossHasCome);
        }
        // The HUD of a boss that has fallen stays hidden.
        if (!isShowBossUI && (!isOpen || WorldBossUtil::IsLive())) ShowCountdown();
    }
    if (isInBossScene && WorldBossUtil::IsLive()) ShowMessage(kBossHasSurvived);
}

}  // namespace game
