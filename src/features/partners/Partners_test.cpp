/*
 * Drives the partner and team managers through a simulated server and checks their requests, their
 * replies and the state they leave behind. Most tests start an operation with noteAnswer or
 * noteChange as the callback, then call Await, which runs frames until the callback has filled the
 * answer and checks the request that was sent. Other tests write values to the lookup cache with
 * Set and read the result straight from the managers and the rating or formatting functions. Steps
 * within a test build on each other, as each one works on the state left by those before it.
 */
#include "core/json/JSON.h"
#include "engine/ui/widgets/Label.h"
#include "features/partners/AttributesManager.h"
#include "features/partners/EquipmentAttributesManager.h"
#include "features/partners/FormationUtil.h"
#include "features/partners/InventoryAttributesCalc.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "features/partners/ZVFormationDataManager.h"
#include "features/partners/ZVPartnerDataManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Hub.h"
#include "ui/common/messages/UIInventoryViewFightUpFlyingMessage.h"
#include "ui/testing/GameTest.h"

#include <algorithm>

namespace game {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;
using enum ZVPartnerData::SkillType;

// Stat ids, which differ from hero ids: Mira is hero 101 and Toran hero 102, while Kaida has no
// hero id until she is summoned.
constexpr int32_t kMira = 10011;
constexpr int32_t kToran = 10012;
constexpr int32_t kKaida = 10017;

class PartnersTest : public GameTest {
protected:
    PartnersTest() : GameTest({"ZVPartnerDataManager", "ZVFormationDataManager"}) {}

    // Changes the cached player data directly, without a request, so a test can put the player in
    // a given state and read the managers right after it.
    static void Set(std::string_view path, const Value& value) { DataLookupsCache::Instance().SetCache(path, value); }
    // Finishes one accepted operation. Exactly one request may have been sent since requests were
    // last taken, so a test that skips Await for a call must empty the list itself. Only the named
    // fields are compared, as text, so a number matches its textual form and further fields are
    // ignored.
    void Await(const std::string& path, const Table& fields) {
        RunFramesUntil([&] { return answer.has_value(); });
        // The exchange empties the answer again; otherwise the next Await would return at once on
        // the old value.
        EXPECT_EQ(std::exchange(answer, std::nullopt), true) << path;
        const auto requests = game.TakeRequests();
        ASSERT_EQ(requests.size(), 1u);
        EXPECT_EQ(requests[0].path, path);
        for (const auto& [name, value] : fields) EXPECT_EQ(requests[0].data[name].ToText(), value.ToText()) << name;
    }
    /// Pairs of position and hero id.
    std::vector<std::pair<int, int>> Places(const std::string& team) const {
        // Keeps the order of the manager's list, so ElementsAre checks the order of the members as
        // well as their positions.
        std::vector<std::pair<int, int>> places;
        for (const auto& member : teams.GetTeamMemList(team)) places.emplace_back(member.Pos, member.HeroID);
        return places;
    }

    ZVPartnerDataManager& partners = ZVPartnerDataManager::Instance();
    ZVFormationDataManager& teams = ZVFormationDataManager::Instance();
    // Empty until a callback has run, which tells "no reply yet" from a refusal, stored as false.
    std::optional<bool> answer;
    const QZ::Action<bool> noteAnswer = [this](bool accepted) { answer = accepted; };
    const QZ::Action<> noteChange = [this] { answer = true; };
};

TEST_F(PartnersTest, ListsOwnedPartnersFirstAndTeamMembersBeforeThem) {
    PartnerList all = partners.GetGeneralPartnerList();
    const size_t owned = partners.GetOwnPartnerList().size();
    ASSERT_GT(all.size(), owned);
    EXPECT_GT(all[owned - 1]->HeroId, 0);
    // The first entry after the owned ones is Kaida, so the owned partners form an unbroken block
    // at the front.
    EXPECT_EQ(all[owned], partners.GetPartnerByStatId(kKaida));

    // Level 30 must not lift hero 105 above the team members 101 to 104.
    Set("heroStats.105.stat.level", 30);
    std::ranges::sort(all, ZVSmallPartnerComparer);
    std::vector<int32_t> heroes;
    // Goes one past the owned partners, so the expected list ends with hero id 0, the first
    // partner who isn't owned.
    for (size_t i = 0; i <= owned; ++i) heroes.push_back(all[i]->HeroId);
    EXPECT_THAT(heroes, ElementsAre(101, 102, 103, 104, 105, 106, 107, 0));
}

TEST_F(PartnersTest, ASummonedPartnerIsOwnedAtOnceAndNobodyAfterTheSession) {
    const PartnerPtr kaida = partners.GetPartnerByStatId(kKaida);
    partners.SummonBuddy(kaida->InfoId, noteAnswer);
    Await("/herostats/summonBuddy", {{"characterId", 15017}});
    // The reply and the new hero data may arrive in different frames, hence the second wait. The
    // pointer was taken before the summoning, so this also checks that the existing object is
    // updated rather than replaced.
    RunFramesUntil([&] { return kaida->HeroId > 0; });
    EXPECT_EQ(kaida->Level(), 1);
    EXPECT_EQ(kaida->ShardNum(), 4);

    QZ::Lumox::Hub::Instance().Disconnect(true);
    // Ending the session must empty both managers, the teams as well as the partner list.
    RunFramesUntil([&] { return partners.GetGeneralPartnerList().empty(); });
    EXPECT_THAT(Places("team1"), IsEmpty());
}

TEST_F(PartnersTest, CultivationChangesThePartnerOnlyWhenAccepted) {
    const PartnerPtr toran = partners.GetPartnerByStatId(kToran);
    EXPECT_EQ(partners.GetPartnerCurLevelExp(kToran), 40);
    EXPECT_EQ(partners.GetPartnerCurSkillLevelExp(kToran, Common), 200);

    // Two single levels take Toran to 27 and then 28. The 40 points gathered within the old level
    // are gone after the first.
    for (const int level : {27, 28}) {
        partners.LevelUp(102, 1, noteAnswer);
        Await("/herostats/levelUpToBuddy", {{"heroId", 102}, {"level", 1}});
        EXPECT_EQ(toran->Level(), level);
        EXPECT_EQ(partners.GetPartnerCurLevelExp(kToran), 0);
    }
    // The third attempt is refused. Await can't be used, because it expects an accepted answer, so
    // the wait and the reset of the answer are written out here.
    partners.LevelUp(102, 1, noteAnswer);
    RunFramesUntil([&] { return answer.has_value(); });
    EXPECT_EQ(std::exchange(answer, std::nullopt), false);
    EXPECT_EQ(toran->Level(), 28);
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("can't gain a level")));
    // Discards whatever the refused attempt sent, so that the next Await counts only its own
    // request.
    game.TakeRequests();

    // These operations identify the partner differently: UpGrade and SkillBreak take the hero id,
    // StarUp the InfoId, which is sent as characterId.
    partners.UpGrade(102, noteAnswer);
    Await("/herostats/awakeBuddy", {{"heroId", 102}});
    partners.StarUp(toran->InfoId, noteAnswer);
    Await("/herostats/starUp", {{"characterId", toran->InfoId}});
    partners.SkillBreak(102, 11002, 350, noteAnswer);
    Await("/herostats/skillBreakToBuddy", {{"heroId", 102}, {"skillId", 11002}, {"exp", 350}});
    EXPECT_EQ(std::tuple(toran->UpGradeId(), toran->StarHole(), toran->ActiveSkillLevel()), std::tuple(4, 5, 2));
}

TEST_F(PartnersTest, AWrongExperienceOfTheServerDoesntOverflow) {
    const PartnerPtr mira = partners.GetPartnerByStatId(kMira);
    // Subtracting anything from the smallest int32_t overflows, which is undefined for signed
    // numbers. The expected result stays at that minimum instead of wrapping to a large positive
    // value.
    Set("heroStats.101.stat.xp", INT32_MIN);
    EXPECT_EQ(partners.GetPartnerCurLevelExp(kMira), INT32_MIN);
    Set(Format("heroStats.101.stat.skill_info.{0}.xp", mira->SkillId(Common)), INT32_MIN);
    EXPECT_EQ(partners.GetPartnerCurSkillLevelExp(kMira, Common), INT32_MIN);
}

TEST_F(PartnersTest, ChecksNameTheFirstObstacle) {
    // Each check returns the id of one obstacle, and converts to true when nothing stands in the
    // way. The Set calls add up, so the order of the steps matters.
    EXPECT_EQ(partners.IsCanLevelUp(kKaida).messageId, 902221);
    EXPECT_TRUE(partners.IsCanLevelUp(kToran));
    // Mira is still below level 32 here. Once she reaches exactly 32, the upgrade is allowed, so
    // the limit is inclusive.
    EXPECT_EQ(partners.IsCanUpGrade(kMira).levelLimit, 32);
    EXPECT_EQ(partners.IsCanLevelUp(kMira).messageId, 902004);
    Set("heroStats.101.stat.level", 32);
    EXPECT_EQ(partners.IsCanLevelUp(kMira).messageId, 902261);
    // Her level is still 32, yet the message changes from 902261 to 902262: an empty buddy-xp
    // balance is reported first.
    Set("res.buddy-xp.v", 0);
    EXPECT_EQ(partners.IsCanLevelUp(kMira).messageId, 902262);

    EXPECT_TRUE(partners.IsCanUpGrade(kMira));
    Set("inventory.1.location", "worn");
    EXPECT_EQ(partners.IsCanUpGrade(kMira).messageId, 902204);
    Set("heroStats.101.stat.awake.level", 14);
    EXPECT_FALSE(partners.IsCanUpGrade(kMira)) << "the top of the chain";

    EXPECT_EQ(partners.IsCanStarHoleUp(10013).messageId, 902006);
    Set("heroStats.103.starhole", 10);
    EXPECT_TRUE(partners.IsCanStarHoleUp(10013));
}

// Needs no fixture, since the function is static and depends on the id alone. Each row holds an
// id, its quality and the bonus within that quality: id 4 gives quality 2 with bonus 2, and id -1
// gives 0 and 0.
TEST(PartnerQualityTest, FollowsTheBrackets) {
    for (const auto& [id, quality, bonus] :
         {std::tuple{-1, 0, 0}, {1, 1, 0}, {4, 2, 2}, {9, 4, 0}, {14, 5, 0}, {16, 5, 2}}) {
        const PartnerQuality found = ZVPartnerDataManager::GetPartnerQuality(id);
        EXPECT_EQ(std::pair(found.quality, found.addLevel), std::pair(quality, bonus)) << id;
    }
}

TEST_F(PartnersTest, TeamsFollowTheServer) {
    teams.RequestDragHeroToFormationPos(102, 1, "team1", noteChange);
    Await("/team/dragHeroToFormationPos", {{"heroId", 102}, {"teamName", "team1"}, {"formationPos", 1}});
    teams.RequestRemoveHeroFormation(104, "team1", noteChange);
    Await("/team/removeHeroFromFormation", {{"heroId", 104}, {"teamName", "team1"}});
    // Hero 103 leaves position 3 of team1 and hero 106 position 4 of team2. Each takes the other's
    // place, so 106 ends up at position 3 while the request carries 4, the target position.
    teams.RequestDragHeroToOtherTeam(103, 3, "team1", 106, 4, "team2", noteChange);
    Await("/team/switchHeros", {{"fromHeroId", 103}, {"toHeroId", 106}, {"toFormationPos", 4}});
    EXPECT_THAT(Places("team1"), ElementsAre(Pair(0, 101), Pair(1, 102), Pair(3, 106)));

    teams.RequestSwitchTeam("team2", noteChange);
    Await("/team/switchTeam", {{"teamName", "team2"}});
    // Hero 103 was swapped into team2, so it counts as a member only after the switch to that
    // team. The arena keeps its own team whichever one is current.
    EXPECT_TRUE(FormationUtil::IsInTeam(103));
    EXPECT_EQ(FormationUtil::GetCurrentTeamName(eBattleType::ArenaBattle), "arena");

    game.Fail("/team/switchTeam", "^No");
    teams.RequestSwitchTeam("team3", noteChange);
    bool hasLaterReply = false;
    // A failed switch runs no callback, so there is nothing to wait for directly. This later
    // request serves as a marker: when its reply is there, the switch has had its time to fail.
    teams.RequestOtherPlayerData(7, "arena", "mirror", {}, [&](const Value&) { hasLaterReply = true; });
    RunFramesUntil([&] { return hasLaterReply; });
    EXPECT_FALSE(answer);
    // The index is zero-based, so 1 is still team2 and the refused team3 has left no trace.
    EXPECT_EQ(FormationUtil::GetCurrentTeamIndex(), 1);
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("/team/switchTeam")));
}

TEST_F(PartnersTest, BrokenMembersAreLeftOutAndKeepTheirPlaces) {
    // Four entries: hero id 0, a number instead of an object, an unknown hero, and a valid one.
    // Only the last survives, and it keeps position 3, its index in the array, instead of moving
    // up to 0. The plain number is dropped without an error, so two errors remain.
    Set("userTeam.team1.formation_info", QZ::JSON::Parse(R"([{"hero_id": 0}, 5, {"hero_id": 9}, {"hero_id": 102}])"));
    teams.SetFormationData();
    EXPECT_THAT(Places("team1"), ElementsAre(Pair(3, 102)));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("heroID<=0"), HasSubstr("heroID=9")));
}

TEST_F(PartnersTest, PlacesAndTeamsOpenAtTheirLevels) {
    // Level 20 itself opens the fourth place, and team2 is open at 25 but not at 20.
    for (const auto& [level, places, isOpen] : {std::tuple{19, 3, false}, {20, 4, false}, {25, 4, true}}) {
        Set("level", level);
        EXPECT_EQ(SmallPartnerPacketRule::TEAM_MAX_NUM(), places);
        EXPECT_EQ(FormationUtil::GetTeamOpen("team2"), isOpen);
    }
}

TEST_F(PartnersTest, ReadsAnotherPlayersTeam) {
    teams.GetOtherPlayerData(7, "arena", "mirror", {{"ranking", 3}}, [&](const auto& team) {
        // The size is tested before at(1), which would throw on a shorter list. Any mismatch
        // stores false, which Await reports.
        answer = team && team->size() == 4 && team->at(1).Name == "Kaida" && team->at(1).Level == 27;
    });
    Await("/team/checkOtherPlayerData", {{"uid", 7}, {"type", "arena"}, {"data_type", "mirror"}});

    // The entry's own id and star aren't taken over: the result has hero id 0 and star 2 instead
    // of 5. The second entry, with charId 1, yields no member.
    const Table enemy{{"id", 5}, {"type", "enemy"}, {"charId", 15011}, {"star", 5}};
    const auto team = ZVFormationDataManager::GetCheckOnlyPartnerDataList({enemy, Table{{"charId", 1}}});
    ASSERT_EQ(team.size(), 1u);
    EXPECT_EQ(std::pair(team[0].HeroID, team[0].Star), std::pair(0, 2));
}

TEST_F(PartnersTest, RatesAttributesWithRefiningAndForging) {
    EXPECT_EQ(AttributesManager::CalcFightByAttriBute(AttributesData{.m_MaxHP = 12345.6,
                                                                     .m_PDEF = 432,
                                                                     .m_PATK = 678.9,
                                                                     .m_MDEF = 210,
                                                                     .m_Speed = 95,
                                                                     .m_Stun = 3,
                                                                     .m_Critical = 15,
                                                                     .m_CriticalHit = 11,
                                                                     .m_Damage_Reduction = 4,
                                                                     .m_Heal_Recover = 2}),
              2018);

    // Both ratings are taken before the item is put on, so the later comparisons measure the item
    // alone.
    const int32_t bare = AttributesManager::CalcTeamFightWithEquipedEquipment("team1");
    const int32_t average = AttributesManager::CalcTeamFightWithAverageEquipment("team1");
    EXPECT_GT(bare, 0);
    Set("inventory.90", QZ::JSON::Parse(R"({"economy_id": "50001", "system": "Equipment",
        "refine": {"currentLevel": [{"value": 80}]}, "forge": {"currentStats": [{"value": 25}]}})"));
    // The slot holds the path of the item, not the item itself, so the inventory entry is written
    // first.
    Set("buddyinventory.pos1.equippedItems.Weapon", "inventory.90");
    EXPECT_EQ(AttributesManager::CalcTeamFightWithEquipedEquipment("team1"), bare + 100);
    EXPECT_EQ(AttributesManager::CalcTeamFightWithAverageEquipment("team1"), average + 100);
    EXPECT_EQ(AttributesManager::CalcTeamFightWithEquipedEquipment("nobody"), 0);
}

TEST_F(PartnersTest, OnlyARisingRatingIsAnnounced) {
    // Each call updates the attributes and then looks for the message on the screen stack.
    const auto isAnnounced = [&] {
        AttributesManager::UpdateAttributes();
        return stack.GetSceneObject().GetBelow<UIInventoryViewFightUpFlyingMessage>() != nullptr;
    };
    EXPECT_FALSE(isAnnounced());
    const int32_t full = AttributesManager::AllFight();
    // Removing a partner lowers the rating, which must stay silent. The rising case comes last, as
    // a message already on the stack would also satisfy the search.
    Set("buddyinventory.pos3.buddy", nullptr);
    EXPECT_FALSE(isAnnounced());
    EXPECT_LT(AttributesManager::AllFight(), full);
    Set("heroStats.102.star", 5);
    EXPECT_TRUE(isAnnounced());
}

TEST_F(PartnersTest, ShowsTheExperienceWithinTheLevel) {
    std::string text;
    // 2400 of 6000 points is a share of 0.4.
    EXPECT_FLOAT_EQ(InventoryAttributesCalc::GetHeroExpPercent(text), 0.4f);
    EXPECT_EQ(text, "2400/6000");
    auto& label = SceneObject::Create("exp").Add<Label>();
    // A hero id and a team position are both accepted as the source, and here both lead to Toran
    // with his 40 points.
    for (const char* hero : {"102", "buddyinventory.pos1"}) {
        InventoryAttributesCalc::CommonLevelAndXpShowUtils(hero, false, nullptr, &label, nullptr);
        EXPECT_EQ(label.GetText(), "40/2600") << hero;
    }
}

}  // namespace
}  // namespace game
