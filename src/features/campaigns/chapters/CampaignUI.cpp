/*
 * Fills the detail screen of one campaign and turns its buttons into battles, sweeps and resets.
 * Show stores the names, copies the templates and registers the data paths; their updates run
 * EnableButtons, which works out stars, remaining fights and costs from the player data again. A
 * battle gets its campaign through the static m_FightCampaignName, while sweeps and resets go out
 * through UIServerRequest widgets. The click handlers check the limits first and show a message or
 * an offer when one is reached.
 */
#include "features/campaigns/chapters/CampaignUI.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/alliance/AllianceUtil.h"
#include "features/battle/BattleReadyHudController.h"
#include "features/battle/results/CampaignStarController.h"
#include "features/campaigns/chapters/ChaptersUI.h"
#include "features/campaigns/chapters/UIChapterList.h"
#include "features/campaigns/maps/CampaignTextureCmp.h"
#include "features/common/items/UIShowItem.h"
#include "features/guide/GuideManager.h"
#include "gamedata/BattleType.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "scenes/MainLandLogic.h"
#include "service/login/Account.h"
#include "shell/events/CorvaneTelemetry.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/messages/OfferTopUp.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIController.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CampaignUI, m_LabelVigorValue, m_LabelCampaignDesc, m_LabelMultiBltzBtn, m_LabelCampaignName,
                 m_LabelCampaignName2, m_RestTimes, m_IconCampaign, m_StarsController, m_ButtonsBlzt, m_ButtonReset,
                 m_BlitzRequest, m_ResetRequest, m_GetDataRequest, m_DropList, m_VigorDataID, OnFightClick,
                 OnFightFastClick, OnFightFastMultiClick, OnResetChallangeTimes, OnSetBuddysClick)

namespace {

// Stands for "no limit", both for a campaign with a challenge_num of 0 and for one that costs no
// vigor.
constexpr int32_t MAX_CHALLANGE_TIMES = 999999;
constexpr int32_t MaxStar = 3;
constexpr int32_t kDefaultVigorCost = 6;
constexpr int64_t kMostBlitzTimes = 5;

constexpr int32_t kNeedsVipLevel = 902050;
constexpr int32_t kTooLittleVigor = 902085;
constexpr int32_t kNoFightsLeft = 902171;
constexpr int32_t kConfirmReset = 902178;
constexpr int32_t kNoResetsLeft = 902179;

// Runs as the callback of the loading screen and gets no argument, so it reads the campaign from
// m_FightCampaignName, which must be set by then.
void RequestBattle() {
    const std::string& name = CampaignUI::m_FightCampaignName();
    Debug::Log("GoToCampaign!!!");
    MainLandLogic::GetInstance().RequestFastCombatTransition(eBattleType::FastCampaignBattle, name);
    CorvaneTelemetry::PostStartLevel("CampaignBattle" + name);
}

bool IsInHeroChapter(const std::string& campaignName) {
    const auto& scenes = SceneTemplateManager::Instance();
    const auto campaign = scenes.GetCampaign(campaignName);
    // An unknown campaign or chapter ends as a null chapter, which counts as not being a hero
    // chapter.
    const auto chapter = campaign ? scenes.GetChapter(campaign->chapter) : nullptr;
    return chapter && eChapterType(chapter->type) == eChapterType::Hero;
}

}  // namespace

std::string& CampaignUI::m_FightCampaignName() {
    static Global<std::string> name(Lifetime::Account);
    return *name;
}

void CampaignUI::FightFastCampaign() {
    UIStack::Instance()->ShowLoadingScreen(RequestBattle, false, false, true);
}

void CampaignUI::Fight(const std::string& campaignName) {
    // Must be stored before FightFastCampaign, whose callback reads it.
    m_FightCampaignName() = campaignName;
    if (IsInHeroChapter(campaignName)) {
        GlobalMenuManager::PushCache(ChaptersUI::kViewName);
        // ChaptersUI takes this type when it is opened without a parameter, so the player comes
        // back to the hero tab.
        ChaptersUI::m_eChapterType() = eChapterType::Hero;
    }
    FightFastCampaign();
}

void CampaignUI::Show(const std::string& campaignPath, const std::string& campaignName, const std::string& chapterName,
                      bool needCancelChapterList) {
    m_CampaignTargetDataID = campaignPath;
    m_CampaginName = campaignName;
    m_NeedCancelChapterList = needCancelChapterList;
    m_BlitzRequest->onResponse = {this, &CampaignUI::OnFightFast};
    m_GetDataRequest->onResponse = {this, &CampaignUI::OnRequestData};
    // Nothing is redrawn here: the labels and buttons change when a registered data path is
    // updated.
    m_ResetRequest->onResponse = {this, [this](Lumox::Response& response) { m_ResetRequest->CheckResponse(response); }};

    // The templates come first, because ShowCampaignData and EnableButtons both read the copies.
    GetCampaignsStaticData(chapterName);
    ShowCampaignData();
    AddDataID();
    // The campaign is shown already, so a refused refresh doesn't keep the player out.
    if (NeedRefreshData() && !GuideManager::Instance().GuideState()) m_GetDataRequest->SendWith({});
}

// True once the time in next_ts is reached. Without that entry, no refresh is due.
bool CampaignUI::NeedRefreshData() {
    const Value& due = Dot::Find("userCampaignStatus.next_ts", GetPlayerData());
    return due && Time::Now() >= Dot::Double("", due, 0);
}

void CampaignUI::OnRequestData(Lumox::Response& response) {
    if (m_GetDataRequest->CheckResponse(response)) EnableButtons();
}

void CampaignUI::GetCampaignsStaticData(const std::string& chapterName) {
    const auto foundCampaign = SceneTemplateManager::Instance().GetCampaign(m_CampaginName);
    const auto foundChapter = SceneTemplateManager::Instance().GetChapter(chapterName);
    const bool isKnown = foundCampaign && foundChapter;
    // The fallback has a vigor cost, so GetVigorTimes still limits the fights by the player's
    // vigor.
    campaign = isKnown ? *foundCampaign : CampaignTemplate{.cost_vigor = kDefaultVigorCost};
    chapter = isKnown ? *foundChapter : ChapterTemplate();
}

void CampaignUI::ShowCampaignData() {
    m_LabelCampaignDesc->SetText(campaign.map_desc);
    m_LabelCampaignName->SetText(chapter.display_name + "  " + campaign.display_name);
    m_LabelCampaignName2->SetText(campaign.display_name);
    m_IconCampaign->SetSpriteName(campaign.icon);
    ShowDropList();
}

// The list shows what can drop, not how much, so each count is set to 1. An id that isn't among
// the general economy items is shown as a hero shard.
void CampaignUI::ShowDropList() {
    std::vector<ShowItemData> drops = UIShowItem::ToDrops(Split(campaign.award_icon, ','));
    for (ShowItemData& drop : drops) {
        drop.count = 1;
        if (!EconemyTemplateManager::Instance().GetGeneral(drop.id)) drop.type = "heroshard";
    }
    UIShowItem::Fill(m_DropList, drops);
}

void CampaignUI::AddDataID() {
    // Show can run again for another campaign, whose screen must not keep listening to the paths
    // of the previous one.
    ClearRegisteredDataIDs();
    for (const std::string& path :
         {m_VigorDataID, m_CampaignTargetDataID + ".stars", m_CampaignTargetDataID + ".current_times"})
        RegisterDataID(path);
}

void CampaignUI::OnLookupUpdate(const std::string&, const Value&) {
    // Until Show has set a name there is no campaign to look up, so earlier updates are ignored.
    if (!m_CampaginName.empty()) EnableButtons();
}

int32_t CampaignUI::GetProgress(std::string_view member) const {
    return Dot::Integer(Format("{0}.{1}", m_CampaignTargetDataID, member), GetPlayerData(), 0);
}

// A limit of 5 with 3 fights done leaves 2. The result is negative if more fights are recorded
// than the limit allows, so callers test for less than 1 or clamp it.
int64_t CampaignUI::GetRestTimes() const {
    return int64_t(campaign.challenge_num != 0 ? campaign.challenge_num : MAX_CHALLANGE_TIMES) -
           GetProgress("current_times");
}

// The division rounds down: 20 vigor at a cost of 6 is enough for 3 fights. A cost of 0 or less
// must not reach the division.
int32_t CampaignUI::GetVigorTimes() const {
    return campaign.cost_vigor > 0 ? BalanceResourceUtil::GetUserVigor() / campaign.cost_vigor : MAX_CHALLANGE_TIMES;
}

// A sweep needs all three stars. After that the scarcer of fights and vigor decides, up to 5: with
// 9 fights left and vigor for 3, the result is 3; with vigor for 8, it is 5.
int32_t CampaignUI::GetBlitzTimes() const {
    if (GetProgress("stars") < MaxStar) return 0;
    return int32_t(std::clamp<int64_t>(std::min<int64_t>(GetRestTimes(), GetVigorTimes()), 0, kMostBlitzTimes));
}

void CampaignUI::EnableButtons() {
    const int32_t stars = GetProgress("stars");
    m_StarsController->Light(stars);
    // The sweep buttons depend on the stars alone. Missing fights or vigor are handled on the
    // click, where Blitz can tell the player the reason.
    for (const Ref<Button>& button : m_ButtonsBlzt) button->SetClickable(stars >= MaxStar);
    m_LabelMultiBltzBtn->SetText(Localizer::GetString("ID_SAODANG") + ToText(GetBlitzTimes()));

    const bool isLimited = campaign.challenge_num != 0;
    m_RestTimes->SetText(Format("{0}{1}/{2}", Localizer::GetString("ID_SPECIAL_ACTIVITY_LEFT_NUM"), GetRestTimes(),
                                campaign.challenge_num));
    SetShown(m_RestTimes, isLimited);
    m_ButtonReset->SetActive(isLimited && GetRestTimes() == 0);
    // The cost is red if the vigor isn't enough for a single fight, and green otherwise.
    m_LabelVigorValue->SetText(Format("{0}{1}[-]", GetVigorTimes() < 1 ? "[FF0000]" : "[00FF00]", campaign.cost_vigor));
}

void CampaignUI::OnFightClick() {
    if (AllianceUtil::GetIsInTransferDart("ID_CAMPAGIN")) return;
    // Fights are checked before vigor, so a player who has run out of both is offered a reset
    // first.
    if (GetRestTimes() < 1) return DoRestTimesLessAction();
    if (GetVigorTimes() < 1) return;
    Fight(m_CampaginName);
    GetSceneObject().Get<UIController>()->Close();
    UIStack::Instance()->ClearEnstackQueue();
}

void CampaignUI::OnFightFastClick() {
    IgnoreSecondTap();
    Blitz(1);
}

void CampaignUI::OnFightFastMultiClick() {
    constexpr char kPrivilege[] = "can_blitz_ten_times";
    IgnoreSecondTap();
    const auto& vip = VIPTemplateManager::Instance();
    // The message gets the VIP level at which the privilege opens as its parameter "0".
    if (!vip.GetIsOpen(kPrivilege)) return ShowMessage(kNeedsVipLevel, {{"0", vip.GetOpenLevel(kPrivilege)}});
    Blitz(GetBlitzTimes());
}

// GetBlitzTimes covers stars, fights and vigor in one test. EnableButtons keeps the sweep buttons
// unclickable below three stars, so a 0 on a click is put down to fights first and otherwise to
// vigor.
void CampaignUI::Blitz(int32_t times) {
    if (GetBlitzTimes() > 0) m_BlitzRequest->SendWith({times, m_CampaginName});
    else if (GetRestTimes() < 1) DoRestTimesLessAction();
    else ShowMessage(kTooLittleVigor);
}

void CampaignUI::OnFightFast(Lumox::Response& response) {
    // After a failure no rewards are stored and the result screen stays closed.
    if (!response.sucessful) return ShowFailure(response, {}, AlertLabels::Confirm());
    // Store the rewards now, because the result screen needs them and the reply's messages may be handled later.
    for (const Value& message : Dot::Array("", response.async)) {
        if (Dot::String("message", message, "") == "rewardData")
            DataLookupsCache::Instance().CacheData(Dot::Object("payload", message));
    }
    GlobalMenuManager::Instance()->Open("CampaignBlitzView");
}

// Confirming leads to the same handler as the reset button, so the player is asked a second time,
// then with the price.
void CampaignUI::DoRestTimesLessAction() {
    AskToConfirm(kNoFightsLeft, {}, {this, &CampaignUI::OnResetChallangeTimes});
}

void CampaignUI::OnResetChallangeTimes() {
    const int32_t bought = GetProgress("buy_times");
    // A buy_times below 1 means that resets are unlimited. With a buy_times of 2, the third
    // attempt to buy is refused.
    if (campaign.buy_times >= 1 && bought >= campaign.buy_times) return ShowMessage(kNoResetsLeft);
    if (BalanceResourceUtil::GetUserDiamond() < campaign.buy_price) return OfferTopUp();
    // Runs only after the player confirms; until then nothing is sent.
    const auto buy = [this] { m_ResetRequest->SendWith({m_CampaginName}); };
    AskToConfirm(kConfirmReset, {{"0", campaign.buy_price}, {"1", bought}, {"2", campaign.buy_times}}, {this, buy});
}

void CampaignUI::OnSetBuddysClick() {
    IgnoreSecondTap();
    BattleReadyHudController::OpenTeam();
}

}  // namespace game
