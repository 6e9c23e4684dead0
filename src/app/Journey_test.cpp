/*
 * Plays one long journey as two new players in a row on the same running client. The first
 * registers, follows the guide, fights, trains a partner, shops, chats and logs out; the second
 * then repeats the start and looks for traces of the first. The steps build on each other: most
 * helpers end by waiting for a text or closing their screen, which leaves the client where the
 * next helper expects it.
 */
#include "app/testing/NewcomerTest.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

namespace {

using testing::Each, testing::HasSubstr, testing::Not;

/// Plays like a new player, who finds buttons by their captions.
class JourneyTest : public NewcomerTest {
protected:
    JourneyTest() { GameEngine::Instance().IsFTE = true; }

    /// Presses the control with this caption, and waits for a text on the next screen.
    void GoTo(const std::string& caption, const std::string& text) {
        Tap(caption);
        Read(text);
    }
    // Leaves by the Escape key, so it works on screens without a known caption for closing. The
    // wait gives the screen time to go before the next step looks for a caption.
    void GoBack() {
        user.Strike(Key::Escape);
        user.Wait(1);
    }

    void CreateCharacter(const std::string& name) {
        Press("SureBtn");
        Tap("Enter the game");
        Type("m_UName", name);
        Tap("Begin");
        WaitForGame();
    }

    // Needs a character that has just entered the game. Reading each text before touching the mask
    // keeps the test in step with the guide. The last text has no marked press after it, because
    // CollectCoin presses the coin.
    void FollowGuide() {
        Read("Welcome to the harbour!");
        EXPECT_FALSE(GetEvents()) << "they would only flash up";
        TouchMask();
        PressMarked();
        Read("Daily tasks earn hours of boost.");
        TouchMask();
        PressMarked();
        Read("Your miners dig up these coins");
        TouchMask();
    }

    void TouchMask() { Press("TouchMask/Touch"); }
    void PressMarked() { Press("GuideMask/m_Container/Hole"); }

    // Null as long as the menu doesn't exist, so callers test the pointer before they ask whether
    // it is open.
    static UIController* GetEvents() { return GlobalMenuManager::Instance()->GetMenu("JQActivityUI"); }

    void CollectCoin() {
        // Drops the requests recorded so far, so that only a collection caused by the press below
        // can count.
        server.TakeRequests();
        Press("dorinView/Coin0");
        PlayUntil("the coin", [&] { return std::ranges::count(server.TakePaths(), "/miner/collectDiamond") > 0; });
        PlayUntil("the events", [] { return GetEvents() && GetEvents()->IsOpen(); });
        GoBack();
    }

    /// Each player has friends with another family name.
    void VisitMineScreens(const std::string& family, const std::string& familyOfLastPlayer) {
        for (const char* screen : {"Friends", "Mail"}) {
            // Waiting for the player's own family name proves that the list has arrived. Without
            // it, the check below would also pass on an empty screen.
            GoTo(screen, family);
            EXPECT_THAT(GetAllTexts(), Each(Not(HasSubstr(familyOfLastPlayer)))) << screen;
            GoBack();
        }
    }

    void GoToHeroes() {
        GoTo("Heroes", "Running events");
        GoBack();
        Read("Here you set out with your heroes.");
        TouchMask();
        PressMarked();
        // Two marked controls follow each other here without a text between them.
        PressMarked();
        Read("Daily tasks fill this bar.");
        TouchMask();
        PressMarked();
        Read("Tap a task to set out for it.");
        TouchMask();
    }

    void Fight(const std::string& stage) {
        GoTo("Story", stage);
        GoTo(stage, "Possible drops");
        Tap("Fight");
        Tap("Manual");
        Read("VICTORY");
        // Each check taps once and then reads the screen, so the number of panels after the
        // victory doesn't matter. The loop relies on this battle lifting a new player to level 2.
        PlayUntil("the way back", [&] {
            TapBelowPanels();
            return ReadScreen().find("You have reached level 2") != std::string::npos;
        });
        Tap("Continue");
    }

    /// In the middle, this would open the tooltip of a reward.
    static void TapBelowPanels() {
        GetInput().PressFinger(0, UIRoot::ToPixels({0, -0.8f, 0}));
        // The finger stays down for two frames and is up for two more, so that press and release
        // are seen separately. One tap takes 4 x 0.05 = 0.2 seconds of game time.
        RunFrames(2, 0.05f);
        GetInput().Release(0);
        RunFrames(2, 0.05f);
    }

    // Ends on the phone login, which is why the second player registers without pressing "Phone"
    // first.
    void LogOut() {
        Tap("More");
        Tap("Settings");
        Tap("Log out");
        Tap("Confirm");
        Read("Log in by phone");
    }

    /// Includes hidden texts.
    static std::vector<std::string> GetAllTexts() {
        std::vector<std::string> texts;
        for (TextWidget* text : World::Get().GetAll<TextWidget>()) texts.push_back(text->GetText());
        return texts;
    }
};

TEST_F(JourneyTest, LeadsThroughTheWholeGameAndLeavesNothingForTheNextPlayer) {
    Press("Phone");
    Register("812345678", "first-secret");
    CreateCharacter("Quillon");
    FollowGuide();
    CollectCoin();
    VisitMineScreens("Fenn", "Ashdown");

    GoToHeroes();
    Fight("The Gate");

    GoTo("Partners", "Cultivate");
    GoTo("Cultivate", "Level 1/10");
    Tap("Level up");
    Read("Level 2/10");
    // Once for the training screen and once for the list of partners below it.
    GoBack();
    GoBack();

    GoTo("Bag", "Attributes");
    user.ScrollTo("m_gridScroll/5");
    // 63 pieces of iron, and five more from the battle.
    Read("| 68 |");
    GoBack();

    GoTo("Shop", "Vigor Elixir");
    GoTo("Vigor Elixir", "Restores 120 vigor.");
    Press("OnBuyClick");
    Read("Sold out");
    GoBack();

    Tap("More");
    GoTo("Chat", "Nobody has written here yet.");
    Type("InputArea/Input", "Is anybody there?");
    Tap("Send");
    Read("Is anybody there?");
    GoBack();
    LogOut();

    Register("887654321", "second-secret");
    CreateCharacter("Wrenna");
    FollowGuide();
    CollectCoin();
    VisitMineScreens("Ashdown", "Fenn");
    GoToHeroes();
    // Values of a player who has neither fought nor bought anything. "0/6", for example, would
    // differ if the first player's victory had been carried over.
    const std::pair<const char*, const char*> screens[] = {
        {"Story", "0/6"}, {"Partners", "Cultivate"}, {"Bag", "| 19 |"}, {"Shop", "| 1250 |"}};
    for (const auto& [screen, text] : screens) {
        GoTo(screen, text);
        EXPECT_THAT(GetAllTexts(), Each(Not(HasSubstr("Quillon")))) << screen;
        GoBack();
    }
    Tap("More");
    // The first player has written in this chat, so the text for an empty chat shows that the
    // message is gone.
    GoTo("Chat", "Nobody has written here yet.");
    EXPECT_THAT(GetAllTexts(), Each(Not(HasSubstr("Quillon"))));
}

}  // namespace

}  // namespace game
