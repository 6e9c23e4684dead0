/*
 * Keeps a delegate's functions in a list that several threads may read and change. A shared list
 * is never edited: readers take a Snapshot of the pointer and work without the lock, while Change
 * builds a new list and swaps it in. Counting and comparing look only at functions whose target
 * lives.
 */
#include "engine/base/Delegate.h"

#include <algorithm>
#include <thread>

namespace engine {

static bool Lives(const std::shared_ptr<const AnyTarget>& target) {
    return target->Lives();
}

static bool AreEqual(const std::shared_ptr<const AnyTarget>& a, const std::shared_ptr<const AnyTarget>& b) {
    return a == b || a->Equals(*b);
}

/// A spin lock, held only while the pointer to the list is copied or swapped. The old list is freed after that, since
/// destructors may call anything.
class AnyDelegate::Lock {
public:
    explicit Lock(const AnyDelegate& delegate) : flag(delegate.isLocked) {
        while (flag.test_and_set(std::memory_order_acquire)) std::this_thread::yield();
    }
    Lock(const Lock&) = delete;
    ~Lock() { flag.clear(std::memory_order_release); }

private:
    std::atomic_flag& flag;
};

AnyDelegate::AnyDelegate(const AnyDelegate& other) : targets(other.Snapshot()) {}

AnyDelegate::AnyDelegate(std::shared_ptr<const AnyTarget> target) {
    // A delegate without functions has a null list, not an empty one; Change keeps to this as
    // well.
    if (target) targets = std::make_shared<const Targets>(Targets{std::move(target)});
}

AnyDelegate::AnyDelegate(const AnyTarget* newTarget) : AnyDelegate(std::shared_ptr<const AnyTarget>(newTarget)) {}

AnyDelegate& AnyDelegate::operator=(const AnyDelegate& other) {
    // Taken before the lock, so two locks are never held at once and assigning a delegate to
    // itself can't hang. Being declared first, `changed` also frees the old list after the unlock.
    auto changed = other.Snapshot();
    const Lock lock(*this);
    targets.swap(changed);
    return *this;
}

std::shared_ptr<const AnyDelegate::Targets> AnyDelegate::Snapshot() const {
    const Lock lock(*this);
    return targets;
}

size_t AnyDelegate::Count() const {
    auto list = Snapshot();
    return list ? std::ranges::count_if(*list, Lives) : 0;
}

AnyDelegate::Targets AnyDelegate::Living(const std::shared_ptr<const Targets>& list) {
    Targets living;
    if (list) std::ranges::copy_if(*list, std::back_inserter(living), Lives);
    return living;
}

void AnyDelegate::Clear() {
    *this = AnyDelegate();
}

/// Edits a copy of the list, again when another thread was quicker.
template <class Edit>
void AnyDelegate::Change(Edit edit) {
    for (;;) {
        // Holding the old list keeps its address from being reused, so equal pointers below prove
        // that nothing changed. Otherwise the edit runs again on a new copy and must not use up
        // what it captured.
        auto before = Snapshot();
        // Drops the functions of destroyed objects here: nobody removes them, and an event may outlive any number of
        // screens.
        Targets list = Living(before);
        edit(list);
        auto after = list.empty() ? nullptr : std::make_shared<const Targets>(std::move(list));
        const Lock lock(*this);
        if (targets == before) return targets.swap(after);
    }
}

void AnyDelegate::AddAll(const AnyDelegate& other) {
    auto added = other.Snapshot();
    if (!added) return;
    // Works from a snapshot, so a delegate can be added to itself.
    Change([&](Targets& list) { list.insert(list.end(), added->begin(), added->end()); });
}

void AnyDelegate::RemoveLast(const AnyDelegate& other) {
    auto removed = other.Snapshot();
    if (!removed) return;
    Change([&](Targets& list) {
        // Removes the last unbroken run of these functions: A, B, A without A leaves A, B. When
        // there is none, the range is empty and nothing is erased.
        auto last = std::ranges::find_end(list, *removed, AreEqual);
        list.erase(last.begin(), last.end());
    });
}

bool AnyDelegate::HasAll(const AnyDelegate& other) const {
    const Targets mine = Living(Snapshot());
    const Targets wanted = Living(other.Snapshot());
    // The functions must follow each other in the same order. A delegate with no living functions
    // is contained in none.
    return !wanted.empty() && !std::ranges::search(mine, wanted, AreEqual).empty();
}

void AnyDelegate::AddCopies(const AnyDelegate& other, const CopyMap& copies) {
    auto originals = other.Snapshot();
    if (!originals) return;
    for (auto& target : *originals) {
        // A target that gives no copy is left out.
        if (auto copy = target->ForCopy(copies)) AddAll(AnyDelegate(copy));
    }
}

bool AnyDelegate::Equals(const AnyDelegate& other) const {
    // Order counts, and two delegates without living functions are equal.
    return std::ranges::equal(Living(Snapshot()), Living(other.Snapshot()), AreEqual);
}

}  // namespace engine
