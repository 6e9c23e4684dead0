/*
 * Checks the emitter through a text to which each handler appends what it heard, so that one
 * comparison shows both which handlers ran and in what order. The cases cover argument types,
 * subscriptions for one event, changes during an emit, the ways to unsubscribe and the log.
 */
#include "core/runtime/EventEmitter.h"

#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

class EventEmitterTest : public SceneTest {
public:
    void HearScore(int score) { heard += "score " + std::to_string(score) + ","; }

protected:
    Action<> Hear(const std::string& what) {
        return [this, what] { heard += what + ","; };
    }

    std::string heard;
    EventEmitter emitter;
};

TEST_F(EventEmitterTest, CallsHandlersInOrderWithTheirArguments) {
    emitter.On("win", Hear("a"));
    emitter.On("win", Hear("b"));
    emitter.On("score", Action<int>(this, &EventEmitterTest::HearScore));
    emitter.Emit("win");
    emitter.Emit("score", 3);
    EXPECT_EQ(heard, "a,b,score 3,");
    // The text is passed as const char*, so the emit looks for an Action<const char*>, finds an
    // Action<int> and throws.
    EXPECT_THROW(emitter.Emit("score", "3"), std::invalid_argument);
}

// The wrapper that Once makes clears its handle before it calls the callback. The inner emit
// therefore finds an empty list and doesn't recurse.
TEST_F(EventEmitterTest, OnceHearsOneEventAlsoWhenItRaisesTheSame) {
    emitter.Once("win", Action<>([this] {
                     heard += "once,";
                     emitter.Emit("win");
                 }));
    emitter.Emit("win");
    emitter.Emit("win");
    // Once returns a copy of its handle, which can end the subscription before any event comes.
    emitter.Once("win", Hear("never")).Clear();
    emitter.Emit("win");
    EXPECT_EQ(heard, "once,");
}

// The first handler removes the second and adds a third while the emit goes through its copy of
// the list. So "second" is still heard, and "late" would be heard from the next emit on.
TEST_F(EventEmitterTest, ChangesCountFromTheNextEventOn) {
    const Action<> second = Hear("second");
    emitter.On("win", Action<>([&] {
                   emitter.Remove("win", second);
                   emitter.On("win", Hear("late"));
               }));
    emitter.On("win", second);
    emitter.Emit("win");
    EXPECT_EQ(heard, "second,");
    // No one has subscribed to "lose", so both calls find no list and return.
    emitter.RemoveAll("lose");
    emitter.Remove("lose", second);
}

TEST_F(EventEmitterTest, SubscriptionsEndByCallbackOrHandle) {
    const Action<int> callback(this, &EventEmitterTest::HearScore);
    emitter.On("score", callback);
    // A newly built action for the same object and method equals the first one, so it needn't be
    // the same instance.
    emitter.Remove("score", Action<int>(this, &EventEmitterTest::HearScore));
    EventEmitter::Handle handle = emitter.On("score", callback);
    EventEmitter::Handle copy = handle;
    handle.Clear();
    // The first Clear has emptied this handle, so the second logs no error.
    handle.Clear();
    emitter.Emit("score", 1);
    EXPECT_EQ(heard, "");
    EXPECT_THAT(TakeErrors(), testing::IsEmpty());
    // The copy still points to the emitter, but its weak reference has expired and matches no
    // entry. It logs the first of the two errors, and Remove on the empty list logs the other.
    copy.Clear();
    emitter.Remove("score", callback);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("Warning callback not found for name: score",
                                                   "Warning callback not found for name: score"));
}

// The "lose" handler owns a Subscriber, whose destructor ends the "win" subscription on the same
// emitter. The mutex isn't recursive, so each way of removing must destroy the handler after
// unlocking, or the test would hang here.
TEST_F(EventEmitterTest, EndOfAHandlerMayEndAnotherSubscription) {
    struct Subscriber {
        EventEmitter::Handle handle;
        ~Subscriber() { handle.Clear(); }
    };
    const auto subscribe = [&] {
        auto subscriber = std::make_shared<Subscriber>(emitter.On("win", Hear("never")));
        return emitter.On("lose", Action<>([subscriber] {}));
    };
    subscribe().Clear();
    // Dropping the returned handle doesn't end the subscription; RemoveAll does.
    subscribe();
    emitter.RemoveAll("lose");
    emitter.Emit("win");
    subscribe();
    emitter.Clear();
    EXPECT_EQ(heard, "");
}

TEST_F(EventEmitterTest, TellsWhenNobodyEverSubscribed) {
    std::string lines;
    LogListeners() += [&](LogLevel, std::string_view line) { lines += line; };
    emitter.On("win", Hear("never"));
    emitter.RemoveAll("win");
    emitter.Emit("win");
    EXPECT_EQ(lines, "");
    // Unlike RemoveAll, this also forgets the name, so the next emit logs that there are no
    // handlers.
    emitter.Clear();
    emitter.Emit("win");
    EXPECT_EQ(lines, "EE: no handlers for win");
    EXPECT_EQ(heard, "");
}

}  // namespace
}  // namespace QZ
