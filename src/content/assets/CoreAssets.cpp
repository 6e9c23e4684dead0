/*
 * Restarts a one-second timer whenever an asset loses its last user, so that a burst of unloads
 * ends in a single sweep.
 */
#include "content/assets/CoreAssets.h"

#include "core/runtime/Coroutines.h"
#include "engine/assets/Resources.h"
#include "engine/base/Global.h"

namespace QZ {

CoreAssets& CoreAssets::Instance() {
    static Global<CoreAssets> instance;
    return *instance;
}

bool CoreAssets::Unload(const std::string& path) {
    if (Remove(path) != Removal::Last) return false;
    DelayUnloadUnusedAssets(1000);
    return true;
}

void CoreAssets::DelayUnloadUnusedAssets(int milliseconds) {
    delayedSweep.Stop();
    delayedSweep = Coroutines::SetTimeout(&engine::UnloadUnusedAssets, milliseconds);
}

static Task Sweep() {
    co_await NextFrame();
    engine::UnloadUnusedAssets();
}

TaskHandle CoreAssets::UnloadUnusedAssets() {
    // The sweep started or joined here does the work of the delayed one, which would otherwise
    // repeat it.
    delayedSweep.Stop();
    if (!sweep.IsRunning()) sweep = Coroutines::Run(Sweep());
    return sweep;
}

}  // namespace QZ
