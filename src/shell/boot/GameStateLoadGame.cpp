#include "shell/boot/GameStateLoadGame.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/graph/StateMachine.h"
#include "platform/push/PushManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/boot/GameScreens.h"
#include "shell/settings/UserData.h"

namespace game {

using namespace QZ;
using Lumox::PushManager;

ReminderHooks& GetReminderHooks() {
    static Global<ReminderHooks> hooks;
    return *hooks;
}

StateMachine* GameStateLoadGame::GetFlow() const {
    return object ? object->Get<StateMachine>() : nullptr;
}

Task GameStateLoadGame::Start() {
    co_await LoadObject("GameFlowControl");
    GetGameScreens().hideLoadingScreen();
    PushManager::Instance().OnScheduleLocalNotification.Add(this, &GameStateLoadGame::ScheduleLocalNotification);
}

void GameStateLoadGame::End() {
    CorvaneAudio::StopMusic();
    CorvaneAudio::StopAmbience();
}

void GameStateLoadGame::ScheduleLocalNotification() {
    Debug::Log("ScheduleLocalNotification start");
    const UserData& settings = UserData::Instance();
    const struct {
        bool isWanted;
        const char* delay;
        int32_t message;
        const char* usualText;
    } reminders[] = {
        {settings.ReceiveEarningNotification, "receiveEarningNotification", 902267, "您在Dorin中的矿场收益可以收取啦"},
        {settings.EquipChargeNotification, "equipChargeNotification", 902268, "您的矿工身上的装备需要充电咯"},
    };
    for (const auto& [isWanted, name, message, usualText] : reminders) {
        const auto delay = isWanted ? GetReminderHooks().getDelay(name) : std::nullopt;
        if (!delay) continue;
        const std::string text = GetReminderHooks().getText(message);
        PushManager::Instance().ScheduleOnceLocalNotification(Localizer::GetString("ID_LUMOX_NOTIFICATION_TITLE"),
                                                              text.empty() ? usualText : text,
                                                              DateTime::Now() + TimeSpan::FromSeconds(*delay));
    }
}

}  // namespace game
