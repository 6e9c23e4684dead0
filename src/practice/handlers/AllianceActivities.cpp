/*
 * Answers the requests for three alliance activities: the race battle, the dungeon with its
 * storehouse, and the escorts. Each function derives its answer from the player's table and
 * returns the nodes that change, so the steps of an activity are linked by what earlier answers
 * stored there. A battle goes from the application to the fields and ends with a delayed request
 * that reports the result. An escort goes from an offer of carts through acceptance to completion,
 * with states on both the player and the cart.
 */
#include "engine/base/system/DateTime.h"
#include "practice/handlers/AllianceData.h"
#include "practice/handlers/Rewards.h"

namespace practice::alliance {

namespace {

using namespace QZ;

// The race battle. Its time slot begins directly after the application, so that all phases can be played.

constexpr int kPrepareSeconds = 60, kBattleSeconds = 90, kWindowSeconds = 300;
// The result follows 100 seconds after the application, which is later than the battle phase is
// long and well within the window of 300 seconds.
constexpr int kResultSeconds = kBattleSeconds + 10;
// The order has a meaning: GetField spreads the members by index and gives the last field more
// points, and EndBattle chooses the results by index.
constexpr const char* kFields[] = {"shui", "huo", "jin", "mu", "tu", "eastsea"};

// Writes a moment as seconds, minutes, hours, any day, any month and the weekday, so it recurs
// weekly. The fields are in local time.
List ToCron(int time) {
    const DateTime local = DateTime::FromUnixSeconds(time).ToLocal();
    return List{Value(local.Format("s m H") + " * * " + ToText(local.DayOfWeek()))};
}

// Moves the battle's time slot to the present and marks the player's alliance as registered.
// EnterField checks that mark.
Table ApplyForBattle(const Table&, const Table& player) {
    const int now = GetNow(player);
    // The other entries of the interval table are kept, and just the start and the end of the
    // qualifiers are replaced.
    const Table cron = With(player, "alliancesBattle.configs.cron_interval",
                            {{"qualifiers_start", ToCron(now)}, {"qualifiers_end", ToCron(now + kWindowSeconds)}});
    const Table phases{{"prepare", kPrepareSeconds}, {"battle", kBattleSeconds}};
    return {{"alliancesBattle", Table{{"configs", Table{{"cron_interval", cron}, {"battle_interval", phases}}},
                                      {"info", Table{{"isApply", true}}}}},
            {"@later", Table{{"seconds", kResultSeconds}, {"path", "/alliancesBattle/onResult"}}}};
}

/// Returns a copy of a field as it was last. At first, the members are spread evenly over the fields.
Table GetField(const Table& player, size_t index) {
    const Table known = With(player, std::string("alliancesBattle.battleFields.") + kFields[index], {});
    // A stored field wins over the initial spread, so that changes made by ChangePosition survive.
    if (!known.Empty()) return known;
    const Table members = With(player, "alliance.detailMembers", {});
    // The five places exist from the start, with null for an empty one, and their number limits
    // the loop below.
    Table places{{"0", Value()}, {"1", Value()}, {"2", Value()}, {"3", Value()}, {"4", Value()}};
    for (size_t place = 0; place < places.Size(); ++place) {
        // Members are dealt out in turn, one per field and round: place 1 of field 2 gets member 1
        // * 6 + 2 = 8. Six fields with five places take up to 30 members, and further ones get no
        // place.
        const size_t member = place * std::size(kFields) + index;
        if (member < members.Size()) places.Set(ToText(place), members.begin()[member].value);
    }
    // The last field counts 3 points and the others 1, which makes 8 in total.
    return {{"point", index + 1 == std::size(kFields) ? 3 : 1}, {"playerList", places}};
}

Table EnterField(const Table&, const Table& player) {
    Table fields;
    // Without an application, the answer has an empty table of fields and no isEnterSuccess.
    if (!Dot::Bool("alliancesBattle.info.isApply", player, false))
        return {{"alliancesBattle", Table{{"battleFields", fields}}}};
    for (size_t i = 0; i < std::size(kFields); ++i) fields.Set(kFields[i], GetField(player, i));
    const Table info{{"isEnterSuccess", true},
                     {"otherAllianceName", "Ironleaf"},
                     {"battleResult", Dot::String("alliancesBattle.info.battleResult", player, "unknown")}};
    return {{"alliancesBattle", Table{{"battleFields", fields}, {"info", info}}}};
}

// Swaps the contents of two places, either of which may be empty, so this also moves a member to a
// free place.
Table ChangePosition(const Table& request, const Table& player) {
    const auto getPlace = [&](const std::string& end) {
        // A battleField of "huo" and a pos of 2 give the path
        // alliancesBattle.battleFields.huo.playerList.2.
        return "alliancesBattle.battleFields." + Dot::String(end + ".battleField", request, "") + ".playerList." +
               ToText(Dot::Integer(end + ".pos", request, 0));
    };
    const auto getMember = [&](const std::string& place) {
        const Table member = With(player, place, {});
        // An empty place has to be written as null, as in GetField, and not as an empty table.
        return member.Empty() ? Value() : Value(member);
    };
    const std::string from = getPlace("from"), to = getPlace("to");
    const Table result;
    // Both reads use the player's old state and not the result, so the first write can't disturb
    // the second.
    Rewards::Put(result, from, getMember(to));
    Rewards::Put(result, to, getMember(from));
    return result;
}

// Runs when the delay set by ApplyForBattle is over. The outcome is fixed and is sent as an
// announcement.
Table EndBattle(const Table&, const Table& player) {
    Table fields;
    for (size_t i = 0; i < std::size(kFields); ++i) {
        Table field = GetField(player, i);
        // Field 1 is lost, field 3 is a draw and the others are won. That is 1 + 1 + 1 + 3 = 6
        // points against 1, which agrees with the overall "win" below.
        field.Set("isWon", i == 1 ? "fail" : i == 3 ? "draw" : "win");
        fields.Set(kFields[i], field);
    }
    const Table battle{{"battleFields", fields}, {"info", Table{{"battleResult", "win"}}}};
    return {{"@async", Announce({{"alliancesBattle", battle}})}};
}

Table AssignAward(const Table& request, const Table& player) {
    const std::string name = request["boxName"].ToText();
    const std::string path = "alliance.battleAwardInfo";
    // An unknown box has a quantity of 0, so it ends at -1 and is refused just like one that has
    // run out.
    const int left = Dot::Integer(path + ".awards." + name + ".quantity", player, 0) - 1;
    if (left < 0) return Handler::Refuse("No such box is left");
    // The receivers are copied into a new list, so that the uid is added to the answer and not to
    // the player's table.
    List served(Dot::Array(path + ".gotAwardUids", player).Items());
    served.Add(request["uid"]);
    // The inner call lowers the quantity of one box, and the outer one puts that box back among
    // the others.
    const Table boxes =
        With(player, path + ".awards", {{name, With(player, path + ".awards." + name, {{"quantity", left}})}});
    return {
        {"alliance", Table{{"battleAwardInfo", With(player, path, {{"gotAwardUids", served}, {"awards", boxes}})}}}};
}

// The dungeon

constexpr int kDay = 86400, kDrawPrice = 20;

Table GetDungeon(const Table&, const Table& player) {
    // Rounds up to the next midnight in UTC: 100000 / 86400 is 1, which gives 2 * 86400 = 172800.
    // At midnight exactly, the result is a full day ahead.
    const int midnight = (GetNow(player) / kDay + 1) * kDay;
    return {
        {"alliance", Table{{"campaignInfo", With(player, "alliance.campaignInfo", {{"nextResetTime", midnight}})}}}};
}

Table UnlockScene(const Table& request, const Table& player) {
    const std::string name = request["name"].ToText();
    // The number after the last underscore is the scene's id and sets its price: a name ending in
    // "_3" costs 600. Without an underscore, npos + 1 wraps to 0 and the whole name is parsed.
    const int id = ParseInt32(name.substr(name.rfind('_') + 1)).value_or(0);
    const int balance = Dot::Integer("alliance.detail.balance", player, 0) - 200 * id;
    if (balance < 0) return Handler::Refuse("The alliance's funds aren't enough");
    // State 1 marks an unlocked scene, and FightForScene raises it to 2 after a victory. The
    // answer contains just the new scene.
    const Table scenes{{name, Table{{"id", id}, {"state", 1}, {"openTime", GetNow(player)}}}};
    return {{"alliance", Table{{"detail", Table{{"balance", balance}}}, {"campaignInfo", Table{{"list", scenes}}}}}};
}

/// A victory in one of the dungeon's scenes completes the scene, and gives the player a buff from its wheel. The client
/// sends the same request for the battles in other campaigns.
Table FightForScene(const Table&, const Table& player) {
    constexpr int kGold = 500, kBuff = 3003;
    // The request isn't used; the scene is taken from the campaign in the player's table.
    const std::string scene = Dot::String("campaigns.name", player, "");
    const Table won = Rewards::MakeVictory(player, kGold, 0, Rewards::GetDrops(scene));
    // The unlocked scenes tell the dungeon's battles from the others, which get the ordinary
    // victory.
    if (!Dot::Object("alliance.campaignInfo.list", player).Contains(scene))
        return Rewards::StartBattle("AllianceCampaignBattle", won);

    const int used = Dot::Integer("alliance.campaignInfo.haveBattleNum", player, 0);
    List buffs(Dot::Array("alliance.campaignInfo.buffs", player).Items());
    // The buff is fixed, so it is added once and later victories don't pile up duplicates.
    if (std::ranges::find(buffs, Value(kBuff)) == buffs.end()) buffs.Add(kBuff);
    // These changes belong to the victory's outcome, so they are prepared before the battle has
    // been fought.
    Rewards::Put(won, "isCampaignFinished", true);
    Rewards::Put(won, "combat.buff.spinId", kBuff);
    Rewards::Put(won, "alliance.campaignInfo.haveBattleNum", used + 1);
    Rewards::Put(won, "alliance.campaignInfo.buffs", buffs);
    // The path leads to the state alone, so the scene's id and openTime aren't written again.
    Rewards::Put(won, "alliance.campaignInfo.list." + scene + ".state", 2);
    return Rewards::StartBattle("AllianceCampaignBattle", won);
}

// The contents of the storehouse, which are also the possible prizes. Draw picks one by the
// current time: second 1000 gives 1000 % 6 = 4 and thus "10012".
constexpr const char* kStored[] = {"6310", "1001", "1002", "1051", "10012", "40011"};

// The caller passes the time of the next free draw, so the same table serves for looking and for
// drawing.
Table GetStorehouse(int nextFreeTime) {
    List items;
    for (const char* id : kStored) items.Add(Rewards::MakeItem(id));
    return {{"nextFreeTs", nextFreeTime}, {"cost", kDrawPrice}, {"items", items}};
}

// Before the first draw, the time is missing and reads as 0, which makes that draw free.
int GetNextFreeDraw(const Table& player) {
    return Dot::Integer("alliance.inventoryInfo.nextFreeTs", player, 0);
}

Table Draw(const Table&, const Table& player) {
    const bool isFree = GetNextFreeDraw(player) <= GetNow(player);
    const int price = isFree ? 0 : kDrawPrice;
    if (!CanPay(player, "hc", price)) return Handler::Refuse("Not enough diamonds");
    // A free draw moves the next one an hour ahead. A paid draw leaves the time as it was, so
    // paying doesn't delay the free one.
    const Table storehouse = GetStorehouse(isFree ? GetNow(player) + 3600 : GetNextFreeDraw(player));
    // The wheel decides, not the player's wish.
    const char* won = kStored[GetNow(player) % std::size(kStored)];
    const Table result{{"alliance", Table{{"inventoryInfo", storehouse}, {"lotteryInfo", Rewards::MakeItem(won)}}},
                       {"@async", Announce({{"res", Gain(player, {{"hc", -price}})}})}};
    // The prize is added to the result after the table is built, and is the same item that
    // lotteryInfo shows.
    AddItem(result, player, won, 1);
    return result;
}

// Escorts

constexpr int kEscortActivity = 9005, kRobberyActivity = 9006;
// An offer of carts lasts for half an hour; the price is for a refresh beyond the free ones.
constexpr int kOfferSeconds = 1800, kRefreshPrice = 10;
// From the lowest to the highest grade. OfferCarts multiplies the awards by the index plus one, so
// the last grade pays 4000 gold and 80 "alliance-donate".
constexpr const char* kGrades[] = {"huang", "xuan", "di", "tian"};

Table Escort(const Table& nodes) {
    return {{"escortAndRob", nodes}};
}

// Reads any number below escortAndRob, including states and times. A missing one is 0, which
// stands for no escort, no use or an expired time.
int GetEscortCount(const Table& player, const std::string& path) {
    return Dot::Integer("escortAndRob." + path, player, 0);
}

// Makes three carts whose grades shift with the number of refreshes: 0, 1, 2 at first, then 1, 2,
// 3, then 2, 3, 0. The same count therefore gives the same offer.
Table OfferCarts(const Table& player, int refreshes) {
    Table carts;
    for (int i = 0; i < 3; ++i) {
        const int grade = (i + refreshes) % std::ssize(kGrades);
        // The gold must stay first and the "alliance-donate" second, because CompleteEscort reads
        // the awards by position.
        const List awards{Table{{"t", "res"}, {"n", "gold"}, {"q", 1000 * (grade + 1)}},
                          Table{{"t", "res"}, {"n", "alliance-donate"}, {"q", 20 * (grade + 1)}}};
        // The ids repeat with each offer, so new carts take the places of the old ones.
        const std::string id = "cart" + ToText(i);
        carts.Set(id, Table{{"id", id},
                            {"dartName", kGrades[grade]},
                            {"targetScene", "Mainland_Harbour"},
                            {"npcName", "Npc_Smith"},
                            {"award", awards},
                            {"transferState", 0}});
    }
    const Table info{
        {"nextRefreshTs", GetNow(player) + kOfferSeconds}, {"haveFreeRefreshNum", refreshes}, {"additionRate", 0.2}};
    return Escort({{"transferDart", Table{{"info", info}, {"list", carts}}}});
}

Table GetCarts(const Table&, const Table& player) {
    // An offer that hasn't expired is returned unchanged, so reopening the screen doesn't replace
    // the carts. A missing one has the time 0 and leads to a new offer.
    const bool isCurrent = GetEscortCount(player, "transferDart.info.nextRefreshTs") > GetNow(player);
    if (isCurrent) return Escort({{"transferDart", With(player, "escortAndRob.transferDart", {})}});
    return OfferCarts(player, GetEscortCount(player, "transferDart.info.haveFreeRefreshNum"));
}

Table RefreshCarts(const Table&, const Table& player) {
    constexpr int kFreeRefreshes = 3;
    const int used = GetEscortCount(player, "transferDart.info.haveFreeRefreshNum");
    // States 0 and 3 pass, 3 being what RobCart sets. State 1, a running escort, is refused, as
    // new carts would overwrite the one under way.
    if (GetEscortCount(player, "info.state") % 3 != 0) return Handler::Refuse("Finish your escort first");
    // The first three refreshes raise the count and cost nothing. Later ones leave it at 3 and
    // cost 10 diamonds each.
    if (used < kFreeRefreshes) return OfferCarts(player, used + 1);
    if (!CanPay(player, "hc", kRefreshPrice)) return Handler::Refuse("Not enough diamonds");
    Table result = OfferCarts(player, used);
    result.Set("@async", Announce({{"res", Gain(player, {{"hc", -kRefreshPrice}})}}));
    return result;
}

// Changes the state of the requested cart together with the player's. A cart has state 0 when
// offered, 1 when accepted and 2 when completed. The times are needed for acceptance alone.
Table ChangeCart(const Table& request, const Table& info, int cartState, const Table& times = {}) {
    const Table carts{{request["id"].ToText(), Table{{"transferState", cartState}}}};
    return Escort({{"info", info}, {"transferDart", Table{{"info", times}, {"list", carts}}}});
}

Table AcceptCart(const Table& request, const Table& player) {
    // Escorts and robberies share this counter, as RobCart raises it too.
    const Table info{{"state", 1}, {"haveEscortAndRobTimes", GetEscortCount(player, "info.haveEscortAndRobTimes") + 1}};
    return ChangeCart(request, info, 1,
                      {{"transferEndTs", GetNow(player) + GetEscortCount(player, "config.transferDartTimeLimit")}});
}

Table CompleteEscort(const Table& request, const Table& player) {
    // The awards come from the stored offer and not from the request, which names just the cart.
    const List awards = Dot::Array("escortAndRob.transferDart.list." + request["id"].ToText() + ".award", player);
    const Table gains{{"res", Gain(player, {{"gold", Dot::Integer("q", awards[0], 0)},
                                            {"alliance-donate", Dot::Integer("q", awards[1], 0)}})}};
    // The points have to be added to the gains before these are announced below.
    Rewards::GiveActivityPoints(gains, player, kEscortActivity);
    Table result = ChangeCart(request, {{"state", 0}, {"dartState", 1}}, 2);
    result.Set("completeAward", awards);
    result.Set("@async", Announce(gains));
    return result;
}

Table RobCart(const Table&, const Table& player) {
    const Table info{{"state", 3}, {"haveEscortAndRobTimes", GetEscortCount(player, "info.haveEscortAndRobTimes") + 1}};
    // Sends the player to a fixed place, whatever the request says.
    const Table place{{"targetSceneName", "Mainland_Hills"}, {"pos", "(0, 0, 3)"}};
    return Escort({{"info", info}, {"robDart", Table{{"info", place}}}});
}

// Prepares the victory with the activity's points and then adds the awards of the robbed target.
// If the uid isn't in the list, the victory has no such awards.
Table FightForCart(const Table& request, const Table& player) {
    const Table won = Rewards::MakeVictory(player, 0);
    Rewards::GiveActivityPoints(won, player, kRobberyActivity);
    for (const Value& target : Dot::Array("escortAndRob.robDart.list", player)) {
        // The uids are compared as numbers, so it doesn't matter whether either side holds text.
        if (Dot::Long("uid", target, 0) != Dot::Long("uid", request, 0)) continue;
        for (const Value& award : Dot::Array("award", target))
            Rewards::Add(won, player, Dot::String("n", award, ""), Dot::Integer("q", award, 0));
    }
    return Rewards::StartBattle("TransferOrRob", won);
}

Table ListHelpers(const Table& player, const std::string& newlyAsked) {
    Table helpers;
    int asked = 0;
    for (const auto& [uid, member] : With(player, "alliance.detailMembers", {})) {
        // The player can't be asked for help, and neither can members with an offlineTime other
        // than 0. A missing time counts as online.
        if (uid == Dot::String("user.uid", player, "") || Dot::Double("offlineTime", member, 0) != 0) continue;
        // The member asked by this request gets state 1 at once, and the others keep their stored
        // state.
        const int state = uid == newlyAsked ? 1 : GetEscortCount(player, "applyHelp.list." + uid + ".state");
        // Each state other than 0 counts as asked, so the total is derived from the rows and
        // doesn't need a counter of its own.
        asked += state != 0;
        helpers.Set(uid, Table{{"uid", uid},
                               {"playerName", Dot::Find("name", member)},
                               {"playerLevel", Dot::Find("level", member)},
                               {"portrait", Dot::Find("portrait", member)},
                               {"state", state}});
    }
    return Escort({{"applyHelp", Table{{"info", Table{{"haveApplyNum", asked}}}, {"list", helpers}}}});
}

// Removes the call with the request's inviteId by setting it to null, and adds the given number of
// helps. Agreeing passes 1; rejecting and listing pass 0, which writes the count back unchanged.
Table AnswerCall(const Table& request, const Table& player, int helpsGiven) {
    Table calls;
    for (const auto& [uid, call] : Dot::Object("escortAndRob.helpApply.list", player))
        calls.Set(uid, Dot::Find("inviteId", call) == request["inviteId"] ? Value() : call);
    const Table info{{"haveHelpNum", GetEscortCount(player, "helpApply.info.haveHelpNum") + helpsGiven}};
    return Escort({{"helpApply", Table{{"info", info}, {"list", calls}}}});
}

// ApplyForBattle schedules "/alliancesBattle/onResult" by its text, so that path must be the same
// in both places.
const Handler handlers[] = {
    {"/alliancesBattle/apply", ApplyForBattle},
    {"/alliancesBattle/enterBattleField", EnterField},
    {"/alliancesBattle/changePosition", ChangePosition},
    {"/alliancesBattle/onResult", EndBattle},
    {"/alliancesBattle/getBaseInfo",
     [](auto&, auto& player) {
         return Table{{"alliancesBattle", Table{{"info", With(player, "alliancesBattle.info", {})}}}};
     }},
    {"/alliances/battle/assignBattleAward", AssignAward},
    {"/allianceCampaign/getAllianceCampaignInfo", GetDungeon},
    {"/allianceCampaign/unlock", UnlockScene},
    {"/allianceCampaign/requestPvECombatTransition", FightForScene},
    {"/allianceCampaign/getInventoryInfo",
     [](auto&, auto& player) {
         // Looking into the storehouse passes the stored time on, so it doesn't use up the free
         // draw.
         return Table{{"alliance", Table{{"inventoryInfo", GetStorehouse(GetNextFreeDraw(player))}}}};
     }},
    {"/allianceCampaign/lottery", Draw},
    {"/escortAndRob/getTransferInfo", GetCarts},
    {"/escortAndRob/refreshTransferList", RefreshCarts},
    {"/escortAndRob/refreshTransferTaskList",
     [](auto& request, auto&) { return ChangeCart(request, {{"state", 0}}, 0); }},
    {"/escortAndRob/accept", AcceptCart},
    {"/escortAndRob/complete", CompleteEscort},
    {"/escortAndRob/rob", RobCart},
    {"/escortAndRob/fight", FightForCart},
    {"/escortAndRob/getApplyHelpInfo", [](auto&, auto& player) { return ListHelpers(player, ""); }},
    {"/escortAndRob/applyHelp",
     [](auto& request, auto& player) { return ListHelpers(player, request["uid"].ToText()); }},
    {"/escortAndRob/getHelpApplyInfo", [](auto& request, auto& player) { return AnswerCall(request, player, 0); }},
    {"/escortAndRob/agree", [](auto& request, auto& player) { return AnswerCall(request, player, 1); }},
    {"/escortAndRob/reject", [](auto& request, auto& player) { return AnswerCall(request, player, 0); }},
};

}  // namespace

}  // namespace practice::alliance
