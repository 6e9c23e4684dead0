#pragma once

#include <atomic>

namespace engine {

/// How long process-wide state lasts: until the next reset of everything, or only as long as one player is signed in.
enum class Lifetime { Process, Account };

/// Ends all threads and throws away all process-wide state, the youngest first; each piece is made anew at its next
/// use. Not for running code: it would take the scene from under itself.
void ResetGlobals();

/// Throws away what belongs to the player who is signed in.
void ResetAccountGlobals();

/// Stands on the stack while a frame, a hook or a step of a task runs. State that is thrown away meanwhile stays in
/// memory until the code has returned, since one of that state's own methods may have asked for it.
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
    using Maker = void* (*)();
    using Deleter = void (*)(void*);

    constexpr GlobalHolder(Lifetime lifetime, Maker make, Deleter destroy)
        : lifetime(lifetime), make(make), destroy(destroy) {}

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
    Maker make;
    Deleter destroy;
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
    constexpr explicit Global(Lifetime lifetime = Lifetime::Process)
        : GlobalHolder(
              lifetime, [] { return static_cast<void*>(new T()); },
              [](void* state) { delete static_cast<T*>(state); }) {}

    T& operator*() { return *static_cast<T*>(State()); }
    T* operator->() { return static_cast<T*>(State()); }
};

}  // namespace engine
