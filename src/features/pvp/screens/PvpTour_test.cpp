/*
 * Opens the PvP screens one after another for the tour, each in a state worth looking at. Screens
 * that show a running match or a result get their data first, from the managers or from a made-up
 * server message; the others are simply opened.
 */
#include "core/runtime/Time.h"
#include "features/pvp/ArenaManager.h"
#include "features/pvp/LadderManager.h"
#include "features/pvp/herobattle/ZVHeroBattleAPI.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;

namespace {

/// Sends the server's message for a turn of the player.
void SetMatch(const char* status, const List& ownPicks, const List& otherPicks, const List& ownBans,
              const List& otherBans) {
    // The player's uid is 1, and opUid below has the same value, which makes it the player's turn.
    const Table own{{"uid", 1}, {"name", "Mira"}, {"level", 30}, {"bandTplIds", ownBans}, {"selectedTplIds", ownPicks}};
    const Table other{
        {"uid", 51}, {"name", "Oska"}, {"level", 32}, {"bandTplIds", otherBans}, {"selectedTplIds", otherPicks}};
    // The turn ends 30 seconds from now, so the screen opens with time left.
    ZVHeroBattleAPI::HeroBattleData().OnUpdate(
        Table{{"sides", List{own, other}}, {"status", status}, {"opUid", 1}, {"nextTs", Time::Now() + 30}});
}

}  // namespace

TOUR(PVPMenuView) {
    Open("PVPMenuView");
}

TOUR(ArenaHudUI) {
    Open("ArenaHudUI");
}
TOUR(ArenaLogUI) {
    ArenaManager::Instance().GetInfo(), Open("ArenaLogUI");
}
TOUR(ZVArenaRankAwardUI) {
    Open("ZVArenaRankAwardUI");
}
TOUR(ArenaHighestRankUI) {
    // Has to be set before opening, as the screen reads it while it is added to the stack. From 9
    // to 2 is an improvement of 7 places.
    ArenaManager::Instance().HightestInfo = {
        .CurrentRank = 2, .HighestRecord = 9, .RankAward = {.Gold = 5000, .HC = 70}};
    Open("ArenaHighestRankUI");
}

TOUR(LadderUI) {
    Open("LadderUI");
}
TOUR(MatchCountDownView) {
    Open("MatchCountDownView");
}
TOUR(ZVMatchSuccessUI) {
    // The ladder's data must have arrived before the screen opens, hence the Settle in between.
    LadderManager::Instance().GetInfo();
    Settle();
    Open("ZVMatchSuccessUI", Table{{"ladder", Table{{"match_result", Table{{"playerName", "Oska"}, {"point", 672}}}}}});
}

TOUR(ZVHeroBattleMatch) {
    Open("ZVHeroBattleMatch");
}
TOUR(ZVHeroBattleMatch, Rewards) {
    Open("ZVHeroBattleMatch"), Press("OnAwardClick");
}
TOUR(ZVHeroBattleMenu, Ban) {
    SetMatch("banhero", {}, {}, {}, {}), Open("ZVHeroBattleMenu");
}
TOUR(ZVHeroBattleMenu, Pick) {
    SetMatch("selecthero", {"10011", "10014"}, {"10021", "10020"}, {"10013"}, {"10022"});
    Open("ZVHeroBattleMenu");
}

TOUR(RankView) {
    Open("RankView");
}
TOUR(RankView, Ladder) {
    Open("RankView", "PersonalRankList/PersonalLadderRank");
}
TOUR(RankView, Alliances) {
    Open("RankView", "GangRankList/GangFightRank");
}
// The space and the "(1)" belong to the page's name.
TOUR(RankView, Tower) {
    Open("RankView", "InfiniteChallengeRankList/LayerRank (1)");
}

}  // namespace game
