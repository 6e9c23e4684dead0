#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "ui/common/util/OpenGuarded.h"

#include <string>

namespace game {

/// Methods for opening views, which layouts bind to their buttons.
class UIControllerBase : public Component {
    DESCRIBE(UIControllerBase, Component)
public:
    /// Opens the formation screen. Its start button begins the first battle of the campaign.
    static void PrepareFirstCombat();

    // For views without their own method
    void ToView(const std::string& viewname) { OpenGuarded(viewname); }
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
    void ToInventoryScreen() { OpenGuarded("InventoryView"); }
    void ToChapterScreen() { OpenGuarded("CampaignView", ""); }
    void ToEnchantScreen() { OpenGuarded("NewBB_Strech"); }
    void ToVigorScreen() {}
    void ToGoldScreen();
    void ToNewMapScreen() { OpenGuarded("MapView"); }
    void ToSmallPartnerScreen() { OpenGuarded("SmallPartnerView"); }
    void ToTaskScreen() { OpenGuarded("NormalTaskView"); }
    void ToWelfareView() { OpenGuarded("WelfareHudView"); }
    void ToSettingView();
    void ToDungeonScreen() { OpenGuarded("ZVDungeonView"); }
    void ToZVPartnerScreen() { OpenGuarded("ZVPartnerView", 0); }
    void ToZVPartnerCultivateScreen() { OpenGuarded("ZVPartnerView", 1); }
    void ToLotteryView() { OpenGuarded("LotteryView"); }
    void ToRankView() { OpenGuarded("RankView"); }
    void ToMailView() { OpenGuarded("MailView"); }
    void ToBuyMinerView() { OpenGuarded("BuyMinerView"); }
    void ToPayView() { OpenGuarded("ChargeView"); }
    void ToVipView();
    void ToFriendView() { OpenGuarded("FriendHud"); }
    void ToHelpApplyView() { OpenGuarded("HelpApplyView"); }
    void ToPvpView() { OpenGuarded("PVPMenuView"); }
    void ToActivityView() { OpenGuarded("ActivityView"); }
    void ToStoreView() { OpenGuarded("StoreView", "common"); }
    void ToFirstChargeView() { OpenGuarded("FirstChargeUI"); }
    void ToOnlineGiftView() { OpenGuarded("OnlineGiftUI"); }
    void ToFashion() { OpenGuarded("FashionHud"); }
    void ToLegion();
    void ToZVTestVQView() { OpenGuarded("ZVTestVQView"); }
    void ToZVLegionWarJoinView() { OpenGuarded("ZVLegionWarJoinView"); }
    void ToZVLegionWarQualifyView() { OpenGuarded("ZVLegionWarQualifyView"); }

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
