/*
 * Checks how alliance data behaves as requests, replies, pushes and invitations arrive, using the
 * fixture's fake server and its prepared alliance 17. Most tests merge a piece of JSON or hand in
 * an invitation, then read the typed nodes or the helpers built on them. Others look at the
 * requests that were sent, the errors that were logged or the texts that were shown. The schedule
 * tests move the local time instead and ask which phase is open.
 */
#include "features/alliance/InvitesManager.h"
#include "features/alliance/testing/AllianceTest.h"
#include "playerdata/typed/GameDataLumoxManager.h"

namespace game {

using namespace QZ;

namespace {

using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class AllianceManagerTest : public AllianceTest {
protected:
    // Wraps the invitation in the table in which a push carries it and hands it directly to the
    // invites manager, whose listeners then call the alliance.
    static void Invite(const std::string& message, std::string_view invite) {
        Lumox::InvitesManager::Instance().Async(message, Table{{"intact", Table{{"invite", Json(invite)}}}});
    }
};

TEST_F(AllianceManagerTest, DirtyPathIsRequestedOnceAndOnlyWhileSomebodyListens) {
    game.Answer("/alliances/detail", Table{});
    AwaitReplies();
    // The path is dirty, but without a listener no request is sent.
    EXPECT_THAT(game.TakePaths(), IsEmpty());
    GameDataLumoxManager::Instance().RegisterListener("alliance.detail", [](const std::string&, INodeData&) {});
    EXPECT_THAT(TakeFields("/alliances/detail", {"aid"}), ElementsAre("[17]"));
    // The first request has cleared the mark, so a listener alone doesn't cause another.
    EXPECT_THAT(TakeFields("/alliances/detail", {"aid"}), IsEmpty());
    RunFrame(301);
    EXPECT_THAT(TakeFields("/alliances/detail", {"aid"}), ElementsAre("[17]"));
}

TEST_F(AllianceManagerTest, MemberRowsAreReusedByKey) {
    // Holds on to the row itself. The checks after the merge would fail if the merge replaced the
    // row with a new object.
    const auto hakon = alliance.DetailMembers->Find(13);
    Merge(
        R"({"alliance": {"detailMembers": {"13": {"role": 2, "todayDonated": {"gold": 5}}, "15": null, "30": {"name": "New"}}}})");
    // The merge changes what the JSON names and keeps the rest, so the name is still there. The
    // null removes member 15, and the unknown key 30 is appended at the end.
    EXPECT_EQ(hakon->Role, eAllianceMemberRole::Admin);
    EXPECT_EQ(hakon->Name, "Hakon");
    EXPECT_EQ(hakon->TodayDonated.Gold, 5);
    EXPECT_FALSE(AllianceUtil::GetIsInAlliance(15));
    EXPECT_EQ(alliance.DetailMembers->Members.back()->Uid, 30);

    // A fetch replaces the list: member 30 is missing from the reply and goes, while 13 keeps its
    // row although its entry is empty.
    alliance.FetchDataHandler(Json(R"({"alliance": {"detailMembers": {"13": {}}}})"));
    EXPECT_THAT(alliance.DetailMembers->Members, ElementsAre(hakon));
    EXPECT_TRUE(AllianceUtil::GetIsAdmin()) << "the owner is known from the detail";
}

TEST_F(AllianceManagerTest, ErrorFilterBelongsToItsOwnRequest) {
    game.Answer("/alliances/account", Table{});
    game.Fail("/alliances/apply", "full");
    std::vector<std::string> filtered;
    AllianceManager::Instance().Api->GetAlliance({});
    // Set after GetAlliance was called and before ApplyRequest, so it must apply to the second
    // request alone. Returning true marks the error as handled, which keeps the reply handler from
    // being called.
    AllianceManager::Instance().Api->ExceptionFun = [&](const std::string& error) {
        filtered.push_back(error);
        return true;
    };
    AllianceManager::Instance().Api->ApplyRequest(
        5, [](const Value&) { ADD_FAILURE() << "the filter has taken the error"; });
    AwaitReplies();
    EXPECT_THAT(filtered, ElementsAre("full"));
}

TEST_F(AllianceManagerTest, ASecondTapSendsNothingWhileTheFirstWaits) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"/alliances/apply/accept", [&] { alliance.AcceptAllianceApplyRequest(21); }},
        {"/alliances/member/appoint", [&] { alliance.OwnerAppoint(13, eAllianceMemberRole::Admin); }},
        {"/alliances/member/remove", [&] { alliance.AdminRemoveMember(13); }},
        {"/alliancesBattle/apply", [&] { battle.BattleApply(); }},
        {"/alliances/leave", [&] { alliance.LeaveAlliance(); }},
        {"/alliances/apply", [&] { alliance.ApplyRequest(33); }},
    };
    for (const auto& [path, ask] : cases) {
        // No reply is awaited between the two calls, so the second one meets a request that is
        // still under way.
        ask();
        ask();
        EXPECT_EQ(TakeFields(path, {}).size(), 1) << path;
    }
}

TEST_F(AllianceManagerTest, NextPlayerInheritsNothing) {
    // A value that the login data must not bring back, so it would reveal state left over from the
    // previous player.
    battle.BattleInfo->IsHaveCancelApply = true;
    AllianceManager::Instance().Disconnect(true);
    EXPECT_FALSE(AllianceUtil::IsJoinedAlliance());
    EXPECT_EQ(alliance.Detail->Name, "");
    game.LogInAgain();
    EXPECT_EQ(alliance.Detail->Name, "Dawnwatch");
    EXPECT_FALSE(battle.BattleInfo->IsHaveCancelApply);
    EXPECT_EQ(AllianceUtil::GetMaxSkillLevel(), 2) << "the tables aren't sent again";
}

// The count follows each step: 2 at first, 3 after the request, still 3 after the rejection of an
// applicant who isn't listed, 2 after the withdrawal and 1 once applicant 21 is accepted.
TEST_F(AllianceManagerTest, InvitationsKeepTheApplicationCount) {
    const auto application = [](int uid) {
        return Format(R"({{"c": "alliance_join", "o_id": 17, "s_uid": {0}}})", uid);
    };
    Invite("req", application(23));
    EXPECT_EQ(alliance.Detail->ApplyCount, 3);
    Invite("reject", application(99));
    EXPECT_EQ(alliance.Detail->ApplyCount, 3);
    Invite("remove", application(23));
    Invite("accept", application(21));
    EXPECT_EQ(alliance.Detail->ApplyCount, 1);
    EXPECT_EQ(alliance.DetailApplies->Find(21), nullptr);

    // Without an administrator's role the request must be ignored, so the count stays at 1.
    AllianceUtil::GetLocalPlayer()->Role = eAllianceMemberRole::Member;
    Invite("req", application(24));
    EXPECT_EQ(alliance.Detail->ApplyCount, 1);
}

TEST_F(AllianceManagerTest, AcceptedApplicationJoinsTheAlliance) {
    // Takes the player out of the alliance first, so that the later membership can only come from
    // the invitation.
    Merge(R"({"alliance": {"account": {"state": 3, "aid": 0}}})");
    // The alliance id is sent as text here, unlike the number in the test above. The sender, uid
    // 1, is the local player, which leads to Join.
    Invite("accept", R"({"c": "alliance_join", "o_id": "42", "s_uid": 1, "ts": 100})");
    EXPECT_TRUE(AllianceUtil::IsJoinedAlliance());
    EXPECT_THAT(alliance.Account->History, ElementsAre(17, 42));
}

TEST_F(AllianceManagerTest, InviteDataSurvivesItsTableForm) {
    // The uids mix a number and a text, and only 7 has an entry with a name. Uid 9 therefore gets
    // an empty name and a logged error, but it keeps its place, so names and uids still match by
    // position.
    const auto invite = Lumox::InviteData::Parse(
        Json(R"({"_id": "a", "t": "inv", "t_uids": [7, "9"], "t_infos": {"7": {"name": "A"}}})"));
    EXPECT_THAT(invite->ReceiverNames, ElementsAre("A", ""));
    // Parsing the table form again must give the same uids and type, whatever form they first had.
    const auto again = Lumox::InviteData::Parse(invite->ToJson());
    EXPECT_THAT(again->ReceiverUids, ElementsAre(7, 9));
    EXPECT_EQ(again->Type, 1);
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("receiveName==null uid=9")));
    // A receiver that can't be read as a uid makes the whole invitation invalid.
    EXPECT_FALSE(Lumox::InviteData::Parse(Json(R"({"t_uids": ["x"]})")));
}

TEST_F(AllianceManagerTest, PushedRoleChangeIsAnnounced) {
    // The push holds only the role. The name in the announcement has to come from the cached
    // member row.
    game.Push("AlliancesManager", "promote", Json(R"({"alliance": {"detailMembers": {"13": {"role": 3}}}})"));
    RunFramesUntil([] { return AllianceUtil::IsExtraOwner(13); });
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Hakon is now Deputy."));
}

TEST_F(AllianceManagerTest, SkillBonusIsCappedByTechnology) {
    // PATK at level 1 is within the limit. MaxHP at level 5 is above it, so its bonus is that of
    // the highest allowed level, and an error is logged.
    Merge(R"({"alliance": {"skill": [{"skillName": "PATK", "level": 1}, {"skillName": "MaxHP", "level": 5}]}})");
    EXPECT_EQ(AllianceConfig::GetSkillAttrValue("PATK"), 10);
    EXPECT_EQ(AllianceConfig::GetSkillAttrValue("MaxHP"), 220);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("level > MaxSkillLevel")));
}

TEST_F(AllianceManagerTest, BattleWindowHasItsPhases) {
    struct Case {
        const char* time;
        bool isEntry, isAdjusting;
        const char* countDown;
    };
    AllianceBattleConfig& schedule = *battle.BattleConfig;
    // Entry is open from 20:05 to 20:10 and adjusting from 20:10 to 20:15. The countdown runs to
    // 20:10 first, so 20:00:03 leaves 00:09:57, and then to 20:15, so 20:12:30 leaves 00:02:30. At
    // exactly 20:10:00 both phases are open and the countdown is at zero.
    for (const Case& each : {Case{"2026-01-02 20:00:03", false, false, "00:09:57"},
                             {"2026-01-02 20:05:00", true, false, "00:05:00"},
                             {"2026-01-02 20:10:00", true, true, "00:00:00"},
                             {"2026-01-02 20:12:30", false, true, "00:02:30"},
                             {"2026-01-02 20:15:01", false, false, "00:00:00"}}) {
        SetLocalTime(each.time);
        EXPECT_EQ(schedule.GetIsAtEnterFieldTime(), each.isEntry) << each.time;
        EXPECT_EQ(schedule.GetIsAtAdjustFieldTime(), each.isAdjusting) << each.time;
        EXPECT_EQ(schedule.GetCountDownStr().text, each.countDown) << each.time;
    }
    EXPECT_TRUE(schedule.IsStartBattle);
    SetLocalTime("2026-01-04 20:05:00");
    EXPECT_EQ(schedule.GetFinalStepName(), "Semi-final");
}

TEST_F(AllianceManagerTest, WindowAcrossSundayHoldsItsInnerDays) {
    // The window opens on Friday at 18:00 and closes on Tuesday at 06:00. Its start has a higher
    // weekday number than its end, 5 against 2, so a plain range check would leave out Saturday
    // and Sunday.
    Merge(
        R"({"alliancesBattle": {"configs": {"cron_interval": {"draw_start": "0 0 18 * * 5", "draw_end": "0 0 6 * * 2"}}}})");
    // 2 January 2026 is a Friday. The cases cover the minute before the opening, the opening
    // itself, both weekend days, the minute after the end and the Wednesday after it.
    const std::pair<const char*, bool> cases[] = {{"2026-01-02 17:59", false}, {"2026-01-02 18:00", true},
                                                  {"2026-01-03 12:00", true},  {"2026-01-04 12:00", true},
                                                  {"2026-01-06 06:01", false}, {"2026-01-07 12:00", false}};
    for (const auto& [time, isOpen] : cases) {
        SetLocalTime(time);
        EXPECT_EQ(battle.BattleConfig->GetIsAtDrawTime(), isOpen) << time;
    }
}

TEST_F(AllianceManagerTest, ThreeCartsReplaceTheOfferAndFewerAreMerged) {
    const auto ids = [&] {
        // Joins the ids in list order, so that one text shows both which carts are there and how
        // they are sorted.
        std::string all;
        for (const auto& cart : escort.TransferDartInfo->Members) all += cart->Id;
        return all;
    };
    Merge(
        R"({"escortAndRob": {"transferDart": {"list": {"a": {"dartName": "tian"}, "b": {"dartName": "huang"}, "c": {"dartName": "di"}}}}})");
    // The carts are ordered by grade and not by key: huang, then di, then tian.
    EXPECT_EQ(ids(), "bca");
    // Two entries are merged into the offer: the null removes b, a changes its state, and c stays
    // although it isn't mentioned. Cart a is then the current one, at index 1 counted from zero.
    Merge(R"({"escortAndRob": {"transferDart": {"list": {"a": {"transferState": 1}, "b": null}}}})");
    EXPECT_EQ(ids(), "ca");
    EXPECT_EQ(escort.TransferDartInfo->GetCurrentDartIndex(), 1);
}

TEST_F(AllianceManagerTest, NodesSurviveMalformedData) {
    // Each piece is wrong in its own way: a list in place of a table, a base of zero, a member key
    // that isn't a number, places outside the field, an unknown field and schedules with too few
    // parts.
    Merge(
        R"({"alliance": {"campaignRankInfo": [], "config": {"donate": {"gold": {"base": 0}}}, "detailMembers": {"x": {}}},
              "alliancesBattle": {"battleFields": {"jin": {"playerList": {"7": {}, "-1": {}}}, "moon": {}},
                                  "configs": {"cron_interval": {"draw_start": "0 0", "draw_end": "0 0"}}}})");
    // The rank is -1 when the ranking holds no entry for the player.
    EXPECT_EQ(dungeon.CopyRankMembers->MyRank, -1);
    EXPECT_EQ(alliance.Config->GoldDonateRate, 3000);
    // Neither 7 nor -1 is a valid place, so every place in the field stays empty.
    EXPECT_THAT(battle.BattleMembers->FieldDic.at("jin").Members, Each(nullptr));
    // A schedule that can't be read counts as closed.
    EXPECT_FALSE(battle.BattleConfig->GetIsAtDrawTime());
}

}  // namespace

}  // namespace game
