/*
 * Runs the game after the login: loads the flow object, then drives the registered GamePart steps
 * through enter, update and exit. It also schedules the local reminders when the push manager asks
 * for them. The state's object separates loading from running: while it is unset, GetFlow gives
 * null and Update does nothing.
 */
#include "shell/boot/GameStateLoadGame.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/graph/StateMachine.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "platform/push/PushManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/boot/GamePart.h"
#include "shell/boot/StateStep.h"
#include "shell/settings/UserData.h"

#include <cmath>

namespace game {

using namespace QZ;
using Lumox::PushManager;

/// In seconds. The delays come from the server, and a date must hold them.
constexpr float kLongestDelay = 365 * 24 * 3600;

static void StopSounds() {
    CorvaneAudio::StopMusic();
    CorvaneAudio::StopAmbience();
}
// Constructing this constant registers StopSounds, so nothing here calls it by name. RunAll passes
// over the enter and update steps, which stay null.
static const GamePart audio(eGamePart::Audio, {.exit = StopSounds});

ReminderHooks& GetReminderHooks() {
    static Global<ReminderHooks> hooks;
    return *hooks;
}

StateMachine* GameStateLoadGame::GetFlow() const {
    return object ? object->Get<StateMachine>() : nullptr;
}

Task GameStateLoadGame::Start() {
    co_await StateStep::RunAll(kState);
    co_await LoadObject("GameFlowControl");
    PushManager::Instance().OnScheduleLocalNotification.Add(this, &GameStateLoadGame::ScheduleLocalNotification);
    GamePart::RunAll(&GamePart::Steps::enter);
}

void GameStateLoadGame::Update() {
    if (object) GamePart::RunAll(&GamePart::Steps::update);
}

void GameStateLoadGame::End() {
    // Runs even if loading never finished, so exit steps can't rely on enter having run.
    // GameStateManager has already destroyed the flow object by now.
    GamePart::RunAll(&GamePart::Steps::exit);
    PostLoadCleanUp();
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
        const auto delay = isWanted ? MinersTitleupManager::Instance().GetConfigInfo(name) : nullptr;
        // The negated range also skips NaN, which fails both comparisons. An unwanted reminder has
        // a null delay and is skipped as well. The limit is 31,536,000 seconds: 3600.7 passes and
        // is cut to 3600 below, while -1 and 40,000,000 are dropped.
        if (!delay || !(delay->value >= 0 && delay->value <= kLongestDelay)) continue;
        const std::string text = GetReminderHooks().getText(message);
        PushManager::Instance().ScheduleOnceLocalNotification(
            Localizer::GetString("ID_LUMOX_NOTIFICATION_TITLE"), text.empty() ? usualText : text,
            DateTime::Now() + TimeSpan::FromSeconds(std::trunc(delay->value)));
    }
}

}  // namespace game
