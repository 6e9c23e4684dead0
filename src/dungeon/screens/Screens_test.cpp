/*
 * Runs the dungeon screens inside a simulated game and checks what they show, store and send. A
 * test places a screen, calls its handlers or simulates taps and drags, lets frames pass, and then
 * reads labels, flags and recorded requests. Answers and animations take time, so checks come
 * after a number of frames or once a condition holds. A refusal by the server is set up with
 * game.Fail before the action that it shall hit. The fixtures share the placed UI and the game's
 * managers, and tests change the hero's record directly to create the state they need.
 */
#include "core/json/Dot.h"
#include "dungeon/hud/fight/HUDContainer.h"
#include "dungeon/hud/fight/LootCollectedUI.h"
#include "dungeon/hud/modal/DungeonLootList.h"
#include "dungeon/hud/modal/UIModalWindow.h"
#include "dungeon/overworld/MultiplayerSession.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/records/ProfileManager.h"
#include "dungeon/screens/BagScreens.h"
#include "dungeon/screens/CloseButtonController.h"
#include "dungeon/screens/DungeonEnterUIController.h"
#include "dungeon/screens/DungeonGroupSelectorUI.h"
#include "dungeon/screens/DungeonLeaderboardUI.h"
#include "dungeon/screens/DungeonNewsUI.h"
#include "dungeon/screens/DungeonReadyUI.h"
#include "dungeon/screens/DungeonSelectorUI.h"
#include "dungeon/screens/DungeonWindowUI.h"
#include "dungeon/screens/FriendsListUIController.h"
#include "dungeon/screens/InventoryComparers.h"
#include "dungeon/screens/ItemTooltip.h"
#include "dungeon/screens/SettingsUIController.h"
#include "dungeon/screens/testing/DungeonHero.h"
#include "dungeon/social/FriendsListHandler.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/LevelEvents.h"
#include "shell/events/SocialEvents.h"
#include "shell/settings/UserData.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/widgets/UITextureAsync.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::StartsWith;

class DungeonScreens : public GameTest {
protected:
    DungeonScreens() : GameTest(AllManagers()) {}

    template <class T>
    T& Place(const std::string& path) {
        T& screen = *ui.LoadAndPlace(path, eUIType::None)->Get<T>();
        // Gives the new screen a few frames to start before the test touches it.
        RunFrames(3, 0.1f);
        return screen;
    }
    DungeonReadyUI& PlaceReadyScreen(int dungeon = 0) {
        auto& screen = Place<DungeonReadyUI>(DungeonReadyUI::TemplatePath);
        screen.SetDungeonModel(oldKeep.dungeons[dungeon].Get());
        return screen;
    }
    /// The window that lies over the screens, or null.
    UIModalWindow* GetWindow() {
        // Half a second lets a window appear after a press, or disappear after it was answered.
        // The search therefore serves both to find a window and to show that none is left.
        RunFrames(5, 0.1f);
        return ui.GetSceneObject().GetBelow<UIModalWindow>();
    }
    // Writes straight into the hero's record. Completing dungeon 0 is what unlocks dungeon 1 in
    // the tests below.
    void Complete(int dungeon) { hero.GeneralRecord.completedDungeons.insert(oldKeep.dungeons[dungeon]->GetId()); }

    // Members are initialised after the base class and in this order, so the managers are set up
    // before the hero and the group are fetched.
    CharacterRecord& hero = PlayDungeonHero();
    DungeonGroupModel& oldKeep = *DungeonGroupCatalog::Instance().GetModel("OldKeep");
};

TEST_F(DungeonScreens, ADungeonTellsItsStateAndWhetherTheHeroIsTooTired) {
    // With dungeon 0 completed, dungeons 0, 1 and 2 are in three different states: complete, new
    // and locked.
    Complete(0);
    auto& panel = *PlaceReadyScreen(0).dungeonPanel;
    struct Case {
        int dungeon;
        const char* status;
        bool isLocked, isCompleted;
    };
    for (const Case& item : {Case{0, "Complete", false, true}, {1, "New", false, false}, {2, "Locked", true, false}}) {
        panel.SetData(std::make_shared<DungeonCarouselPanelModel>(oldKeep.dungeons[item.dungeon].Get()));
        EXPECT_EQ(panel.statusText->GetText(), item.status);
        EXPECT_EQ(panel.lockImage->GetSceneObject().IsActive(), item.isLocked);
        EXPECT_EQ(panel.isCompletedCheckmark->GetSceneObject().IsActive(), item.isCompleted);
        // The picture has a material of its own only while the dungeon is locked.
        EXPECT_EQ(panel.dungeonArt->GetMaterial() != nullptr, item.isLocked);
    }
    EXPECT_EQ(panel.staminaLabel->GetText(), "Stamina: 4");
    // The label asks for 4, so 3 is too little and turns it red, while exactly 4 is enough.
    hero.LumoxCharacterData->FractionalStamina = 3;
    panel.UpdateStaminaColor();
    EXPECT_EQ(panel.staminaLabel->GetColour(), Colour::red);
    hero.LumoxCharacterData->FractionalStamina = 4;
    // The panel must react to the refill by itself, so UpdateStaminaColor isn't called here.
    CharacterManager::Instance().OnStaminaRefilled();
    EXPECT_EQ(panel.staminaLabel->GetColour(), Colour::white);
    // A panel without data must drop the former name and show the picture for an unknown dungeon.
    panel.SetData(nullptr);
    EXPECT_EQ(panel.dungeonNameLabel->GetText(), "");
    EXPECT_TRUE(panel.unknownDungeonImage->GetSceneObject().IsActive());
}

TEST_F(DungeonScreens, TheSelectorBeginsWithTheLastUnlockedDungeonAndOpensIt) {
    Complete(0);
    auto& selector = Place<DungeonSelectorUI>(DungeonSelectorUI::TemplatePath);
    // Null leaves the choice to the screen. Dungeon 0 is completed, so dungeon 1 is the last one
    // unlocked.
    selector.SetDungeon(&oldKeep, nullptr);
    auto& carousel = *selector.GetSceneObject().Get<UICarousel>();
    // Two seconds let the carousel bring the chosen panel to the middle; before that the current
    // panel could be another one.
    RunFrames(40, 0.05f);
    auto& panel = *dynamic_cast<DungeonCarouselPanel*>(carousel.GetCurrentPanel());
    EXPECT_EQ(panel.DungeonModel(), oldKeep.dungeons[1]);

    // Hovering over a panel counts as a press on the whole carousel until the pointer leaves it.
    panel.OnPanelHover();
    EXPECT_TRUE(carousel.isPressing);
    panel.OnPanelHoverOut();
    EXPECT_FALSE(carousel.isPressing);
    // The panel is already in the middle, so a click opens the ready screen for its dungeon.
    panel.OnPanelClick();
    RunFrames(3, 0.1f);
    ASSERT_TRUE(ui.GetSceneObject().GetBelow<DungeonReadyUI>());
    EXPECT_EQ(ui.GetSceneObject().GetBelow<DungeonReadyUI>()->dungeonPanel->DungeonModel(), oldKeep.dungeons[1]);
}

TEST_F(DungeonScreens, EventsChangeWhatAGroupSays) {
    auto& selector = Place<DungeonGroupSelectorUI>("DungeonGroupSelectorUI");
    auto& carousel = *selector.GetSceneObject().Get<UICarousel>();
    // Wraps the fields in a "data" table, the form in which the entry gets them.
    const auto event = [&](const Table& data) { return QZ::Lumox::DynamicEventEntryData("", Table{{"data", data}}); };
    const int id = oldKeep.GetId();
    // Three events concern this group and one the group with the next id. Only one of the three
    // brings a name of its own.
    const DungeonGroupCarouselPanelModel::Events events{
        event({{"dungeonGroup", id}, {"modAmount", 0.25}, {"modType", "xp"}}),
        event({{"dungeonGroup", id}, {"modAmount", 3}, {"modType", "relics"}}),
        event({{"dungeonGroup", id}, {"modAmount", 1}, {"modType", "gold"}, {"displayName", "Gold Rush"}}),
        event({{"dungeonGroup", id + 1}, {"displayName", "Elsewhere"}})};
    auto& panel = *carousel.AddPanel(std::make_shared<DungeonGroupCarouselPanelModel>(&oldKeep, events))
                       .Get<DungeonGroupCarouselPanel>();
    // Amounts up to 1 appear as fractions, 0.25 as 1/4 and 1 as 1/1, whereas 3 becomes 3x. The
    // foreign event adds nothing.
    EXPECT_EQ(panel.dateLabel->GetText(), "1/4 XP 3x  1/1 Gold");
    // The event's name replaces that of the group, and "Elsewhere" must not get here.
    EXPECT_EQ(panel.titleLabel->GetText(), "Gold Rush");
}

TEST_F(DungeonScreens, OnlyARestedHeroWithRoomForSpiritsGoesIn) {
    DungeonReadyUI& screen = PlaceReadyScreen();
    std::vector<DungeonModel*> entered;
    // Records the dungeon instead of starting a level, so the test can tell whether and where the
    // hero went in.
    DungeonReadyUI::EnterEvent() = [&](DungeonModel* dungeon) { entered.push_back(dungeon); };

    // A stamina of 1 is too little for this dungeon, but could still grow, so the window speaks of
    // tiredness.
    hero.LumoxCharacterData->FractionalStamina = 1;
    screen.OnEnterDungeon();
    UIModalWindow* window = GetWindow();
    ASSERT_TRUE(window);
    EXPECT_EQ(window->body->GetText(), "You are too tired for this dungeon.");
    window->OnRefuse();
    EXPECT_FALSE(GetWindow());

    // With a maximum of 1 waiting wouldn't help either, which calls for another message than
    // before.
    hero.LumoxCharacterData->MaxStamina = 1;
    screen.OnEnterDungeon();
    window = GetWindow();
    ASSERT_TRUE(window);
    EXPECT_THAT(window->body->GetText(), HasSubstr("more stamina than you can have"));
    window->OnConfirm();
    EXPECT_FALSE(GetWindow());

    hero.LumoxCharacterData->MaxStamina = 10;
    // A stamina of 2 is enough here. The dungeon is entered once, so the two refused attempts must
    // have left nothing in the list.
    hero.LumoxCharacterData->FractionalStamina = 2;
    screen.OnEnterDungeon();
    RunFrames(20, 0.1f);
    EXPECT_TRUE(stack.IsLoadingScreenUp());
    EXPECT_THAT(entered, ElementsAre(oldKeep.dungeons[0].Get()));
}

TEST_F(DungeonScreens, PagingGoesRoundTheSpiritSets) {
    DungeonReadyUI& screen = PlaceReadyScreen();
    // The expected captions below depend on this number: one step left of set 1 is set 5, and one
    // step right of set 5 is set 1 again.
    ASSERT_EQ(hero.SpiritsRecord.NumSpiritSets, 5);
    screen.OnLeftArrowClick();
    EXPECT_EQ(screen.setIndexLabel->GetText(), "Spirits Set 5");
    screen.OnRightArrowClick();
    EXPECT_EQ(screen.setIndexLabel->GetText(), "Spirits Set 1");
    // Four seconds let the icons of both page turns finish their way, after which one container
    // must be left.
    RunFrames(40, 0.1f);
    EXPECT_EQ(screen.setsIconContrainer->GetParent()->GetChildren().size(), 1u) << "the former icons are gone";
}

TEST_F(DungeonScreens, AGuestsReadyStateIsSentToTheHost) {
    DungeonReadyUI& screen = PlaceReadyScreen();
    screen.SetMode(DungeonReadyUI::eMode::MultiplayerJoin);
    // The ready states must exist before OnReady changes one of them.
    MultiplayerSession::InitPlayerReadyStates();
    // A guest can only report to be ready, so the button for entering is hidden.
    EXPECT_FALSE(screen.enterDungeonButton->IsActive());
    // OnReady toggles: the first press reports ready, the second takes it back.
    for (const bool isReady : {true, false}) {
        screen.OnReady();
        EXPECT_EQ(screen.readyButtonLabel->GetText(), isReady ? "Waiting" : "Ready");
        EXPECT_EQ(screen.waitingMessage->IsActive(), isReady);
        // The spirits are fixed while the player is ready, and can be changed again afterwards.
        EXPECT_EQ(screen.spiritsButton->IsClickable(), !isReady);
    }
}

TEST_F(DungeonScreens, TheEndOfARunWaitsForThePlayer) {
    // The results are placed while a loading screen is up, and the screen has to remove it once it
    // has its data.
    stack.ShowLoadingScreen({}, false, false, false);
    RunFrames(20, 0.1f);
    auto& screen =
        *ui.LoadAndPlace(DungeonLeaderboardUI::TemplatePath, eUIType::NewPanel, {}, true)->Get<DungeonLeaderboardUI>();
    int continued = 0;
    // No handler is set yet, so this press must do no harm. It isn't counted either, as the total
    // at the end is 1.
    screen.OnContinue();
    screen.ContinueEvent = [&] { ++continued; };
    screen.SetDungeonModel(nullptr);
    RunFrames(20, 0.1f);
    EXPECT_FALSE(stack.IsLoadingScreenUp());
    // The usual close button must not take this screen off the stack; OnContinue is the way on.
    screen.closeButton->Get<CloseButtonController>()->OnExitButtonClick();
    EXPECT_TRUE(stack.IsStacked(screen));
    screen.OnContinue();
    EXPECT_EQ(continued, 1);
}

TEST_F(DungeonScreens, RefusedNewsAreNoLackOfNews) {
    // Set before the screen is placed, because it asks for the news on its own when it opens.
    game.Fail("/motd/json", "1");
    auto& news = Place<DungeonNewsUI>("UI/UI_MotD_Container");
    RunFramesUntil([&] { return stack.GetDialog().Option().has_value(); });
    // The hint would claim that there are no news, although the request merely failed.
    EXPECT_FALSE(news.emptyHint->IsActive());
}

TEST_F(DungeonScreens, PlayersAreFoundByTheirNames) {
    auto& screen = Place<FriendsListUIController>("UI/UI_FriendsList");
    // Drops the requests made while the screen opened, so that the next check sees those of the
    // search alone.
    game.TakeRequests();
    screen.OnSearchClick();
    EXPECT_TRUE(game.TakePaths().empty()) << "nobody has no name";
    screen._input->SetValue("Mir");
    screen.OnSearchClick();
    // The status changes when the answer arrives, which makes it a sign that the rows are there.
    RunFramesUntil([&] { return screen.CurrentStatus() == eFriendListStatus::SearchResult; });
    const auto names = [&] {
        std::vector<std::string> all;
        for (auto* entry : screen.GetSceneObject().GetAllBelow<FriendsListEntry>())
            all.push_back(entry->nameLabel->GetText());
        return all;
    };
    EXPECT_THAT(names(), ElementsAre("Mira", "Miro"));
    // If this event rebuilt the list, the rows would vanish, since the result was used up when it
    // was first shown.
    EventManager::Raise(FriendOnlineEvent{});
    EXPECT_THAT(names(), ElementsAre("Mira", "Miro")) << "friends don't matter here";
    screen.OnBackBtnClick();
    // Back leads to the friends, of whom there are none in this fixture.
    EXPECT_TRUE(names().empty());
    // Setting the status by hand doesn't bring the used result back.
    screen.SetCurrentStatus(eFriendListStatus::SearchResult);
    screen.UpdateFriendList();
    EXPECT_TRUE(names().empty()) << "a result is shown once";
}

/// The dungeons have their own manager for friends, which the game's configuration doesn't list.
class DungeonFriends : public GameTest {
protected:
    static std::vector<std::string> WithFriends() {
        std::vector<std::string> managers = AllManagers();
        managers.emplace_back("FriendsManager");
        return managers;
    }
    // The screen is a member and so exists before this body runs. The friends arrive later, and
    // the screen learns of them through its listeners.
    DungeonFriends() : GameTest(WithFriends()) { FriendsListHandler::Instance().UpdateFriendList(); }

    // Rows are destroyed and cloned at each refresh, so tests look them up again by name instead
    // of keeping a pointer. Null means that no such row is there yet.
    FriendsListEntry* Find(const std::string& name) {
        for (auto* entry : ui.GetSceneObject().GetAllBelow<FriendsListEntry>()) {
            if (entry->nameLabel->GetText() == name) return entry;
        }
        return nullptr;
    }
    void PressButtonOf(const std::string& name) {
        // The row may depend on an answer that is still on its way, so pressing has to wait for
        // it.
        RunFramesUntil([&] { return Find(name) != nullptr; });
        Find(name)->OnInviteClick();
    }
    /// Presses the button of a player, and waits until it says "Asked".
    void Ask(const std::string& name) {
        PressButtonOf(name);
        RunFramesUntil([&] { return Find(name) && Find(name)->inviteButtonLabel->GetText() == "Asked"; });
        // The same player can't be asked twice while the request is pending.
        EXPECT_FALSE(Find(name)->inviteButton->Get<Button>()->IsClickable());
    }
    /// The same for a player whom the server refuses to ask.
    void AskInVain(const char* path, const std::string& name) {
        // The refusal must be in place before the press sends the request.
        game.Fail(path, "1");
        PressButtonOf(name);
        RunFramesUntil([&] { return stack.GetDialog().Option().has_value(); });
        // A refused request isn't pending, so the player can try again.
        EXPECT_TRUE(Find(name)->inviteButton->Get<Button>()->IsClickable());
    }
    FriendsListUIController& screen =
        *ui.LoadAndPlace("UI/UI_FriendsList", eUIType::None)->Get<FriendsListUIController>();
};

TEST_F(DungeonFriends, AreAskedIntoTheParty) {
    // Set before the next frames run, so the first list that OnStarted fills is already the one
    // for the party.
    screen.SetCurrentStatus(eFriendListStatus::PartyInvite);
    Ask("Odo");
    EXPECT_THAT(game.TakePaths(), testing::Contains("/party/addInvitation"));
}

TEST_F(DungeonFriends, AreFoundAndAsked) {
    // Lets the screen start with its list of friends before the search replaces it.
    RunFrames(3, 0.1f);
    screen._input->SetValue("Miro");
    screen.OnSearchClick();
    Ask("Miro");
    EXPECT_THAT(game.TakePaths(), testing::Contains("/friends/request"));
}

TEST_F(DungeonFriends, FriendsCantBeAskedAgain) {
    RunFrames(3, 0.1f);
    // The name fits two players: Mira, who is a friend already, and Miro, who isn't. One search
    // thus covers both cases.
    screen._input->SetValue("Mir");
    screen.OnSearchClick();
    RunFramesUntil([&] { return Find("Miro") != nullptr; });
    EXPECT_TRUE(Find("Miro")->inviteButton->IsActive());
    EXPECT_FALSE(Find("Mira")->inviteButton->IsActive());
}

TEST_F(DungeonFriends, ARefusedInvitationIsToldToThePlayer) {
    screen.SetCurrentStatus(eFriendListStatus::PartyInvite);
    AskInVain("/party/addInvitation", "Odo");
}

TEST_F(DungeonFriends, ARefusedFriendRequestIsToldToThePlayer) {
    RunFrames(3, 0.1f);
    screen._input->SetValue("Miro");
    screen.OnSearchClick();
    // The row comes from a search that succeeds; only the friend request after it is refused.
    AskInVain("/friends/request", "Miro");
}

TEST_F(DungeonFriends, ARefusedSearchDoesntLookLikeOneThatFoundNobody) {
    RunFrames(3, 0.1f);
    game.Fail("/social/findUidByName", "1");
    screen._input->SetValue("Miro");
    screen.OnSearchClick();
    RunFramesUntil([&] { return stack.GetDialog().Option().has_value(); });
    // The status stays at the friends after a refusal, so the container for results isn't switched
    // on. An empty result would look as if nobody had that name.
    EXPECT_FALSE(screen._searchResultContainer->IsActive());
}

TEST_F(DungeonFriends, ARefusedAnswerToAFriendRequestIsToldToThePlayer) {
    // Leaves the list of friends first, as the message must appear without that screen too.
    stack.BackStack();
    game.Fail("/friends/accept", "1");
    FriendsListHandler::Instance().OnInvitedResult(true, 9);
    RunFramesUntil([&] { return stack.GetDialog().Option().has_value(); });
}

TEST_F(DungeonScreens, SoundSettingsAreStoredWhenTheScreenGoes) {
    auto& screen = Place<SettingsUIController>("DungeonSettings");
    EXPECT_FALSE(screen._exitBtn->IsActive()) << "the tutorial isn't over";
    screen.OnMusicBtnClick();
    EXPECT_EQ(screen._musicLabel->GetText(), "OFF");
    // The label changes at once, but the stored value waits until the screen goes.
    EXPECT_FALSE(UserData::Instance().IsMusicMute);
    screen.OnMotionBtnClick();
    // Motion differs from music: its setting is stored with the press.
    EXPECT_FALSE(UserData::Instance().MotionEnabled);
    // Leaving the screen is what stores the music setting, and the frames after it give the screen
    // time to go.
    stack.BackStack();
    RunFrames(3, 0.1f);
    EXPECT_TRUE(UserData::Instance().IsMusicMute);
}

TEST_F(DungeonScreens, WhoCantGetSupportIsToldSo) {
    game.Fail("/account/support", "^Not now");
    Place<SettingsUIController>("DungeonSettings").OpenSupportInWebBrowser();
    RunFramesUntil([&] { return stack.GetDialog().Option().has_value(); });
    // The player reads the server's text without its leading sign.
    EXPECT_EQ(stack.GetDialog().Option()->body, "Not now");
    // The failure is also logged, so the test takes the one error that it expects.
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("Error getting URL string")));
}

TEST_F(DungeonScreens, WithoutMoonstonesTheStoreIsOffered) {
    auto& bag = Place<ManageItemsUI>("UI/UI_ManageItems");
    // Without currency the press must lead to the offer of the store instead of a purchase.
    ProfileManager::Instance().SetHardCurrency(0);
    bag.OnAddSlotsButton();
    UIModalWindow* window = GetWindow();
    ASSERT_TRUE(window);
    EXPECT_EQ(window->title->GetText(), "Not Enough Moonstones");
    window->OnConfirm();
    RunFrames(5, 0.1f);
    EXPECT_TRUE(ui.GetSceneObject().GetBelow<DungeonWindowUI>());
}

TEST_F(DungeonScreens, SlotsAreBoughtForMoonstones) {
    auto& bag = Place<ManageItemsUI>("UI/UI_ManageItems");
    // Enough currency for the window to ask for a confirmation both times.
    ProfileManager::Instance().SetHardCurrency(9);
    const auto buy = [&] {
        bag.OnAddSlotsButton();
        GetWindow()->OnConfirm();
    };
    buy();
    // Five slots are added to the ten at the start; the two items stay.
    RunFramesUntil([&] { return bag._inventoryNumLabel->GetText() == "2 / 15"; });
    // Slots are counted from 0, so number 14 is the fifteenth.
    EXPECT_TRUE(bag.GetSceneObject().FindName("InventorySlot_14"));
    EXPECT_FALSE(GetWindow());

    // The second purchase passes the screen's own check and is refused by the server, so the
    // number of slots must stay at 15.
    game.Fail("/equipment/buySlots", "2");
    buy();
    RunFramesUntil([&] { return stack.GetDialog().Option().has_value(); });
    EXPECT_EQ(bag._inventoryNumLabel->GetText(), "2 / 15");
}

TEST_F(DungeonScreens, ATapOnAnItemTellsWhatItIs) {
    Place<ManageItemsUI>("UI/UI_ManageItems");
    user.Click("InventorySlot_0/Item");
    RunFrames(5, 0.1f);
    // The Ref becomes null when the tooltip is destroyed, which the last check relies on.
    const Ref<ItemTooltip> tooltip = ui.GetSceneObject().GetBelow<ItemTooltip>();
    ASSERT_TRUE(tooltip);
    EXPECT_EQ(tooltip->title->GetText(), "Battle Axe");
    EXPECT_THAT(tooltip->details->GetText(), StartsWith("Level 5\n"));
    // Any tap closes the tooltip, so it hits something other than the item.
    user.Click("Box");
    RunFrames(5, 0.1f);
    EXPECT_FALSE(tooltip);
}

TEST_F(DungeonScreens, ASlotHoldsOneItem) {
    Place<ManageItemsUI>("UI/UI_ManageItems");
    const auto count = [&](const char* slot) {
        return ui.GetSceneObject().FindName(slot)->GetAllBelow<BagItem>().size();
    };
    // The target is occupied, so each of the two slots must still hold one item afterwards.
    user.DragOnto("InventorySlot_0/Item", "InventorySlot_1");
    RunFrames(5, 0.1f);
    EXPECT_EQ(count("InventorySlot_0"), 1u);
    EXPECT_EQ(count("InventorySlot_1"), 1u);
    // The target is empty, so the item moves there and leaves its old slot empty.
    user.DragOnto("InventorySlot_0/Item", "InventorySlot_7");
    RunFrames(5, 0.1f);
    EXPECT_EQ(count("InventorySlot_0"), 0u);
    EXPECT_EQ(count("InventorySlot_7"), 1u);
}

TEST_F(DungeonScreens, WhatIsThrownAwayIsSold) {
    auto& bag = Place<ManageItemsUI>("UI/UI_ManageItems");
    EXPECT_EQ(bag._inventoryNumLabel->GetText(), "2 / 10");
    // Clears the requests of the opening screen, so that the search below looks only at what the
    // sale caused.
    game.TakeRequests();
    // Dropping the item on the trash only opens a question; the sale needs the confirmation.
    user.DragOnto("InventorySlot_0/Item", "Trash");
    UIModalWindow* window = GetWindow();
    ASSERT_TRUE(window);
    EXPECT_THAT(window->body->GetText(), StartsWith("Sell Battle Axe for"));
    window->OnConfirm();
    // The count falls from 2 to 1 when the sale is done, and by then the request has been
    // recorded.
    RunFramesUntil([&] { return bag._inventoryNumLabel->GetText() == "1 / 10"; });
    const auto requests = game.TakeRequests();
    const auto sale = std::ranges::find(requests, "/equipment/sell", &practice::ApiRequest::path);
    ASSERT_NE(sale, requests.end());
    // The request must name the very item that was dragged out of slot 0, by its uid.
    EXPECT_EQ(QZ::Dot::Integer("items.0.uid", sale->data, 0), 501);
}

TEST_F(DungeonScreens, AFingerOnTheLootCounterShowsWhatWasFound) {
    Place<HUDContainer>("UI/UI_DungeonHUD");
    // The counter is used after a level has started, as in a real run.
    EventManager::Raise(LevelStartEvent{});
    auto& counter = *ui.GetSceneObject().GetBelow<LootCollectedUI>();
    PlayerManager::LocalPlayerGameObject()->Get<InventoryComponent>()->AddLootedItem(
        std::make_shared<ItemInstance>(401, 2, eItemRarity::Rare));
    EXPECT_EQ(counter.itemsCollected->GetText(), "1");
    const auto countIcons = [&] { return ui.GetSceneObject().GetAllBelow<DungeonLootIcon>().size(); };
    // The icons exist only while the finger is down: one for the single item, and none after the
    // release.
    counter.OnPress(true);
    RunFrames(2, 0.1f);
    EXPECT_EQ(countIcons(), 1u);
    counter.OnPress(false);
    RunFrames(2, 0.1f);
    EXPECT_EQ(countIcons(), 0u);
}

TEST_F(DungeonScreens, TheInviteButtonOpensTheListForParties) {
    PlaceReadyScreen().OnInviteFriends();
    RunFrames(5, 0.1f);
    auto* friends = ui.GetSceneObject().GetBelow<FriendsListUIController>();
    ASSERT_TRUE(friends);
    // The list must open with the controls for parties, not with those for friends, which are its
    // default.
    EXPECT_TRUE(friends->_partyInviteContainer->IsActiveInTree());
}

TEST_F(DungeonScreens, BagsAreSortedByTheScreensOrder) {
    // Both others differ from the first in one point: the second has level 9 instead of 1, the
    // third id 5 instead of 0.
    const ItemInstance old(0, 1, eItemRarity::Common), strong(0, 9, eItemRarity::Common),
        later(5, 1, eItemRarity::Common);
    const InventoryComparer byLevel{eItemSortType::Level};
    EXPECT_LT(byLevel.Compare(&old, &strong), 0);
    EXPECT_LT(byLevel.Compare(&old, &later), 0) << "the ids break ties";
    EXPECT_LT(byLevel.Compare(nullptr, &old), 0);
    EXPECT_EQ(byLevel.Compare(nullptr, nullptr), 0);
    // Both have the same id, so the level alone decides. The order is the reverse of that for
    // items.
    const SpiritInstance weak(1, 1), grown(1, 7);
    EXPECT_GT(SpiritComparer{eSpiritSortType::Level}.Compare(&weak, &grown), 0) << "the highest level comes first";
    // Tries each pair of the catalogue in both orders. Pairs of equal rarity are skipped, as the
    // ids decide there.
    for (const auto& items = ItemCatalog::Instance().GetAllModels(); const auto& a : items) {
        for (const auto& b : items) {
            const ItemInstance x(a->GetId(), 1, a->rarity), y(b->GetId(), 1, b->rarity);
            if (a->rarity > b->rarity) EXPECT_LT(InventoryComparer{eItemSortType::Rarity}.Compare(&x, &y), 0);
        }
    }
}

TEST_F(DungeonScreens, TheSpiritsTurnIntoAbilitiesThatFlyToTheirButtons) {
    // A plain object under this name serves as the target that an ability flies to. It has to
    // exist before the animation starts.
    SceneObject& button = SceneObject::Create("UI_AutoAttack", &ui.GetSceneObject());
    // Held as a Ref, so the end of the test can see that the overlay has destroyed itself.
    const Ref<DungeonEnterUIController> overlay =
        ui.LoadAndPlace("DungeonEnterUI", eUIType::None)->Get<DungeonEnterUIController>();
    overlay->StartAnimation();
    // After one and a half seconds the title and the first spirit are visible, while the flight is
    // still to come.
    RunFrames(15, 0.1f);
    EXPECT_EQ(overlay->spiritSetTitle->GetText(), "SPIRITS SET 1");
    EXPECT_TRUE(overlay->spiritHolders[0]->IsActive());
    // An ability that arrives becomes a child of the button, which marks the moment when the
    // spirits have gone.
    user.WaitUntil([&] { return !button.GetChildren().empty(); });
    EXPECT_FALSE(overlay->spiritHolders[4]->IsActive());
    RunFrames(40, 0.1f);
    EXPECT_FALSE(overlay);
    // What flew to the button must be removed together with the overlay.
    EXPECT_TRUE(button.GetChildren().empty());
}

TEST(DungeonGestures, HaveIconsForTheirElements) {
    using Controller = DungeonEnterUIController;
    // Chromatic has no icon of its own for an attack and uses the default, while Void has one.
    EXPECT_EQ(Controller::GetAttackGesture(eElement::Chromatic), "Icon_GestureTap_Default");
    EXPECT_EQ(Controller::GetAttackGesture(eElement::Void), "Icon_GestureTap_Void");
    // Without an element, ability 0 uses the default icon, but ability 1 has one that ends in
    // "None".
    EXPECT_EQ(Controller::GetAbilityGesture(0, eElement::None), "Icon_GestureDoubleTap_Default");
    EXPECT_EQ(Controller::GetAbilityGesture(1, eElement::None), "Icon_GestureDragHero_None");
    // There is no gesture for index 4, which gives an empty name instead of a wrong icon.
    EXPECT_EQ(Controller::GetAbilityGesture(4, eElement::Fire), "");
    EXPECT_EQ(Controller::GetEmptyIcon(2), "Icon_GestureEmpty_TapHero");
}

}  // namespace
}  // namespace game
