#pragma once

#include "engine/base/Tracked.h"

#include <atomic>
#include <concepts>
#include <typeinfo>

namespace engine {

/// How long process-wide state lasts: until the next reset of everything, or only as long as one player is signed in.
enum class Lifetime { Process, Account };

/// Ends all threads and throws away all process-wide state, the youngest first; each piece is made anew at its next
/// use. Not for running code: it would take the scene from under itself.
void ResetGlobals();

/// Throws away what belongs to the player who is signed in.
void ResetAccountGlobals();

/// Stands on the stack while a frame, a hook or a step of a task runs. State that is thrown away meanwhile stays in
/// memory until the code has returned, since one of that state's own methods may have asked for it. References and
/// callbacks count it as gone already.
class RunningCode {
public:
    RunningCode();
    ~RunningCode();
    RunningCode(const RunningCode&) = delete;
    static bool IsAny();
};

/// The part of Global that doesn't depend on what it holds.
class GlobalHolder {
public:
    GlobalHolder(const GlobalHolder&) = delete;

    /// True once the state was used and not reset since.
    bool Exists() const { return state.load(std::memory_order_acquire) != nullptr; }

    /// Throws this one state away.
    void Reset();

protected:
    /// The operations on a state, for code that doesn't know its type.
    struct Type {
        const std::type_info& info;
        void* (*make)();
        void (*endLife)(void*);
        void (*destroy)(void*);
    };

    constexpr GlobalHolder(Lifetime lifetime, const Type& type) : lifetime(lifetime), type(type) {}

    void* State() {
        if (void* made = state.load(std::memory_order_acquire)) return made;
        return Make();
    }

private:
    friend void ResetGlobals();
    friend void ResetAccountGlobals();
    static void ResetAll(bool (*chosen)(const GlobalHolder&));

    void* Make();

    std::atomic<void*> state{nullptr};
    Lifetime lifetime;
    const Type& type;
    GlobalHolder* older = nullptr;
    bool isBeingMade = false;
};

/// The one way to declare process-wide state (singletons, caches, registries):
///
///     static Global<TextureCache> cache;
///     cache->Find(path);
///
/// The state is made at its first use, from any thread, and ResetGlobals() brings a test or a new start back to
/// nothing.
template <class T>
class Global : public GlobalHolder {
public:
    constexpr explicit Global(Lifetime lifetime = Lifetime::Process) : GlobalHolder(lifetime, kType) {}

    T& operator*() { return *static_cast<T*>(State()); }
    T* operator->() { return static_cast<T*>(State()); }

private:
    static void* Make() { return new T(); }
    static void EndLife(void* state) {
        if constexpr (std::derived_from<T, Tracked>) static_cast<T*>(state)->EndLife();
    }
    static void Destroy(void* state) { delete static_cast<T*>(state); }

    static constexpr Type kType{typeid(T), Make, EndLife, Destroy};
};

}  // namespace engine
