#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

#include <string>

namespace game {

/// Methods for opening views, which layouts bind to their buttons.
class UIControllerBase : public Component {
    DESCRIBE(UIControllerBase, Component)
public:
    /// Opens a view and blocks input for a moment, so that a double tap doesn't open it twice.
    static void Open(const std::string& viewname, const Value& param = {});
    static void BlockInput();
    /// Opens the formation screen. Its start button begins the first battle of the campaign.
    static void PrepareFirstCombat();

    // For views without their own method
    void ToView(const std::string& viewname) { Open(viewname); }
    /// Opens a function by its id in the function table, if the player's level is high enough.
    void ToFunction(int32_t id);

    // Switch between the two views of the main land.
    void ToHeroes();
    void ToMine();

    // Scenes
    void ToCampaign() {}
    void ToMapScreen();
    void ToCityScreen();
    void ToCombatScreen();
    void ExitCityView();
    void ToFastCombat() { PrepareFirstCombat(); }
    void AutoMove();
    void ReStart();
    void OnConfirmQuitCampaign(int32_t result);

    // Screens
    void ToInventoryScreen() { Open("InventoryView"); }
    void ToChapterScreen() { Open("CampaignView", ""); }
    void ToEnchantScreen() { Open("NewBB_Strech"); }
    void ToVigorScreen() {}
    void ToGoldScreen();
    void ToNewMapScreen() { Open("MapView"); }
    void ToSmallPartnerScreen() { Open("SmallPartnerView"); }
    void ToTaskScreen() { Open("NormalTaskView"); }
    void ToWelfareView() { Open("WelfareHudView"); }
    void ToSettingView();
    void ToDungeonScreen() { Open("ZVDungeonView"); }
    void ToZVPartnerScreen() { Open("ZVPartnerView", 0); }
    void ToZVPartnerCultivateScreen() { Open("ZVPartnerView", 1); }
    void ToLotteryView() { Open("LotteryView"); }
    void ToRankView() { Open("RankView"); }
    void ToMailView() { Open("MailView"); }
    void ToBuyMinerView() { Open("BuyMinerView"); }
    void ToPayView() { Open("ChargeView"); }
    void ToVipView();
    void ToFriendView() { Open("FriendHud"); }
    void ToHelpApplyView() { Open("HelpApplyView"); }
    void ToPvpView() { Open("PVPMenuView"); }
    void ToActivityView() { Open("ActivityView"); }
    void ToStoreView() { Open("StoreView", "common"); }
    void ToFirstChargeView() { Open("FirstChargeUI"); }
    void ToOnlineGiftView() { Open("OnlineGiftUI"); }
    void ToFashion() { Open("FashionHud"); }
    void ToLegion();
    void ToZVTestVQView() { Open("ZVTestVQView"); }
    void ToZVLegionWarJoinView() { Open("ZVLegionWarJoinView"); }
    void ToZVLegionWarQualifyView() { Open("ZVLegionWarQualifyView"); }

    // Features that require a certain level
    void ToAllianceScreen() { ToFunction(10019); }
    void ToPartnerHandbook() { ToFunction(10049); }
    void ToArena() { ToFunction(10018); }
    void ToLadder() { ToFunction(10031); }
};

class MapViewController : public UIControllerBase {
    DESCRIBE(MapViewController, UIControllerBase)
};

}  // namespace game
