/*
 * Checks the order and the limits of the containers: which end they take from, what an empty one
 * throws and what a full ring does. There are two kinds of ring: the one in Collections drops its
 * oldest entry, while the template refuses the new one and reports misuse through the log, which
 * its test captures.
 */
#include "core/runtime/Collections.h"

#include "core/runtime/CircularBuffer.h"
#include "engine/base/Global.h"

#include <gmock/gmock.h>

namespace QZ {
namespace {

using testing::ElementsAre;

TEST(Collections, QueuesStartAtTheFront) {
    Collections::Queue<int> queue;
    for (int i : {1, 2, 3}) queue.Enqueue(i);
    EXPECT_EQ(queue.Dequeue(), 1);
    EXPECT_EQ(queue.Peek(), 2);
    EXPECT_THAT(queue, ElementsAre(2, 3));
    queue.clear();
    EXPECT_THROW(queue.Dequeue(), std::out_of_range);
}

TEST(Collections, StacksStartAtTheTop) {
    Collections::Stack<int> stack;
    for (int i : {1, 2, 3}) stack.Push(i);
    EXPECT_THAT(stack, ElementsAre(1, 2, 3));
    EXPECT_THAT(stack.ToArray(), ElementsAre(3, 2, 1));
    EXPECT_EQ(stack.Pop(), 3);
    EXPECT_EQ(stack.Peek(), 2);
    stack.clear();
    EXPECT_THROW(stack.Peek(), std::out_of_range);
}

TEST(Collections, FastQueuesTakeItemsAnywhere) {
    Collections::FastQueue<int> queue;
    queue.Insert(0, 5);
    queue.Insert(1, 9);
    queue.InsertRange(1, std::vector{6, 7, 8});
    EXPECT_THAT(queue.ToArray(), ElementsAre(5, 6, 7, 8, 9));
    // With five items, position 5 would still append, but 6 is past the end. -1 becomes the
    // largest size_t and fails the same check.
    EXPECT_THROW(queue.Insert(6, 0), std::out_of_range);
    EXPECT_THROW(queue.Insert(-1, 0), std::out_of_range);
    EXPECT_EQ(queue.Dequeue(), 5);
    queue.clear();
    EXPECT_THROW(queue.Peek(), std::out_of_range);
}

TEST(Collections, CircularBuffersOfValuesDropTheOldest) {
    Collections::CircularBuffer ring(4);
    for (const char* entry : {"a", "b", "c", "d", "e"}) ring.Push(entry);
    EXPECT_THAT(ring.ToArray(), ElementsAre(Value("c"), Value("d"), Value("e")));
    ring.Clear();
    EXPECT_EQ(ring.Count(), 0);
}

TEST(Collections, TypedCircularBuffersRefuseMoreWhenFull) {
    ResetGlobals();
    std::vector<std::string> lines;
    // Holds a reference to the local lines, so it must not be called after this test has returned.
    LogListeners() += [&](LogLevel, std::string_view line) { lines.emplace_back(line); };

    CircularBuffer<int> ring(3);
    EXPECT_EQ(ring.Dequeue(), 0);
    for (int i : {0, 1, 2}) ring.Enqueue(i);
    EXPECT_EQ(ring.Dequeue(), 0);
    EXPECT_TRUE(ring.Enqueue(3));
    EXPECT_FALSE(ring.Enqueue(4));
    EXPECT_THAT(ring.ToArray(), ElementsAre(1, 2, 3));
    // The slots now hold 3, 1, 2 and head is 1. Position 0 gives (1 - 0 - 1 + 3) % 3, slot 0;
    // position 2 gives slot 1.
    EXPECT_EQ(ring[0], 3);
    EXPECT_EQ(ring[2], 1);
    EXPECT_EQ(ring[3], 1);  // the slot that is written next
    EXPECT_TRUE(ring.Contains(2));
    EXPECT_FALSE(ring.Contains(0));
    ring.Reset();
    EXPECT_EQ(ring.Peek(), 0);
    EXPECT_THAT(lines, ElementsAre("Dequeue called on Empty Buffer", "Enqueue called on Full Buffer",
                                   "Item out of range, returning head index.", "Peek on empty Buffer"));
    ResetGlobals();
}

}  // namespace
}  // namespace QZ
