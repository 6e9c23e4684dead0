/*
 * Shows the player's account and settings, and leads to the dialogs that change them. The switches
 * and the language live in UserData: the handlers change them there, and ShowSettings draws them
 * from there. They are saved when the screen is removed or the player logs out. A new language is
 * first applied to what is open, and if it still differs when the player leaves the settings, all
 * open screens are closed.
 */
#include "mining/account/screens/JQSettingController.h"

#include "content/JSON.h"
#include "content/texts/GlobalHelper.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Coroutines.h"
#include "engine/audio/Sounds.h"
#include "engine/base/Describe.h"
#include "engine/frame/Task.h"
#include "features/common/PhotoDataApi.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/tables/ClientDataUtil.h"
#include "mining/MineUtil.h"
#include "mining/account/JQSettingManager.h"
#include "mining/account/TradePassword.h"
#include "mining/account/screens/SecurityScreen.h"
#include "mining/screens/MineScreen.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "service/Hub.h"
#include "service/login/YQAuthenticator.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/settings/UserData.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <utility>
#include <vector>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQSettingController, HeadIcon, NicknameLabel, LevelLabel, AccountLabel, UIDLabel, GoBankAcount,
                 WalletAddressLabel, LabelBankAcount, BindWalletAddressBtn, SoundCheckGO, MusicCheckGO,
                 ReceiveEarningCheckGO, MaintainEquipCheckGO, ShowLanguage, languages, OnModifyNicknameBtnClick,
                 OnLogoutBtnClick, OnBindWalletAddressBtnClick, OnWalletAddressClick,
                 OnModifyTransactionPasswordBtnClick, OnModifyLoginPasswordBtnClick, OnSoundCheck, OnMusicCheck,
                 OnReceiveEarningCheck, OnMaintainEquipCheck, OnPopUserAreaRecordBtnClick)

namespace {

// An unknown language gives an empty string. Both the label of the current language and the
// entries of the picker use this function, so their texts match, also for Thai with its suffix.
std::string GetLanguageName(Language language) {
    for (const auto& [known, name] : Symbols::LanguageStr) {
        // Our font has no Thai letters, so the name alone would be an empty line.
        if (known == language) return std::string(name) + (language == Language::Thai ? " (Thai)" : "");
    }
    return "";
}

void LogOut() {
    Lumox::YQAuthenticator::ForgetPassword();
    // The logout destroys this screen without OnRemoveFromStack, which would save the settings.
    UserData::Instance().SerializePrefs();
    Lumox::Hub::Instance().Disconnect(true);
}

/// Writes the texts of everything that stays open when the player changes the language. What is hidden follows when it
/// is shown.
void TranslateOpenScreens() {
    SceneObject& ui = UIHierarchyHelper::Instance()->GetSceneObject();
    ui.Broadcast("OnLocalize");
    for (DataLookup* figure : ui.GetAllBelow<DataLookup>()) figure->FullLookupDataUpdate();
    for (UIController* screen : ui.GetAllBelow<UIController>()) screen->SetLocalization();
}

/// Doesn't belong to the screen, since the player may close that while the texts are loading.
Task SwitchLanguage(Language language) {
    // Keeps the player from acting while the texts are incomplete. UnBlock at the end must name
    // the same reason.
    InputBlockerManager::Instance().Block(InputBlockReason::SCREEN_TRANSITION_MASK, 2);
    Localizer::LoadAllFromResources(language, true);
    co_await GlobalHelper::LoadAllLanguagesFromBundles();
    // Also while the settings are open: the next message already comes in the new language.
    ClientDataUtil::OnSwitchLanguage();
    // Must come after both loading steps, or the open screens would be rewritten before the texts
    // from the bundles are there.
    TranslateOpenScreens();
    InputBlockerManager::Instance().UnBlock(InputBlockReason::SCREEN_TRANSITION_MASK);
}

/// Closes the open screens, since texts that code has written are still in the previous language.
Task CloseAllScreens() {
    // OnRemoveFromStack starts this task. Waiting for a frame keeps the closing of all screens out
    // of the removal of this one. The menu manager may be gone by then, hence the check.
    co_await NextFrame();
    if (auto* menus = GlobalMenuManager::Instance()) menus->CloseAllOpeningUI();
}

}  // namespace

// Returns 0 while the free change is available, otherwise the configured price without its
// fraction: 9.8 would become 9. The nickname dialog uses this both for its label and for its check
// of the player's cash, so the two agree.
int32_t JQSettingController::ChangeNameCost() {
    // Despite its name, the flag means that the free change was used.
    return MineUtil::Read<bool>("user.isFirstRename") ? MineUtil::Truncate(MineUtil::GetConfig("rename")) : 0;
}

Task JQSettingController::OnAddToStack() {
    HeadIcon->SetSpriteName(PhotoDataApi::PhotoDataDic(MineUtil::Read<int32_t>("player.photo")));
    LevelLabel->SetText(BalanceResourceUtil::GetMinePlayerLevel());
    const std::string phone = BalanceResourceUtil::GetUserPhone();
    AccountLabel->SetText(phone);
    AccountLabel->GetSceneObject().GetParent()->SetActive(!phone.empty());  // with its caption
    UIDLabel->SetText("UID:" + ToText(MineUtil::GetLocalUserId()));
    // Kept for the comparison in OnRemoveFromStack. A player who switches to another language and
    // back again ends with the original one, so the screens needn't be closed.
    OriginLanguage = UserData::Instance().Locale;
    ShowSettings();
    co_await Super::OnAddToStack();
}

Task JQSettingController::OnRemoveFromStack() {
    if (UserData::Instance().Locale != OriginLanguage) engine::StartTask(CloseAllScreens());
    // The switches and the language picker change UserData only in memory, so without this call
    // their changes would not be saved here.
    UserData::Instance().SerializePrefs();
    co_await Super::OnRemoveFromStack();
}

// The name and the bank card are read here and not in OnAddToStack, because the dialogs opened
// from this screen can change them. The button for binding a card and the card's details are never
// shown together.
void JQSettingController::OnFocus() {
    Super::OnFocus();
    NicknameLabel->SetText(MineUtil::Read<std::string>("name"));
    const bool hasCard = !JQSettingManager::WalletAddress().empty();
    SetShown(BindWalletAddressBtn, !hasCard);
    GoBankAcount->SetActive(hasCard);
    WalletAddressLabel->SetText(JQSettingManager::WalletAddress());
    LabelBankAcount->SetText(JQSettingManager::WalletAcount());
}

// Draws all settings, not only the changed one, so each handler can call this after any change to
// UserData.
void JQSettingController::ShowSettings() {
    const UserData& settings = UserData::Instance();
    SoundCheckGO->SetActive(settings.AudioEnabled);
    MusicCheckGO->SetActive(settings.BGMusicEnabled);
    ReceiveEarningCheckGO->SetActive(settings.ReceiveEarningNotification);
    MaintainEquipCheckGO->SetActive(settings.EquipChargeNotification);
    ShowLanguage->SetText(GetLanguageName(settings.Locale));
}

void JQSettingController::OnModifyNicknameBtnClick() {
    GlobalMenuManager::Instance()->Open("JQChangeNicknameUI");
}

void JQSettingController::OnLogoutBtnClick() {
    AskToConfirm("ID_Setting_AcountTip1", &LogOut);
}

void JQSettingController::OnBindWalletAddressBtnClick() {
    if (TradePassword::CheckPhone("ID_Setting_AcountTip2"))
        GlobalMenuManager::Instance()->Open("JQBindWalletAddressUI");
}

void JQSettingController::OnWalletAddressClick() {
    ShowTip("ID_Setting_AcountTip6");
}

void JQSettingController::OnModifyTransactionPasswordBtnClick() {
    if (!TradePassword::CheckPhone("ID_Setting_AcountTip4")) return;
    // Without a trade password there is nothing to modify, so the player sets one first. Both ways
    // lead to the screen that requests an SMS code, but with different types.
    if (!JQSettingManager::TransactionPasswordHasSetting()) return TradePassword::OpenSetUp();
    SecurityScreen::OpenFor("JQGetVerificationCodeUI", eSecuritySettingType::ModifyTransactionPassword);
}

void JQSettingController::OnModifyLoginPasswordBtnClick() {
    if (TradePassword::CheckPhone("ID_Setting_AcountTip5"))
        SecurityScreen::OpenFor("JQModifyPasswordUI", eSecuritySettingType::ModifyLoginPassword);
}

// Takes a reference into UserData, so the setting itself changes. It must change before
// ShowSettings, which reads it from there.
void JQSettingController::Flip(bool& setting) {
    setting = !setting;
    ShowSettings();
}

void JQSettingController::OnSoundCheck() {
    // This must stay a reference: after Flip it holds the new value. A copy would still hold the
    // old one, and the volume would be set when the player turns the sound off.
    bool& isOn = UserData::Instance().AudioEnabled;
    Flip(isOn);
    if (isOn) engine::SetMasterVolume(1);
}

void JQSettingController::OnMusicCheck() {
    bool& isOn = UserData::Instance().BGMusicEnabled;
    // From here on isOn is the new state, which decides both the posted event and whether the
    // music is opened or stopped.
    Flip(isOn);
    auto& music = JQSettingManager::Instance();
    CorvaneAudio::PostGlobalMusicEvent(music.CurrentMusicEvent, isOn);
    if (isOn) music.OpenBGMusicSwitch();
    else music.StopBGMusicSwitch();
}

void JQSettingController::OnReceiveEarningCheck() {
    Flip(UserData::Instance().ReceiveEarningNotification);
}

void JQSettingController::OnMaintainEquipCheck() {
    Flip(UserData::Instance().EquipChargeNotification);
}

void JQSettingController::OnPopUserAreaRecordBtnClick() {
    std::vector<std::string> names;
    // Adds one name for each language, in the order of LanguageStr, because the picker answers
    // with an index that OnSelectAreaAccountEntryClick applies to LanguageStr. Sorting or
    // filtering the names alone would select the wrong language.
    for (const auto& [language, name] : Symbols::LanguageStr) names.push_back(GetLanguageName(language));
    languages->Offer(names, ShowLanguage->GetText(), {this, &JQSettingController::OnSelectAreaAccountEntryClick});
}

void JQSettingController::OnSelectAreaAccountEntryClick(size_t index) {
    const Language language = Symbols::LanguageStr[index].first;
    // Remembers the choice and compares it with the previous one in a single step. Choosing Thai
    // twice in a row loads the texts only once.
    if (std::exchange(currentSelectLang, language) == language) return;
    // The locale must be set before ShowSettings, which takes the language's name from it. The
    // label therefore changes at once, while SwitchLanguage is still loading the texts.
    UserData::Instance().Locale = language;
    Lumox::Hub::Instance().SetLocale(language);
    ShowSettings();
    Coroutines::Run(SwitchLanguage(language));
}

}  // namespace game
