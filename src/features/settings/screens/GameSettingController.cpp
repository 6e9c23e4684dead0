/*
 * Runs the settings screen with its two tabs: the player's card and the switches. The card is
 * filled from the data cache when the screen opens, while the rows of switches are built on the
 * first visit to their tab. A switch changes UserData at once, but the slider's choice waits in
 * chosenPlayerNum until OnCancelButtonClick applies it and saves the preferences. Rename, leaving
 * the alliance and logout each ask for confirmation before they act.
 */
#include "features/settings/screens/GameSettingController.h"

#include "account/creation/NameSelectHerosController.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/audio/Sounds.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/activities/limited/TimeLimitActivityLogic.h"
#include "features/alliance/AllianceMembership.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/data/AllianceAccount.h"
#include "features/alliance/data/AllianceDetail.h"
#include "features/hud/MenuCreators.h"
#include "features/hud/NormalActivityNoticeController.h"
#include "features/partners/InventoryAttributesCalc.h"
#include "features/partners/SkillGrid.h"
#include "features/settings/GameSettingData.h"
#include "features/settings/screens/ChangeNicknameController.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "scenes/players/PlayerManagerForFilter.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "service/login/YQAuthenticator.h"
#include "shell/refresh/AutoRefreshingManager.h"
#include "shell/refresh/VigorDeltaTimeRefresher.h"
#include "shell/settings/UserData.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/common/heroes/BuddyAttributesManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/messages/OfferTopUp.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(GameSettingController, PlayerPage, PlayerTabLabel, NicknameLabel, LevelLabel, ExpProgressLabel,
                 ExpProgressBar, BuddyLevelLimitLabel, AllianceNameLabel, LeaveAllianceBtn, VigorLabel,
                 VigorRecoverOneLabel, VigorRecoverAllLabel, AccountIdLabel, RaceSprite, HeadRootNode,
                 InputExchangeCodeBtn, ChangeRaceBtn, SettingPage, SettingTabLabel, NotificationTemplate,
                 NotificationGrid, PlayerNumLabel, PlayerNumSlider, OnPlayerTab, OnSettingTab, OnChangeNicknameBtnClick,
                 OnLeaveAllianceBtnClick, OnInputExchangeCodeBtnClick, OnLogoutBtnClick, OnChangeRaceBtnClick,
                 OnBoxCheck, OnPlayerNumSlideValueChanged)

namespace {

constexpr int32_t kConfirmRenameMessage = 902044;
constexpr int32_t kOwnerCannotLeaveMessage = 902046;
constexpr int32_t kConfirmLeaveMessage = 901059;
constexpr int32_t kConfirmLogoutMessage = 902049;
constexpr int32_t kMostPlayers = 30;
// Counts as low itself: 9 is low, 10 isn't.
constexpr int32_t kLowVigor = 9;

/// The setting of each row. Null for duel requests, whose setting is stored by the server.
constexpr bool UserData::* kSwitches[] = {&UserData::AudioEnabled,
                                          &UserData::VigorRecoverFullNotification,
                                          nullptr,
                                          &UserData::SkillCameraRotateEnabled,
                                          &UserData::StoreRefreshNotification,
                                          &UserData::ReceiveVigorNotification,
                                          &UserData::ActivityOpenNotification,
                                          &UserData::AllianceBattleOpenNotification};
// Catches a row missing from one table, but not a different order. Row i takes its text from
// NotificationKeyDic and its value from kSwitches, so a new setting must go to the same place in
// both.
static_assert(std::size(kSwitches) == GameSettingData::NotificationKeyDic.size());

bool IsOn(size_t row) {
    return kSwitches[row] ? UserData::Instance().*kSwitches[row] : UserData::Instance().PkRequestEnabled();
}

// A local setting changes only in memory and is saved when the player leaves with the back button.
// The duel setting goes through UserData's own setter instead.
void Flip(size_t row) {
    if (kSwitches[row]) UserData::Instance().*kSwitches[row] = !IsOn(row);
    else UserData::Instance().SetPkRequestEnabled(!IsOn(row));
}

/// The lead hero's slot in the view "RoleSelectView"; 0 if players can't choose this hero.
int32_t GetLeadRole() {
    std::string characterId;
    DataLookupsCache::Instance().SearchDataByID("{buddyinventory.pos0.buddy.buddyid}.character_id", characterId);
    return NameSelectHerosController::FindRole(characterId);
}

}  // namespace

Task GameSettingController::OnAddToStack() {
    // The list of members, which decides whether an owner may leave, is only fetched while it has a listener.
    IsRegisterListener = AllianceUtil::IsJoinedAlliance();
    if (IsRegisterListener)
        GameDataLumoxManager::Instance().RegisterListener(AllianceMembership::detailMembersDataId,
                                                          {this, &GameSettingController::OnAllianceMembersListener});
    ShowTab(true);
    SetExchangecodeVisible();
    RefreshPlayerPanel();
    RefreshVigor();
    co_await Super::OnAddToStack();
}

Task GameSettingController::OnRemoveFromStack() {
    // Uses the answer from opening time instead of asking again, since the player may have left
    // the alliance on this screen and the listener must still be removed.
    if (IsRegisterListener)
        GameDataLumoxManager::Instance().UnRegisterListener(AllianceMembership::detailMembersDataId,
                                                            {this, &GameSettingController::OnAllianceMembersListener});
    DestroySelf();
    co_return;
}

void GameSettingController::OnFocus() {
    Super::OnFocus();
    // The rename screen opens above this one and changes the cached name, so the label is read
    // again on return.
    SetPlayerName(GetPlayerName());
}

void GameSettingController::OnCancelButtonClick() {
    // Empty unless the player moved the slider, so a stored value such as -1 survives a visit
    // without a choice.
    if (chosenPlayerNum) {
        UserData::Instance().PlayerNum = *chosenPlayerNum;
        PlayerManagerForFilter::Instance().SetMaxManagedPlayer(*chosenPlayerNum);
    }
    // Comes after the player number is set, so that the number is saved together with the
    // switches.
    UserData::Instance().SerializePrefs();
    Super::OnCancelButtonClick();
}

// Only switches what is visible. The rows of the settings page are built by OnSettingTab, so
// showing that page from elsewhere would leave it empty.
void GameSettingController::ShowTab(bool isPlayerPress) {
    using namespace GameColorValue;
    PlayerPage->SetActive(isPlayerPress);
    SettingPage->SetActive(!isPlayerPress);
    PlayerTabLabel->SetColour(isPlayerPress ? Yellow_Light_Color : Gray_Color);
    SettingTabLabel->SetColour(isPlayerPress ? Gray_Color : Yellow_Light_Color);
}

// The player's card

std::string GameSettingController::GetPlayerName() {
    // Stays empty if the cache holds no name.
    std::string name;
    DataLookupsCache::Instance().SearchDataByID("name", name);
    return name;
}

// Touches nothing of this screen: it clears static state that other features keep between their
// own screens.
void GameSettingController::Reset() {
    SigninMenuCreator::SetFirstOpen(true);
    NormalActivityNoticeController::HaveCloseActivitys().clear();
    TimeLimitActivityLogic::ActivityNewHintStates().clear();
    SkillGrid::ResetSkillStatesData();
}

void GameSettingController::SetPlayerName(const std::string& name) {
    NicknameLabel->SetText(name);
}

std::string GameSettingController::GetAllianceName() {
    // The detail is read only for a member; an empty name stands for having no alliance.
    return AllianceUtil::IsJoinedAlliance() ? AllianceMembership::Instance().Detail->Name : "";
}

void GameSettingController::SetAllianceName(const std::string& name) {
    AllianceNameLabel->SetText(name.empty() ? Localizer::GetString("ID_HAVA_NOT_JOIN_ANY_ALLIANCE") : name);
    // The empty name also locks the leave button, which is how LeaveAlliance updates the card with
    // a single call.
    LeaveAllianceBtn->SetClickable(!name.empty());
}

void GameSettingController::RefreshPlayerPanel() {
    // Set before the first return, so the button is right even if no hero is found.
    ChangeRaceBtn->SetActive(GetLeadRole() > 0);
    int32_t templateId = 0;
    // Without a template id the rest of the card isn't filled by this method.
    if (!DataLookupsCache::Instance().SearchDataByID("{buddyinventory.pos0.buddy.buddyid}.template_id", templateId))
        return Debug::LogWarning("SearchDataByID heroData fail");
    if (!CharacterTemplateManager::Instance().GetHeroStat(templateId)) Debug::LogWarning("HeroStat is null");

    RaceSprite->SetSpriteName(
        BuddyAttributesManager::AttributeLogo(BuddyAttributesManager::GetAttributeType(templateId)));
    std::string icon = BuddyAttributesManager::GetTemplateIcon(templateId);
    if (icon.empty()) {
        Debug::LogWarning("find hero id fail templateid={0}", templateId);
        // A hero without an icon gets this one, so that the step below still has a head to show.
        icon = "Header_Yuanhao";
    }
    // "Header_Yuanhao" becomes "Yuanhao", and SetHeroShow looks for "Icon_Yuanhao". The minimum
    // keeps substr from throwing on a name shorter than the prefix.
    SetHeroShow(icon.substr(std::min(icon.size(), std::string_view("Header_").size())));

    SetPlayerName(GetPlayerName());
    LevelLabel->SetText(BalanceResourceUtil::GetMinePlayerLevel());
    // The buddies' limit is shown as the player's own level, so the text is simply copied.
    BuddyLevelLimitLabel->SetText(LevelLabel->GetText());
    std::string progress;
    // Also writes the text into progress, so it must run before the label below is set.
    ExpProgressBar->SetValue(InventoryAttributesCalc::GetHeroExpPercent(progress));
    ExpProgressLabel->SetText(progress);
    SetAllianceName(GetAllianceName());
    AccountIdLabel->SetText(Lumox::LoginManager::Instance().LocalUserId().ToString());
}

void GameSettingController::SetHeroShow(const std::string& heroName) {
    const SceneObject* shown = HeadRootNode->FindPath("Icon_" + heroName);
    // Returns before a head is hidden, so an unknown hero leaves the current picture in place.
    if (!shown) return Debug::Log("HeroTransDic.ContainsKey(heroName)==false heroName={0}", heroName);
    for (const std::string look : GameStringValue::HeroNameArr) {
        // Switches the heads named in HeroNameArr so that just the one found above is on. A listed
        // name without an object is logged and passed over.
        if (SceneObject* head = HeadRootNode->FindPath("Icon_" + look)) head->SetActive(head == shown);
        else Debug::LogWarning("HeadRootNode.Find(Icon_ + heroName) fail heroName={0}", look);
    }
}

void GameSettingController::SetExchangecodeVisible() {
    bool isOpen = false;
    // If the cache has no such flag, isOpen stays false and the button is hidden.
    if (!DataLookupsCache::Instance().SearchDataByID("isOpenEC", isOpen)) Debug::Log("isOpenEC not found");
    InputExchangeCodeBtn->SetActive(isOpen);
}

void GameSettingController::RefreshVigor() {
    using namespace GameColorValue;
    const int32_t vigor = BalanceResourceUtil::GetUserVigor();
    const int32_t most = BalanceResourceUtil::GetUserVigorMax();
    // Full is tested before low. With a maximum of 100, 100 or more is green, 9 or less is red,
    // and 10 to 99 take the third colour.
    const char* colour = vigor >= most ? Green_Str : vigor <= kLowVigor ? Red_Str : Write_Str;
    VigorLabel->SetText(GetFormatColorStr(colour, ToText(vigor)) + "/" + ToText(most));

    const auto* refresher = AutoRefreshingManager::Instance().GetDeltaRefresher<VigorDeltaTimeRefresher>();
    // The countdowns come from the refresher, so they are shown only if there is one and vigor is
    // still missing.
    if (vigor < most && refresher) {
        VigorRecoverOneLabel->SetText(refresher->GetVigorRecoverOneCountDown() +
                                      Localizer::GetString("ID_RECOVER_ONE_AFTER"));
        VigorRecoverAllLabel->SetText(refresher->GetVigorRecoverAllCountDown() +
                                      Localizer::GetString("ID_RECOVER_ALL_AFTER"));
        return;
    }
    // Reached when vigor is full or there is no refresher. In the second case both labels are
    // emptied, so no old countdown stays.
    const std::string full = vigor >= most ? Localizer::GetString("ID_HAVE_RECOVER_FULL") : "";
    VigorRecoverOneLabel->SetText(full);
    VigorRecoverAllLabel->SetText(full);
}

void GameSettingController::OnChangeNicknameBtnClick() {
    // Checked before the question, so a player who can't pay isn't asked to confirm a rename. The
    // rename screen checks again before sending.
    if (!ChangeNicknameController::CanAffordRename()) return OfferTopUp();
    AskToConfirm(kConfirmRenameMessage, {}, [] { GlobalMenuManager::Instance()->Open("ChangeNicknameUIView"); });
}

void GameSettingController::OnChangeRaceBtnClick() {
    // Hands over the slot of the current lead hero as text.
    GlobalMenuManager::Instance()->Open("RoleSelectView", Table{{"role", ToText(GetLeadRole())}});
}

void GameSettingController::OnLeaveAllianceBtnClick() {
    // Relies on the list requested by the listener from OnAddToStack. An owner who is the only
    // member has a size of 1 and may leave; with a second member the owner is stopped here.
    const bool hasOthers = AllianceMembership::Instance().DetailMembers->Members.size() > 1;
    if (hasOthers && AllianceUtil::IsOwner(AllianceUtil::GetLocalUid())) return ShowMessage(kOwnerCannotLeaveMessage);
    AskToConfirm(kConfirmLeaveMessage, {}, {this, &GameSettingController::LeaveAlliance});
}

void GameSettingController::LeaveAlliance() {
    const auto onAnswer = [this](bool hasLeft) {
        // After a refusal the name and the button stay as they were.
        if (hasLeft) SetAllianceName("");
    };
    AllianceMembership::Instance().LeaveAlliance({this, onAnswer});
}

void GameSettingController::OnInputExchangeCodeBtnClick() {
    GlobalMenuManager::Instance()->Open("ExchangeCodeUIView");
}

static void LogOut() {
    // Forgotten before the disconnect, so whatever the disconnect sets off finds no saved
    // password.
    Lumox::YQAuthenticator::ForgetPassword();
    Lumox::Hub::Instance().Disconnect(true);
}

void GameSettingController::OnLogoutBtnClick() {
    AskToConfirm(kConfirmLogoutMessage, {}, &LogOut);
}

// The switches

void GameSettingController::OnSettingTab() {
    ShowTab(false);
    // The exchange returns the old flag and sets it at once, so the rows are built a single time;
    // a second run would add them again.
    if (!std::exchange(IsHaveRefreshSettingPanel, true)) RefreshSettingPanel();
}

void GameSettingController::RefreshSettingPanel() {
    for (size_t i = 0; i < std::size(kSwitches); ++i) {
        const char* textId = GameSettingData::NotificationKeyDic[i].second;
        // The rows are added in table order and named after their text id. OnBoxCheck counts on
        // this order, because it takes a row's place among its siblings as its index.
        SceneObject& row = GameUtils::InstantiateEx(*NotificationTemplate, NotificationGrid.Get(), textId);
        row.FindPath("Label")->Get<Label>()->SetText(Localizer::GetString(textId));
        checkMarks.push_back(row.FindPath("CheckBox/Sprite"));
    }
    RefreshCheckMarks();
    // Lets the screen follow changes to the duel setting in the cache, such as a value that goes
    // back after the server refused it.
    DataLookupsCache::Instance().AddLookup(UserData::SettingPath, *this);
    const int32_t playerNum = UserData::Instance().PlayerNum;
    // A stored 15 gives 0.5, and -1 is clamped to 0. The result is kept before the slider gets it,
    // so that the change handler can tell this value from a choice.
    untouchedSliderValue = Clamp01(float(playerNum) / kMostPlayers);
    PlayerNumSlider->SetValue(untouchedSliderValue);
    PlayerNumLabel->SetText(playerNum);
    PlayerNumSlider->onChange.Add(this, &GameSettingController::OnPlayerNumSlideValueChanged);
}

void GameSettingController::RefreshCheckMarks() {
    for (size_t i = 0; i < checkMarks.size(); ++i) checkMarks[i]->SetActive(IsOn(i));
}

void GameSettingController::OnBoxCheck() {
    // The pressed button sits on the row itself, so its place in the grid is the index into
    // kSwitches.
    const size_t index = Button::Current()->GetSceneObject().GetSiblingIndex();
    if (index >= std::size(kSwitches)) return Debug::LogError("index >= NotificationList.Count index={0}", index);
    Flip(index);
    if (UserData::Instance().AudioEnabled) engine::SetMasterVolume(1);
    // Reads the settings again instead of toggling the mark, so the marks show the values really
    // held.
    RefreshCheckMarks();
}

void GameSettingController::OnPlayerNumSlideValueChanged() {
    // The slider also reports its initial value, which mustn't replace a stored -1.
    if (!chosenPlayerNum && PlayerNumSlider->GetValue() == untouchedSliderValue) return;
    // The fraction is cut off: 0.5 gives 15, 0.99 gives 29, and only the right end gives 30. Once
    // a choice is made, going back to the starting position counts as a choice too.
    chosenPlayerNum = int32_t(PlayerNumSlider->GetValue() * kMostPlayers);
    PlayerNumLabel->SetText(*chosenPlayerNum);
}

}  // namespace game
