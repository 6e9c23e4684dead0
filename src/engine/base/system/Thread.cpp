/*
 * Starts named threads with a small stack and makes sure that each is joined once. The owner's
 * Thread and a global list share a ThreadRun, so either the destructor or EndAll can end it: ask
 * it to stop, join it, take it off the list. Thread-local variables tell the running code its stop
 * token and whether it is on one of these threads.
 */
#include "engine/base/system/Thread.h"

#include "engine/base/system/Log.h"

#include <cstdlib>
#include <mutex>
#include <pthread.h>
#include <set>
#include <stdexcept>
#include <system_error>

namespace engine {

// Enter gets a bare pointer to this. It stays valid because the references are given up only after
// the join.
struct ThreadRun {
    std::string name;
    Delegate<void()> work;
    std::stop_source stop;
    pthread_t thread{};
    std::once_flag joined;
};

namespace {

using RunRef = std::shared_ptr<ThreadRun>;

/// The threads that haven't been joined yet. Resets end them, so this list outlives every reset.
struct Running {
    std::mutex lock;
    std::set<RunRef> runs;
};

// The list is never deleted, so it can still be used while the program exits. Its first use also
// registers EndAll to run at exit.
Running& GetRunning() {
    static auto* running = [] {
        std::atexit(Thread::EndAll);
        return new Running;
    }();
    return *running;
}

// An empty token never reports a stop, which is what threads not started here see.
thread_local std::stop_token stopToken;
constinit thread_local bool isMain = true;

void* Enter(void* argument) {
    auto& run = *static_cast<ThreadRun*>(argument);
    // The system refuses longer names.
    pthread_setname_np(pthread_self(), run.name.substr(0, 15).c_str());
    stopToken = run.stop.get_token();
    isMain = false;
    // An exception that left a thread's entry function would end the whole program, so it is
    // logged instead.
    Guarded(run.name, run.work);
    return nullptr;
}

// May run twice for one run, even at the same time. Joining a thread twice is undefined, so
// call_once lets one caller join while the other waits for it; erasing again does nothing.
void End(const RunRef& run) {
    run->stop.request_stop();
    // The owner and a reset may both wait.
    std::call_once(run->joined, [&] { pthread_join(run->thread, nullptr); });
    Running& running = GetRunning();
    std::lock_guard lock(running.lock);
    running.runs.erase(run);
}

}  // namespace

Thread::Thread(const std::string& name, Delegate<void()> work) : run(std::make_shared<ThreadRun>(name, work)) {
    pthread_attr_t attributes;
    pthread_attr_init(&attributes);
    pthread_attr_setstacksize(&attributes, stackSize);
    const int error = pthread_create(&run->thread, &attributes, Enter, run.get());
    pthread_attr_destroy(&attributes);
    // Thrown before the run is listed, so nobody tries to join a thread that never started.
    if (error) throw std::system_error(error, std::generic_category(), "can't start the thread \"" + name + "\"");

    Running& running = GetRunning();
    std::lock_guard lock(running.lock);
    running.runs.insert(run);
}

Thread::~Thread() {
    End(run);
}

void Thread::RequestStop() {
    run->stop.request_stop();
}

void Thread::RequireMain() {
    if (!isMain) throw std::logic_error("another thread touches the scene: it must hand the call over");
}

const std::stop_token& Thread::StopToken() {
    return stopToken;
}

void Thread::EndAll() {
    Running& running = GetRunning();
    // Repeats until the list is empty, since a thread may start another before it ends.
    for (;;) {
        std::set<RunRef> runs;
        {
            std::lock_guard lock(running.lock);
            // Works on a copy, because End takes the same lock.
            runs = running.runs;
        }
        if (runs.empty()) return;
        // Asks all before waiting for the first: three threads that need 10 ms each to stop then
        // take about 10 ms together, not 30.
        for (const RunRef& run : runs) run->stop.request_stop();
        for (const RunRef& run : runs) End(run);
    }
}

}  // namespace engine
