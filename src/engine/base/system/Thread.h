#pragma once

#include "engine/base/Delegate.h"

#include <cstddef>
#include <memory>
#include <stop_token>
#include <string>

namespace engine {

struct ThreadRun;

/// A thread with a name for debuggers and a small stack. Its work must end soon after its StopToken() says so: the
/// destructor waits for that, and so do ResetGlobals(), before any state goes, and the end of the program.
class Thread {
public:
    static constexpr size_t stackSize = 256 * 1024;

    /// Throws std::system_error when the system has no thread to give.
    Thread(const std::string& name, Delegate<void()> work);
    Thread(const Thread&) = delete;
    Thread& operator=(const Thread&) = delete;
    ~Thread();

    /// Tells it to end without waiting for that.
    void RequestStop();

    /// Throws when one of these threads calls: scene objects and tasks belong to the main one.
    static void RequireMain();

    /// Tells the running thread when to end. Outside of these threads it never does.
    static const std::stop_token& StopToken();

    static void EndAll();

private:
    std::shared_ptr<ThreadRun> run;
};

}  // namespace engine
