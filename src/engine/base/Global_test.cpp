#include "engine/base/Global.h"

#include "engine/base/Delegate.h"

#include <gmock/gmock.h>
#include <string>
#include <thread>
#include <vector>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> notes;

std::vector<std::string> TakeNotes() {
    return std::exchange(notes, {});
}

struct Lower {
    Lower() { notes.push_back("lower made"); }
    ~Lower() { notes.push_back("lower gone"); }
    int value = 1;
};
Global<Lower> lower;

/// Uses `lower` in its constructor and its destructor.
struct Upper {
    Upper() : value(lower->value) { notes.push_back("upper made"); }
    ~Upper() { notes.push_back("upper gone" + std::to_string(lower->value)); }
    int value;
};
Global<Upper> upper;

struct PlayerState {
    ~PlayerState() { notes.push_back("player gone"); }
    int coins = 0;
    /// As a manager does when the server ends the session.
    void LogOut() {
        ResetAccountGlobals();
        coins = -1;
    }
};
Global<PlayerState> player(Lifetime::Account);

class GlobalTest : public testing::Test {
protected:
    GlobalTest() {
        ResetGlobals();
        notes.clear();
    }
    ~GlobalTest() override { ResetGlobals(); }
};

TEST_F(GlobalTest, IsMadeAtItsFirstUseAndGoesBeforeWhatItUses) {
    EXPECT_FALSE(upper.Exists());
    upper->value = 5;
    EXPECT_THAT(TakeNotes(), ElementsAre("lower made", "upper made"));
    ResetGlobals();
    EXPECT_THAT(TakeNotes(), ElementsAre("upper gone1", "lower gone"));
    EXPECT_EQ(upper->value, 1);
}

TEST_F(GlobalTest, StateThatADestructorUsesAgainIsResetToo) {
    upper->value = 5;
    lower.Reset();
    TakeNotes();
    ResetGlobals();
    EXPECT_THAT(TakeNotes(), ElementsAre("lower made", "upper gone1", "lower gone"));
    EXPECT_FALSE(upper.Exists() || lower.Exists());
}

TEST_F(GlobalTest, AChangeOfAccountLeavesTheRest) {
    lower->value = 5;
    player->coins = 10;
    ResetAccountGlobals();
    EXPECT_EQ(player->coins, 0);
    EXPECT_EQ(lower->value, 5);
}

TEST_F(GlobalTest, StateThatResetsItselfStaysInMemoryUntilItsCodeReturns) {
    player->coins = 10;
    TakeNotes();
    {
        const RunningCode frame;
        player->LogOut();
        EXPECT_EQ(player->coins, 0);
        EXPECT_THAT(notes, IsEmpty());
    }
    EXPECT_THAT(TakeNotes(), ElementsAre("player gone"));
}

struct Session : Tracked {
    void Hear() { notes.push_back("heard"); }
};
Global<Session> session(Lifetime::Account);

TEST_F(GlobalTest, ResetStateReceivesNoMoreEvents) {
    const RunningCode frame;
    const Delegate<void()> event(&*session, &Session::Hear);
    event();
    ResetAccountGlobals();
    event();
    EXPECT_THAT(TakeNotes(), ElementsAre("heard"));
}

struct Day {
    ~Day();
    int number = 1;
};
struct Night {
    ~Night();
    int number = 1;
};
Global<Day> day;
Global<Night> night;
bool followEachOther = false;
Day::~Day() {
    if (followEachOther) ++night->number;
}
Night::~Night() {
    if (followEachOther) ++day->number;
}

TEST_F(GlobalTest, SaysWhichStatesBringEachOtherBack) {
    ++day->number;
    followEachOther = true;
    EXPECT_THROW(ResetGlobals(), std::logic_error);
    followEachOther = false;
}

struct Narcissus {
    Narcissus();
};
Global<Narcissus> narcissus;
Narcissus::Narcissus() {
    *narcissus;
}

TEST_F(GlobalTest, CannotUseItselfWhileItIsMade) {
    EXPECT_THROW(*narcissus, std::logic_error);
    EXPECT_THROW(*narcissus, std::logic_error);
}

TEST_F(GlobalTest, IsMadeOnceForAllThreads) {
    std::vector<std::thread> threads;
    for (int i = 0; i < 8; ++i) threads.emplace_back([] { (void)upper->value; });
    for (auto& thread : threads) thread.join();
    EXPECT_THAT(TakeNotes(), ElementsAre("lower made", "upper made"));
}

}  // namespace
}  // namespace engine
