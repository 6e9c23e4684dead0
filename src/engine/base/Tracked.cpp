#include "engine/base/Tracked.h"

#include "engine/base/text/Text.h"

#include <deque>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

namespace {

// References may be asked for longer than any other state lasts, so slots outlive every reset.
struct SlotPool {
    std::mutex lock;
    std::deque<LifeSlot> slots;
    std::vector<LifeSlot*> free;
};

SlotPool& Pool() {
    static auto* pool = new SlotPool;
    return *pool;
}

// Where ended objects point: a method that still runs may start tasks or add handlers, which must count as dead, too.
constinit LifeSlot ended;

LifeSlot* TakeSlot() {
    SlotPool& pool = Pool();
    std::lock_guard lock(pool.lock);
    if (pool.free.empty()) return &pool.slots.emplace_back();
    LifeSlot* slot = pool.free.back();
    pool.free.pop_back();
    return slot;
}

}  // namespace

Tracked::Tracked() : slot(TakeSlot()) {
    slot->object.store(this, std::memory_order_release);
}

Tracked::~Tracked() {
    EndLife();
}

void Tracked::EndLife() {
    if (slot == &ended) return;
    slot->object.store(nullptr, std::memory_order_relaxed);
    slot->generation.fetch_add(1, std::memory_order_release);
    SlotPool& pool = Pool();
    std::lock_guard lock(pool.lock);
    pool.free.push_back(slot);
    slot = &ended;
}

void ThrowDeadReference(const std::type_info& type) {
    throw DeadReference("used a reference to " + NameOfType(type) + " that is destroyed or was never set");
}

}  // namespace engine
