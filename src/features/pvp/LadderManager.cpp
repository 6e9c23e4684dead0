/*
 * Runs the client side of a ranked match: it sends the requests, feeds replies into the typed data
 * and keeps the clocks of the deployment. A pushed match_suc resets the clocks, starts the skip
 * wait and opens the match-found screen; when the wait ends, it starts the battle countdown. That
 * countdown and the reply to Prepare both work with IPrepareOK and DeployTimer. Initialize has to
 * run before any reset, since the reset reads Config.
 */
#include "features/pvp/LadderManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/battle/LadderHooks.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/Hooks.h"
#include "service/login/LoginManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LadderManager)

static const Lumox::HubStart fillLadderHooks("LadderManager", [](const Lumox::Config&) {
    LadderHooks& hooks = GetLadderHooks();
    // Returns a copy of the flags and timers, so the caller has to ask again to see a later tick.
    hooks.getPreparation = [] {
        const LadderManager& ladder = LadderManager::Instance();
        return LadderPreparation{ladder.IPrepareOK, ladder.OtherPrepareOK, ladder.DeployTimer, ladder.EnterBattleTimer};
    };
    hooks.prepare = [](const Action<bool>& callback) { LadderManager::Instance().Prepare(callback); };
});

void LadderManager::Initialize(const Lumox::Config&) {
    Config = GameDataLumoxManager::Instance().Register<LadderConfig>(LadderConfigDataId);
    Info = GameDataLumoxManager::Instance().Register<LadderInfo>(LadderInfoDataId);
}

void LadderManager::OnLoggedIn() {
    Table& loginData = Lumox::LoginManager::Instance().LoginData();
    if (loginData.Contains("ladder")) loginData.Remove("ladder");
    else Debug::LogWarning("LadderManager.OnLoggedIn: ladder not found in LoginData");
}

void LadderManager::Disconnect(bool) {
    // The skip wait is stopped as well, since at its end it would start the battle countdown
    // again.
    skipCountdown.Stop();
    ReachSkipTime = false;
    ResetBattleTimerData();
}

void LadderManager::Async(const std::string& message, const Value& payload) {
    if (message == "prepare_suc") OtherPrepareOK = true;
    if (message != "match_suc") return;

    // The ladder screen also resets the timers, but a match can be found while that is closed.
    ResetBattleTimerData();
    // A wait left from an earlier match could otherwise start the new match's countdown too early.
    skipCountdown.Stop();
    skipCountdown = StartTask(CountdownSkipTime());
    if (auto* menus = GlobalMenuManager::Instance()) menus->Open("ZVMatchSuccessUI", payload);
}

LadderAPI::DataHandler LadderManager::FetchThen(const Action<bool>& callback) {
    const auto onReply = [this, callback](const Value& result) {
        // The data is processed before the callback runs, which can thus already read the new
        // values; a None result is reported as false.
        FetchDataHandler(result);
        callback(!result.IsNone());
    };
    return {this, onReply};
}

void LadderManager::Prepare(const Action<bool>& callback) {
    // Set before the reply, so that the countdown can move on at its next check; a refusal takes
    // it back only while deployment time is left.
    IPrepareOK = true;
    const auto onReply = [this, callback](bool isAccepted) {
        // When the preparation time is over, the match starts even if the player hasn't confirmed.
        if (!isAccepted && DeployTimer > 0) IPrepareOK = false;
        callback(IPrepareOK);
    };
    Api.Prepare(FetchThen(onReply));
}

void LadderManager::ReceiveEveryAward(const Action<bool>& callback) {
    Api.ReceiveEveryAward([callback](const Value& result) {
        if (result) DataLookupsCache::Instance().CacheData(result);
        // Only None counts as a refusal, so an empty table still reports success.
        callback(!result.IsNone());
    });
}

void LadderManager::FetchDataHandler(const Value& payload) {
    if (payload) GameDataLumoxManager::Instance().ProcessIncomingData(payload, false);
}

void LadderManager::MergeDataHandler(const Value& payload) {
    if (payload) GameDataLumoxManager::Instance().ProcessIncomingData(payload, true);
}

// The clocks of a match

void LadderManager::ResetBattleTimerData() {
    battleCountdown.Stop();
    DeployTimer = Config->DeployTotalTime;
    EnterBattleTimer = Config->EnterBattleTotalTime;
    IPrepareOK = OtherPrepareOK = false;
}

void LadderManager::StartBattleTimer() {
    battleCountdown.Stop();
    battleCountdown = StartTask(Countdown());
}

Task LadderManager::CountdownSkipTime() {
    ReachSkipTime = false;
    co_await Seconds(static_cast<float>(Config->TimingSkipTotalTime));
    ReachSkipTime = true;
    StartBattleTimer();
}

Task LadderManager::Countdown() {
    // The flags are checked once a second, after each wait. From 20 with nobody ready, the timer
    // reads 0 after 20 seconds and the loop ends one second later.
    co_await Seconds(1);
    while (!(IPrepareOK && OtherPrepareOK) && DeployTimer > 0) {
        --DeployTimer;
        co_await Seconds(1);
    }
    // Whether both were ready or the time ran out, both flags end up true. No wait lies between
    // this and the first decrement below, so a timer of 3 already reads 2 when others see the
    // flags.
    IPrepareOK = OtherPrepareOK = true;
    while (EnterBattleTimer > 0) {
        --EnterBattleTimer;
        co_await Seconds(1);
    }
}

}  // namespace game
