#include "engine/base/Delegate.h"

#include "engine/base/Ref.h"

#include <functional>
#include <gmock/gmock.h>
#include <memory>
#include <thread>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Listener : public Tracked {
public:
    void Hear(int value) { heard.push_back(value); }
    void Overhear(int value) const { heard.push_back(-value); }
    mutable std::vector<int> heard;
};

class LoudListener : public Listener {};

TEST(Delegate, CallsItsFunctionsInOrderAndGivesTheLastResult) {
    std::string order;
    Delegate<int(int)> event;
    EXPECT_EQ(event(1), 0);
    event.Add([&](int value) { return order += 'a', value; });
    event.Add([&](int value) { return order += 'b', value * 2; });
    EXPECT_EQ(event(3), 6);
    EXPECT_EQ(order, "ab");
}

TEST(Delegate, RemovesTheLastEqualFunction) {
    LoudListener listener;
    Listener other;
    Delegate<void(int)> event;
    const Delegate<void(int)> lambda = [](int) {};
    event.Add(&listener, &LoudListener::Hear);
    event.Add(&listener, &Listener::Overhear);
    event.Add(lambda);

    event.Remove(&other, &Listener::Hear);
    event.Remove([](int) {});
    EXPECT_EQ(event.Count(), 3u);

    event.Remove(lambda);
    // The same method, whether a base or a derived class names it.
    event.Remove(static_cast<Listener*>(&listener), &Listener::Hear);
    event(1);
    EXPECT_THAT(listener.heard, ElementsAre(-1));

    event.Add(&listener, &Listener::Hear);
    event.Add(&listener, &Listener::Overhear);
    event.Remove(&listener, &Listener::Overhear);
    event(2);
    EXPECT_THAT(listener.heard, ElementsAre(-1, -2, 2));
}

TEST(Delegate, MayBeChangedAndDestroyedWhileItRuns) {
    auto event = std::make_unique<Delegate<void()>>();
    std::string calls;
    Delegate<void()> first = [&] {
        calls += 'a';
        event->Remove(first);
        event->Add([&] { calls += 'c'; });
    };
    event->Add(first);
    event->Add([&] { calls += 'b'; });
    (*event)();
    EXPECT_EQ(calls, "ab");
    (*event)();
    EXPECT_EQ(calls, "abbc");

    event->Clear();
    event->Add([&] { event.reset(); });
    event->Add([&] { calls += '!'; });
    (*event)();
    EXPECT_EQ(calls, "abbc!");
}

TEST(Delegate, SkipsAndForgetsDestroyedObjects) {
    auto listener = std::make_unique<Listener>();
    int calls = 0;
    Delegate<void(int)> event(listener.get(), &Listener::Hear);
    event.Add(listener.get(), [&](int) { ++calls; });
    EXPECT_EQ(event.Count(), 2u);
    event.Add([&](int) { listener.reset(); });
    event(1);
    event(2);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(event.Count(), 1u);

    // What an object subscribes after its end must not be called either: its memory goes soon.
    Listener ended;
    ended.EndLife();
    event.Clear();
    event.Add(&ended, &Listener::Hear);
    EXPECT_FALSE(event);
    EXPECT_EQ(event, nullptr);
    event(3);
    EXPECT_THAT(ended.heard, IsEmpty());
}

TEST(Delegate, IsNoneWhenMadeFromNothing) {
    using Callback = Delegate<void(int)>;
    EXPECT_FALSE(Callback(static_cast<void (*)(int)>(nullptr)));
    EXPECT_FALSE(Callback(std::function<void(int)>()));
    EXPECT_FALSE(Callback(Delegate<void(long)>()));
    EXPECT_FALSE(Callback(static_cast<Listener*>(nullptr), &Listener::Hear));
}

TEST(Delegate, TakesChangesFromManyThreads) {
    Delegate<void()> event;
    std::atomic<int> calls = 0;
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) {
        threads.emplace_back([&] {
            for (int round = 0; round < 200; ++round) {
                const Delegate<void()> passing = [] {};
                event.Add(passing);
                event();
                event.Remove(passing);
            }
            event.Add([&] { ++calls; });
        });
    }
    for (auto& thread : threads) thread.join();
    calls = 0;
    event();
    EXPECT_EQ(calls, 4);
    EXPECT_EQ(event.Count(), 4u);
}

}  // namespace
}  // namespace engine
