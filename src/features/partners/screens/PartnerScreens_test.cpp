/*
 * Drives the partner screens as a player would, against a practice server that records requests
 * and can be told to answer or refuse. The tours only bring a screen to a certain state, while the
 * tests press buttons and then compare the requests sent, the labels and the cached player data.
 * The fixture's helpers open a screen and wait until the server is idle. Recorded requests are
 * handed out by TakeRequests or TakePaths, so tests often call one of them just to drop what
 * opening a screen has sent.
 */
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/assets/Resources.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "features/partners/OtherPlayerDataUtil.h"
#include "features/partners/PartnerEvents.h"
#include "features/partners/SkillGrid.h"
#include "features/partners/UIBuddyShowItem.h"
#include "features/partners/ZVPartnerDataManager.h"
#include "features/partners/handbook/ZVPartnerHandbookManager.h"
#include "features/partners/screens/AttriButesFrameController.h"
#include "features/partners/screens/OtherPlayerInventoryController.h"
#include "features/partners/screens/ZVPartnerCultivateController.h"
#include "features/partners/screens/ZVPartnerHudController.h"
#include "features/partners/screens/ZVPartnerSkillBreakController.h"
#include "features/partners/screens/handbook/HandbookBreakThroughController.h"
#include "features/partners/screens/handbook/ZVPartnerHandbookDetailController.h"
#include "features/partners/screens/skills/UISkillDescContorller.h"
#include "features/partners/view3d/InventoryView3DCharacterSpawner.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/events/EventManager.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using HudType = ZVPartnerHudController::HudType;

// Opens one handbook from the list; the tours and the handbook tests share this path.
constexpr char kFireBook[] = "_PartnerHandbookScroll/2/OnItemClick";

TOUR(ZVPartnerView) {
    Spare("Strip/ListHalf/EquipBtn"), Open("ZVPartnerView");
}
TOUR(SmallPartnerView) {
    Open("SmallPartnerView", HudType::RIGHT);
}
// The comma operator runs the steps from left to right, so the screen is opened before the tab is
// pressed.
TOUR(ZVPartnerView, Grade) {
    Open("ZVPartnerView", HudType::RIGHT), Press("Tabs/Grade");
}
TOUR(ZVPartnerView, Stars) {
    Open("ZVPartnerView", HudType::RIGHT), Press("Tabs/Stars");
}
TOUR(ZVPartnerView, Skills) {
    Open("ZVPartnerView", HudType::RIGHT), Press("Tabs/Skills");
}
TOUR(ZVPartnerSkillBreakView) {
    // This screen takes the partner itself as its parameter. The cultivation panel passes a table
    // with the partner and a skill instead.
    Open("ZVPartnerSkillBreakView", Value::Of(ZVPartnerDataManager::Instance().GetPartnerByHeroId(101)));
}
TOUR(UISkillDescContorller) {
    Open("ZVPartnerView", HudType::RIGHT), Press("ActiveSkillSprite");
}
TOUR(PartnerHandbookHudView) {
    Open("PartnerHandbookHudView");
}
TOUR(ZVPartnerHandbookDetailView) {
    Open("PartnerHandbookHudView"), Press(kFireBook);
}
// Goes one screen deeper than the tour before it: list, book, then the breakthrough window.
TOUR(ZVPartnerHandbookBreakThroughView) {
    Open("PartnerHandbookHudView"), Press(kFireBook), Press("OnBreakThrouthBtnClick");
}
TOUR(ZVPartnerHandbookTakeTheFieldView) {
    Open("PartnerHandbookHudView"), Press(kFireBook), Press("CardsItem/1");
}
TOUR(AttributesFrameView) {
    // Names the position outright, so the tour doesn't depend on what is selected in the
    // inventory.
    Open("AttributesFrameView", Table{{"pos", "buddyinventory.pos1"}});
}
TOUR(UIGift) {
    Open("UIGift", "team1");
}
TOUR(OtherPlayerInventoryView) {
    // Has neither "data_type" nor "data", so the screen falls back to "mirror" and an empty
    // object.
    Open("OtherPlayerInventoryView", Table{{"uid", 51}, {"type", "arena"}});
}

// Runs each test with the full set of managers, because the screens reach them through their
// global instances.
class PartnerScreensTest : public GameTest {
protected:
    PartnerScreensTest() : GameTest(AllManagers()) {}

    void Settle() {
        // One frame runs first, so that what the last click started can reach the server before it
        // is asked whether it is idle. The wait at the end leaves time for what the replies set
        // off on the screen.
        RunFrame(0.05f);
        RunFramesUntil(practice::GameServer::IsIdle);
        user.Wait(1);
    }

    // Use user.Click instead where the state before the reply matters, or where several clicks
    // must come quickly.
    void Press(std::string_view path) {
        user.Click(path);
        Settle();
    }

    ZVPartnerHudController& OpenCultivation(int32_t statId) {
        auto& hub = Open<ZVPartnerHudController>("ZVPartnerView", HudType::RIGHT);
        // The hub must have finished opening before the event is raised, or its own first
        // selection could replace this partner.
        Settle();
        EventManager::Raise(OnPartnerSelect{.statId = statId});
        return hub;
    }

    HandbookData& OpenFireBook() {
        Open<UIController>("PartnerHandbookHudView");
        Settle();
        Press(kFireBook);
        // Drops the requests made by opening the book, so that at(0) in a test is the first one it
        // caused itself.
        game.TakeRequests();
        return *ZVPartnerHandbookDetailController::handbookData();
    }

    // Writes straight into the local cache, without a request to the server.
    static void Set(std::string_view path, const Value& value) { DataLookupsCache::Instance().CacheData(path, value); }
};

TEST_F(PartnerScreensTest, TheAttributesStepOverEmptyPositionsAndTheInventoryFollows) {
    // References to undefined or null heroes make pos1 and pos3 empty, which leaves a gap in the
    // middle and one after pos2.
    Set("buddyinventory.pos1.buddy.buddyid", "heroStats.undefined");
    Set("buddyinventory.pos3.buddy.buddyid", "heroStats.null");
    Open<UIController>("InventoryView");
    Settle();
    Press("tabs/2");
    auto& frame = Open<AttriButesFrameController>("AttributesFrameView");
    EXPECT_FALSE(frame.leftBtn->IsActive());
    user.Click("rightBtn");
    // From pos0, one click must skip the empty pos1 and land on pos2. The frame itself only raises
    // an event and never writes this target, so the check also covers the listener in the
    // inventory.
    EXPECT_EQ(Dot::String("buddyinventory.target", GetPlayerData(), ""), "buddyinventory.pos2");
    // Only the empty pos3 could follow, so there is nowhere left to go.
    EXPECT_FALSE(frame.rightBtn->IsActive());
}

TEST_F(PartnerScreensTest, AHeroCardShowsLevelAndStars) {
    auto& card =
        *Clone(*LoadAsset<SceneObject>("Views/partners/BuddyCard"), &ui.GetSceneObject()).Get<UIBuddyShowItem>();
    card.ShowUI(Dot::Object("heroStats.102", GetPlayerData()));
    user.Wait(0.2f);
    EXPECT_EQ(card.LevelLabel->GetText(), "26");
    // Index 1 is lit and index 2 isn't, so the card shows exactly two stars if they fill from the
    // left.
    EXPECT_TRUE(card.StarList[1]->IsActive());
    EXPECT_FALSE(card.StarList[2]->IsActive());
}

TEST_F(PartnerScreensTest, TabsAndArrowsChooseThePartnerAndBackSlidesToTheList) {
    auto& hub = Open<ZVPartnerHudController>("ZVPartnerView");
    Settle();
    Press("Grades/SSR");
    const PartnerList best = ZVPartnerDataManager::Instance().GetPartnerListByGrade(4);
    // Choosing a grade selects the first partner of that grade.
    EXPECT_EQ(hub.CurSelectPartner(), best.at(0));

    Press("CultivateBtn");
    // The first partner has nobody before it, so only the right arrow can be used.
    EXPECT_FALSE(hub.SwitchLeftBtn->IsActiveAndEnabled());
    Press("SwitchRightBtn");
    EXPECT_EQ(hub.NameLabel->GetText(), best.at(1)->HeroInfo->name);
    Press("backButton");
    EXPECT_EQ(hub.CurHudType(), HudType::LEFT);
    // Opens the screen by the menu manager while it is already open. The old reference is checked
    // afterwards, so the same screen must have taken the new parameter.
    GlobalMenuManager::Instance()->Open("ZVPartnerView", HudType::RIGHT);
    Settle();
    EXPECT_EQ(hub.CurHudType(), HudType::RIGHT) << "opened again while it is open";
}

TEST_F(PartnerScreensTest, OnlyAnAcceptedLevelUpRaisesTheRatingAndItsEvent) {
    int raised = 0;
    // Counts successes over the whole test; the refused request further down must not add to it.
    EventManager::AddListener<OnPartnerLevelUpSucc>([&](auto&) { ++raised; });
    auto& hub = OpenCultivation(10014);
    const int before = std::stoi(hub.FightLabel->GetText());
    Press("OnMulitLevelUpBtnClick");
    const Table sent = game.TakeRequests().at(0).data;
    EXPECT_EQ(Dot::Integer("heroId", sent, 0), 105);
    // The request holds the number of levels to add, not the level to reach. The five levels bring
    // this partner to 20, the limit of its grade.
    EXPECT_EQ(Dot::Integer("level", sent, 0), 5);
    EXPECT_GT(std::stoi(hub.FightLabel->GetText()), before);
    EXPECT_EQ(hub.CultivateController->LevelLabel->GetText(), "Level 20/20");

    Press("OnLevelUpBtnClick");
    // The panel's own check refuses first, so nothing is sent.
    EXPECT_THAT(game.TakePaths(), IsEmpty()) << "at the grade's limit";
    // One level below the limit lets the next press pass the panel's check, so that this time it
    // is the server that refuses.
    Set("heroStats.105.stat.level", 19);
    game.Fail("/herostats/levelUpToBuddy", "No");
    Press("OnLevelUpBtnClick");
    // Still 1 from the first press: a refused reply redraws the panel but raises no event.
    EXPECT_EQ(raised, 1);
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("levelUpToBuddy")));
}

TEST_F(PartnerScreensTest, UpgradesAndLitHolesRaiseTheRating) {
    auto& hub = OpenCultivation(10011);
    // Gives the partner a high level, since the grade button sends its request only if
    // IsCanUpGrade agrees.
    Set("heroStats.101.stat.level", 32);
    int rating = std::stoi(hub.FightLabel->GetText());
    for (const auto& [tab, button] : {std::pair("Tabs/Grade", "OnUpGradeBtnClick"), {"Tabs/Stars", "StarHoleUpBtn"}}) {
        Press(tab);
        Press(button);
        const int raised = std::stoi(hub.FightLabel->GetText());
        // exchange returns the previous rating and stores the new one, so each step is compared
        // with the one before it and not with the start. The macro evaluates its arguments only
        // once, which makes this side effect safe here.
        EXPECT_GT(raised, std::exchange(rating, raised)) << button;
    }
}

TEST_F(PartnerScreensTest, TenLitHolesOfferTheNextStar) {
    // With ten holes lit, the panel swaps the button for a hole for the one that raises the star.
    Set("heroStats.101.starhole", 10);
    // The answer resets the holes to 0 together with the new star, and the checks below rely on
    // that.
    game.Answer("/herostats/starUp", {{"heroStats", Table{{"101", Table{{"star", 4}, {"starhole", 0}}}}}});
    auto& panel = *OpenCultivation(10011).CultivateController;
    Press("Tabs/Stars");
    EXPECT_FALSE(panel.StarHoleUpBtn->IsActiveAndEnabled());
    Press("StarUpBtn");
    // A star is requested by the character's id, unlike levels and grades, which are requested by
    // the hero's id.
    EXPECT_EQ(Dot::Integer("characterId", game.TakeRequests().at(0).data, 0), 10000200);
    // With 0 holes lit, the first entry shows its label, because 0 <= 0, but not its sprite,
    // because 0 < 0 is false. The second shows no label, because 1 <= 0 is false.
    EXPECT_TRUE(panel.StarUpAttrTranList[0]->FindPath("Label")->IsActive());
    EXPECT_FALSE(panel.StarUpAttrTranList[0]->FindPath("Sprite")->IsActive());
    EXPECT_FALSE(panel.StarUpAttrTranList[1]->FindPath("Label")->IsActive());
}

TEST_F(PartnerScreensTest, EnoughShardsSummonAPartnerWhoCanThenBeRaised) {
    constexpr int32_t kKaida = 10017;
    auto& hub = OpenCultivation(kKaida);
    // Keeps the pointer from before the summoning, so the check of HeroId below also proves that
    // this same object is updated.
    const PartnerPtr kaida = hub.CurSelectPartner();
    Press("Tabs/Skills");
    Press("BreakPassive");
    // Dropped so that the next check sees only what the press on the break button sends.
    game.TakePaths();
    Press("OnSkillBreakClick");
    EXPECT_THAT(game.TakePaths(), IsEmpty()) << "isn't owned";
    // Closes the skill screen, which would otherwise cover the hub's buttons.
    user.Strike(Key::Escape);
    Settle();

    Press("backButton");
    Press("SummonBtn");
    // A HeroId above 0 is how the screens tell an owned partner from one that can only be
    // summoned.
    EXPECT_GT(kaida->HeroId, 0);
    EXPECT_FALSE(hub.SummonBtn->IsActiveAndEnabled());
    EXPECT_TRUE(hub.FightLabel->IsActiveAndEnabled());
}

TEST_F(PartnerScreensTest, ASkillBreakFeedsTheChosenSkill) {
    auto& screen = Open<ZVPartnerSkillBreakController>(
        "ZVPartnerSkillBreakView", Value::Of(ZVPartnerDataManager::Instance().GetPartnerByHeroId(101)));
    // Chooses the passive skill first, so the id in the request must be that skill's and not the
    // one the screen starts with.
    Press("OnPassiveSkillBtnClick");
    Press("OnSkillBreakClick");
    const Table sent = game.TakeRequests().at(0).data;
    EXPECT_EQ(Dot::Integer("skillId", sent, 0), 11003);
    EXPECT_EQ(Dot::Integer("exp", sent, 0), 200);
    // The 200 experience sent fills two thirds of a level that needs 300.
    EXPECT_FLOAT_EQ(screen.CurExpSlider->GetValue(), 200.f / 300);
    EXPECT_EQ(screen.NextExpSlider->GetValue(), 1);

    // Clicks without settling, so that the later presses come while earlier requests may still be
    // open. Each must send its own request.
    for (int i = 0; i < 3; ++i) user.Click("OnSkillBreakClick");
    Settle();
    EXPECT_EQ(game.TakePaths().size(), 3u) << "quick presses";
}

TEST_F(PartnerScreensTest, EachSkillsButtonTrainsThatSkill) {
    OpenCultivation(10011);
    Press("Tabs/Skills");
    for (const auto& [button, skill] : {std::pair("BreakCommon", 11001), {"BreakPassive", 11003}}) {
        // Drops the requests of opening the screen and of the previous round, so that at(0)
        // belongs to this button.
        game.TakeRequests();
        Press(button);
        Press("OnSkillBreakClick");
        EXPECT_EQ(Dot::Integer("skillId", game.TakeRequests().at(0).data, 0), skill);
        // Returns to the tab with the skill buttons for the next round.
        user.Strike(Key::Escape);
        Settle();
    }
}

TEST_F(PartnerScreensTest, TheSkillSelectionIsSavedOnClosingEvenIfItHasntChanged) {
    // Gives the team a saved selection, so that the screen closes with the same one it opened
    // with.
    Set("userTeam.team1.skill_info", Table{{"1", Table{{"id", 11001}}}});
    int closed = 0;
    const Delegate<void()> onClose([&] { ++closed; });
    auto& screen = Open<UIController>("UIGift", Table{{"OnClose", Value::Of(onClose)}});
    Settle();
    // Clears the list so that ElementsAre can demand that closing sends exactly one request.
    game.TakePaths();
    screen.Close();
    Settle();
    EXPECT_THAT(game.TakePaths(), ElementsAre("/team/setHeroSkills"));
    // The caller's delegate must run once, even though the selection is the same.
    EXPECT_EQ(closed, 1);
}

TEST_F(PartnerScreensTest, AHandbookMovesPartnersAndTakesRefusedChangesBack) {
    const HandbookData& book = OpenFireBook();
    Press("CardsItem/1");
    Press("TransferBtn");
    const Table sent = game.TakeRequests().at(0).data;
    EXPECT_EQ(Dot::String("heroId", sent, ""), "101");
    // The default of -1 tells a missing field from position 0, which is a valid answer here.
    EXPECT_EQ(Dot::Integer("fromPosition", sent, -1), 0);
    EXPECT_EQ(Dot::Integer("toPosition", sent, -1), 1);
    EXPECT_EQ(book.CardsInfo[0].State, HandbookCardState::Empty);

    // Even if the list can't be fetched again.
    for (const char* path : {"/buddy_mannual/removeBuddyFromMannual", "/buddy_mannual/getMannualInfo"})
        game.Fail(path, "No");
    // The partner stands at position 1 after the transfer. The refusal must bring back the list as
    // it was just before this press, so it is expected at 1 and not at its first position, 0.
    Press("QuitBtn");
    EXPECT_EQ(book.CardsInfo[1].BuddyId, "101");
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("buddy_mannual")));
}

TEST_F(PartnerScreensTest, BreakingThroughRaisesTheScoreUpToTheTopLevel) {
    const HandbookData& book = OpenFireBook();
    EXPECT_EQ(book.Score(), 250);
    Press("OnBreakThrouthBtnClick");
    // One press for each level up to the top; afterwards the window shows its label for the
    // maximum.
    for (int level = 0; level < HandbookData::kTopBreakLevel; ++level) Press("UseButton");
    EXPECT_EQ(book.Score(), 290);
    EXPECT_TRUE(TestUser::Find("MaxLabel").IsActive());

    // The pair 499 and 500 pins the border between two grades: 500 already belongs to the higher
    // one. The last score lies far above the others and must still find a grade.
    for (const auto& [score, letter] : {std::pair(499, "D"), {500, "C"}, {1240, "B"}, {3999, "S"}, {99999, "S+"}})
        EXPECT_STREQ(HandbookGrade::OfScore(score).letter, letter);
}

TEST_F(PartnerScreensTest, ABreakthroughThatTheServerDeniesWithoutAnErrorIsToldToThePlayer) {
    const HandbookData& book = OpenFireBook();
    // The request succeeds, but its flag says that the breakthrough didn't, so this runs through
    // the flag and not through the error path.
    game.Answer("/buddy_mannual/break", {{"mannualInfo", Table{{"breakThrough", Table{{"break", false}}}}}});
    Press("OnBreakThrouthBtnClick");
    Press("UseButton");
    // The level must stay at 0 until the server confirms it; the player gets one floating text and
    // the log one error.
    EXPECT_EQ(book.BreakLevel, 0);
    EXPECT_THAT(TakeFloatingTexts(), testing::SizeIs(1));
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("Fail to BreakThrough")));
}

TEST_F(PartnerScreensTest, OddHandbookDataIsTakenSafely) {
    HandbookList list;
    // Combines a break level far too high, an id that no partner has, fewer cards than a book
    // holds, and an entry "x" with a key that isn't a number and a null value.
    list.OnUpdate(
        Table{{"3", Table{{"break", 99}, {"buddyInfo", List{Table{{"useStats", 2}, {"id", 777}}}}}}, {"x", Value()}});
    ASSERT_EQ(list.Handbooks.size(), 1u);
    // Only one card was sent, but the book is filled up to five, so code that goes by position
    // finds each of them.
    EXPECT_EQ(list.Find(3)->CardsInfo.size(), 5u);
    EXPECT_EQ(list.Find(3)->Score(), 0);
    // In a merge, a null value removes the book.
    list.OnMerge(Table{{"3", Value()}});
    EXPECT_THAT(list.Handbooks, IsEmpty());
}

TEST_F(PartnerScreensTest, AnotherPlayersTeamIsConvertedAndReusedWhileFresh) {
    // The first slot holds hero 7, described in formation_info, and the second is empty. The
    // checks below look at both after the conversion.
    const Table team{{"team_info", List{Table{{"hero_id", 7}}, Table()}},
                     {"formation_info", List{Table{{"id", 7},
                                                   {"type", "hero"},
                                                   {"template_id", 10020},
                                                   {"character_id", 15020},
                                                   {"skillList", List{Table{{"id", 11001}}}}}}}};
    // A time 100 ahead of now keeps the entry fresh, so the screen must not ask the server for it.
    const Table positions{{"ts", Time::Now() + 100},
                          {"pos0", Table{{"equippedItems", Table{{"Weapon", "inventory.5"}}}}}};
    OtherPlayerInventoryController::ShowCheckHudByLocalData(
        51, "arena", {{"buddyinventory", positions}, {"userTeam", Table{{"arena", team}}}});
    Settle();
    EXPECT_THAT(game.TakePaths(), IsEmpty());
    const Value& shown = Dot::Find("otherinventory", GetPlayerData());
    // References inside the data gain the prefix of the other player's root. Without it,
    // "inventory.5" would point into the player's own inventory.
    EXPECT_EQ(Dot::String("buddyinventory.pos0.equippedItems.Weapon", shown, ""), "otherinventory.inventory.5");
    // The empty slot becomes a reference to a null hero, which the screen takes as an empty
    // position.
    EXPECT_EQ(Dot::String("buddyinventory.pos1.buddy.buddyid", shown, ""), "otherinventory.heroStats.null");
    EXPECT_EQ(Dot::Integer("userTeam.arena.skill_info.1.skill_id", shown, 0), 11001);

    const auto& screen = *ui.GetSceneObject().GetBelow<OtherPlayerInventoryController>();
    // The models are built in a task, so the first may appear some frames after the screen.
    user.WaitUntil([&] { return screen.m_Buddys[0]->character() != nullptr; });
    EXPECT_FALSE(screen.m_Buddys[1]->character());
    const Quat facing = screen.m_Buddys[0]->GetSceneObject().GetLocalRotation();
    // A sideways drag over the model must turn it.
    user.Drag("Pos0", {80, 0});
    EXPECT_NE(screen.m_Buddys[0]->GetSceneObject().GetLocalRotation(), facing);

    // Asks for another team with "current" in place of "mirror"; the cached entry doesn't answer
    // this, so a request must go out.
    OtherPlayerDataUtil::InitCheckOnly(51, "normal", "current", {}, {});
    Settle();
    EXPECT_TRUE(Dot::Bool("needEquip", game.TakeRequests().at(0).data, false));
}

TEST_F(PartnerScreensTest, TheSkillGridSavesANewChoiceWhenItIsHidden) {
    // Clears the saved skills, so that the only one sent at the end is the one chosen here.
    Set("userTeam.team1.skill_info", Value());
    SceneObject& grid = Clone(*LoadAsset<SceneObject>("HeroSkills"), &ui.GetSceneObject());
    Settle();
    grid.Get<SkillGrid>()->m_HeroSkillItems.at(0)->OnPopupTipsClick();
    Settle();
    Press("m_UseBtn");
    // Hiding the grid is what sends the choice; pressing the use button alone isn't tested to do
    // so.
    grid.SetActive(false);
    Settle();
    const Table sent = game.TakeRequests().at(0).data;
    EXPECT_EQ(Dot::String("teamName", sent, ""), "team1");
    // The skills travel as one text with five places, where 0 marks an empty one.
    EXPECT_EQ(Dot::String("skills", sent, ""), "[11001,0,0,0,0]");
}

TEST_F(PartnerScreensTest, AComboNamesItsConditionBesideItsState) {
    SkillTemplate skill;
    skill.Type = eSkillType::COMBO;
    skill.TriggerType = eSkillTriggerType::ON_BEAT_BACK;
    skill.BuffDescription = "Burn";
    // The condition and the state each have their own heading, and the run of spaces between the
    // two parts belongs to the text.
    EXPECT_EQ(UISkillDescContorller::GetStatsDesc(skill),
              "[F0A60EFF]Combo on:[-][05B41FFF]Knock-back[-]         [F0A60EFF]Applies:[-][05B41FFF]Burn[-]");
}

}  // namespace

}  // namespace game
