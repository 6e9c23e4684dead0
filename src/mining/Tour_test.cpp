/*
 * Describes the screens and states that the screen tour visits. Each entry prepares data, opens a
 * screen and, where needed, presses its way to a certain panel. Spare() excludes buttons that
 * would lead out of the state to be shown, and it is called before the screen opens. A second name
 * tells several entries for one screen apart.
 */
#include "ui/testing/Tour.h"

#include "features/common/MainMenuState.h"
#include "mining/miners/JQMinerDataManager.h"
#include "mining/screens/JQResTipsController.h"
#include "playerdata/tree/DataLookupsCache.h"

namespace game {

TOUR(JQMainMenu) {
    GetMainMenuState().PopupActivity = true;
    // This button opens a browser.
    Spare("Chat/Line");
    // These buttons open screens of other features.
    for (const char* path :
         {"Right/OnMailClick", "Chat/ChatPanel/Open", "Chat/ChatPanel/Lines", "Bottom/DownButtons/0_friend"})
        Spare(path);
    // Unfolded, the chat lies over the coins until the player folds it again.
    Spare("Chat/ChatPanel/Expand");
    Open("JQMainMenu");
}
TOUR(JQResTipsView) {
    // The tip has no content of its own, so it needs a position and the kind of resource to
    // explain.
    Open("JQResTipsView", Value::Of(JQRestTipsData{.pos = {0, 0.7f, 0}, .Type = ResType::SUANLI}));
}
TOUR(JQIncomeView) {
    Open("JQIncomeView", Table{{"getGold", 120}, {"timeInterval", 3725}});
}
TOUR(JQActivityUI) {
    Open("JQActivityUI");
}
TOUR(JQRuleUI) {
    // The rule screen shows the text that it is given, so the localised string is looked up here.
    Open("JQRuleUI", QZ::Localizer::GetString("ID_MINE_RULE"));
}

TOUR(JQMineFieldView) {
    Open("JQMineFieldView");
}
TOUR(JQMineFieldView, NextLevel) {
    Open("JQMineFieldView"), Press("Main/box/OnMineUplevelBtnClick");
}
TOUR(JQMineFieldView, Report) {
    Open("JQMineFieldView"), Press("Main/box/OnMineReportBtnClick");
}

TOUR(JQMinerUI) {
    Open("JQMinerUI"), Press("Road/0");
}
TOUR(JQMinerUIView, Details) {
    Open("JQMinerUIView"), Press("Road/0"), Press("Marker/OnMinerInfoBtnClick"), Press("Gear1");
}
TOUR(JQMinerUIView, Promoted) {
    // Level 4 and title 1 bring miner 502 to the point where the panel offers a promotion. The
    // answers are set before the screen opens because it fetches the miner's record, which has to
    // agree with this. The second answer then raises the title to 2.
    DataLookupsCache::Instance().CacheData("miners.502.level", 4);
    game.Answer("/miner/getMyMinerInfoById", Table{{"miners", Table{{"502", Table{{"title", 1}}}}}});
    game.Answer("/miner/minerUpgrade", Table{{"miners", Table{{"502", Table{{"title", 2}}}}}});
    Open("JQMinerUIView"), Press("Road/1"), Press("Marker/OnMinerInfoBtnClick"), Press("Panel3/box/upgradeBtn");
}
TOUR(JQMinerUIView, Charge) {
    Open("JQMinerUIView"), Press("ChargeAll");
}
TOUR(JQMinerUIView, Buy) {
    // The effect after a purchase blocks input. The next picture shows the panel after it.
    Spare("Panel1/box/OnBuyBtnClick");
    Open("JQMinerUIView"), Press("Buy");
}
TOUR(JQMinerUIView, NewMiner) {
    // The entry makes the purchase itself, so the tour must not buy again. The wait lets the
    // effect end before the new miner is shown.
    Spare("Panel1/box/OnBuyBtnClick"), Spare("Panel2/box/OnBuyAgainClick");
    Open("JQMinerUIView"), Press("Buy"), Press("Panel1/box/OnBuyBtnClick"), user.Wait(2);
}
TOUR(JQMarketMinerInfoView) {
    // Uses one of the player's own miners as the parameter. value() throws if the data lacks miner
    // 503, so the entry cannot pass with an empty screen.
    Open("JQMarketMinerInfoView", Value::Of(JQMinerDataManager::GetMinerDataById(503).value()));
}

TOUR(JQTaskUI) {
    Open("JQTaskUI");
}
TOUR(JQActivateGainUI) {
    Open("JQActivateGainUI");
}
TOUR(JQRankList) {
    Open("JQRankList");
}
TOUR(JQRankList, Invitations) {
    Open("JQRankList"), Press("RankListRequire_InviteRank");
}
TOUR(JQMinerVisitPlayerView) {
    Open("JQMinerVisitPlayerView");
}

}  // namespace game
