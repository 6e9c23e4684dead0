/*
 * Keeps the account's security data in step with the server and plays the mine's music in random
 * order. Requests go through the API member; accepted card details are written to the player's
 * data, from which the static getters read them. The playlist is a task that starts at login and
 * stops on disconnect, while the current piece is chosen earlier, in Initialize().
 */
#include "mining/account/JQSettingManager.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "mining/MineUtil.h"
#include "platform/device/BugReport.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/settings/UserData.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQSettingManager)

namespace {

struct Piece {
    const char* event;
    // The playing time, after which RotateMusic() moves on.
    float seconds;
};

constexpr Piece kMusic[] = {
    {"MUS_CampaignView_Demo1", 158}, {"MUS_CampaignView_Demo2", 74},  {"MUS_CampaignView_Demo3", 165},
    {"MUS_CampaignView_Demo4", 200}, {"MUS_CampaignView_Demo5", 181},
};
constexpr int kPieceCount = std::size(kMusic);

// An event outside the list gives the index past the end, 5, which the remainder turns into 0. The
// result is therefore always a valid index.
int FindPiece(const std::string& event) {
    const auto found = std::ranges::find_if(kMusic, [&](const Piece& piece) { return event == piece.event; });
    return static_cast<int>(found - kMusic) % kPieceCount;
}

// Only refusals are listed. Other codes, such as "create" and "modify", reach the caller without a
// tip.
constexpr std::pair<std::string_view, const char*> kRefusals[] = {
    {JQSettingManager::ID_RCODE_ERR, "ID_Message_VerfcodeError"},
    {JQSettingManager::ID_RCODE_MAX_TRIES, "ID_VFCode_ErrorMuchTimes"},
    {JQSettingManager::ID_RCODE_TIMEOUT, "ID_VFCode_TimeoutCode"},
    {JQSettingManager::ID_PASSWORD_ERR, "ID_Account_ErrorPw"},
    {JQSettingManager::ID_PASSWORD_LOCKED, "ID_Message_PwLock"},
};

/// Removes the screenshot from a bug report if it shows the player's bank card.
void HideBankCard() {
    const auto* menus = GlobalMenuManager::Instance();
    if (!menus) return;
    for (const char* name : {"JQSettingUI", "JQBindWalletAddressUI", "JQExchangeUI"}) {
        const UIController* screen = menus->GetMenu(name);
        if (screen && screen->Visibility()) BugReport::AddData("screen", "");
    }
}

}  // namespace

bool JQSettingManager::TransactionPasswordHasSetting() {
    return !MineUtil::Read<Value>("player.tradepass").IsNone();
}

void JQSettingManager::SetTransactionPasswordHasSetting(bool value) {
    DataLookupsCache::Instance().CacheData("player.tradepass", value);
}

std::string JQSettingManager::WalletAddress() {
    return MineUtil::Read<std::string>("player.cardNum");
}

std::string JQSettingManager::WalletAcount() {
    return MineUtil::Read<std::string>("player.cardName");
}

std::string JQSettingManager::BankName() {
    return MineUtil::Read<std::string>("player.cardBank");
}

void JQSettingManager::ModifyTradePassword(const std::string& state, const std::string& rcode,
                                           const std::string& oldPassword, const std::string& password,
                                           const StepCallback& callback) {
    API.ModifyTradePassword(state, rcode, oldPassword, password, [callback](const std::optional<Value>& result) {
        if (!result) return callback(std::nullopt);
        const auto* text = result->As<std::string>();
        // A reply that is not text becomes the empty code, which callers take as success.
        const std::string word = text ? *text : "";
        for (const auto& [refusal, textId] : kRefusals) {
            if (word == refusal) ShowTip(textId);
        }
        // The caller gets the code even after a tip was shown, so that its screen can react to the
        // refusal.
        callback(word);
    });
}

void JQSettingManager::SetBankAcount(const std::string& name, const std::string& account, const std::string& bank,
                                     const Action<bool>& callback) {
    API.SetBankAcount(name, account, bank, [=](const Value& result) {
        // These are the keys that WalletAddress(), WalletAcount() and BankName() read. The card is
        // stored only after the server's consent, so a refused one never appears as bound.
        const Table card{{"cardNum", account}, {"cardName", name}, {"cardBank", bank}};
        if (result) DataLookupsCache::Instance().CacheData("player", card);
        callback(bool(result));
    });
}

void JQSettingManager::SetWalletAddress(const std::string& address, const Action<bool>& callback) {
    API.SetWalletAddress(address, [callback](const Value& result) { callback(bool(result)); });
}

void JQSettingManager::OpenBGMusicSwitch() {
    // Stopping first prevents two rotations from running side by side, and it also ends the
    // playlist when the player has turned music off.
    StopBGMusicSwitch();
    if (UserData::Instance().BGMusicEnabled) rotation = StartTask(RotateMusic());
}

void JQSettingManager::RandomFirstOneMusic() {
    CurrentMusicEvent = kMusic[GetRandom().Range(0, kPieceCount)].event;
}

Task JQSettingManager::RotateMusic() {
    while (true) {
        // The wait comes first because the current piece is already playing.
        co_await Seconds(kMusic[FindPiece(CurrentMusicEvent)].seconds);
        // Adding 1 to 4 and wrapping at 5 reaches any piece but the current one: from index 3, a
        // step of 4 gives 7 % 5 = 2. The index is looked up again because the public
        // CurrentMusicEvent may have changed during the wait.
        const int other = (FindPiece(CurrentMusicEvent) + GetRandom().Range(1, kPieceCount)) % kPieceCount;
        CurrentMusicEvent = kMusic[other].event;
        CorvaneAudio::PostGlobalMusicEvent(CurrentMusicEvent, true);
    }
}

void JQSettingManager::Initialize(const Lumox::Config&) {
    // Only chooses the piece and plays nothing, so that CurrentMusicEvent is set before the login
    // starts the playlist.
    RandomFirstOneMusic();
    BugReport::OnBugReport().Add(&HideBankCard);
}

void JQSettingManager::Disconnect(bool) {
    // The next piece would replace the music of the login screen.
    StopBGMusicSwitch();
    // Codes and waiting times belong to the session that ends here. The next login may be to
    // another account, which must neither inherit an accepted code nor wait for a new one.
    LoginVerificationCodeExpireTime = 0;
    TransactionVerificationCodeExpireTime = 0;
    LoginVerificationCode.clear();
    TransactionVerificationCode.clear();
}

}  // namespace game
