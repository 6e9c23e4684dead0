/*
 * Plays the game through the BattleTest fixture and prints frame times, component counts and heap
 * size for somebody to read, without checking them against limits. A measurement calls
 * TakePictures twice: first to drop what has gathered so far, then to fetch the pictures in
 * between.
 */
#include "Pictures.h"
#include "engine/scene/World.h"
#include "platform/chat/ChatManager.h"
#include "scenes/testing/BattleTest.h"

#include <cstdio>
#include <malloc.h>

namespace game {
namespace {

class GameBench : public BattleTest {
protected:
    static void PrintFrameTime(const char* place) {
        // A second for the place to settle; its pictures are dropped before the ten seconds that
        // count.
        RunFrames(60, 1.f / 60);
        TakePictures();
        RunFrames(600, 1.f / 60);
        const Pictures pictures = TakePictures();
        std::printf("%s: %.2f ms a frame, the slowest %.2f\n", place, pictures.total / pictures.count,
                    pictures.slowest);
    }

    // Ends on the land where it began, so it can be repeated any number of times.
    void PlayRound() {
        Enter("ShortWin");
        FightToTheEnd();
        ReturnToLand();
        for (const char* view : {"InventoryView", "ChatHudView", "FriendHud", "MailView", "StoreView", "ZVPartnerView",
                                 "NormalTaskView", "WelfareHudView", "RankView", "SettingUIView"}) {
            Open<UIController>(view);
            RunFrames(10, kFrame);
            GlobalMenuManager::Instance()->CloseAllOpeningUI();
            // Frames run after closing as well, so that a view can finish its end before the next
            // one opens.
            RunFrames(10, kFrame);
        }
        // Takes the requests of the round and drops them, so that they don't pile up and look like
        // a growing heap.
        game.TakeRequests();
    }
};

TEST_F(GameBench, FrameOnTheMainLand) {
    PrintFrameTime("The main land");
}

TEST_F(GameBench, FrameInABattleOfSixAgainstSix) {
    Enter("SixAgainstSix");
    // Keeps the fight going without a player's input.
    Hud().SetAutoMode(true);
    PrintFrameTime("A battle");
}

TEST_F(GameBench, FiftyChatMessages) {
    const Table sender{{"uid", 31}, {"name", "Odo"}, {"level", 12}, {"head_icon", 86602}};
    Open<UIController>("ChatHudView");
    RunFrames(10);
    TakePictures();
    for (int i = 0; i < 50; ++i) {
        QZ::Lumox::ChatManager::Instance().HandleMessage({QZ::Lumox::ChatMessage::Parse(
            Table{{"id", i}, {"channel", "world_1"}, {"text", "Who is up for the ruins?"}, {"attributes", sender}})});
        // One frame for each message, so a picture holds the cost of a single message and the
        // slowest one can be told apart.
        RunFrame(kFrame);
    }
    const Pictures pictures = TakePictures();
    std::printf("A chat message: %.2f ms, the slowest %.2f\n", pictures.total / pictures.count, pictures.slowest);
}

/// Neither components nor the heap may grow once the first rounds have filled pools and caches.
TEST_F(GameBench, HundredRounds) {
    for (int round = 1; round <= 100; ++round) {
        PlayRound();
        // Prints after rounds 10, 20 and so on up to 100. The first line is the one to compare the
        // others with.
        if (round % 10 > 0) continue;
        std::printf("After %d rounds: %zu components, %.1f MB of heap\n", round,
                    World::Get().GetAll<Component>(Search::All).size(), double(mallinfo2().uordblks) / 1e6);
        // Shows the line at once even if the output goes to a file or a pipe.
        std::fflush(stdout);
    }
}

}  // namespace
}  // namespace game
