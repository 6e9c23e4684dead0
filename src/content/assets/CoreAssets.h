#pragma once

#include "content/assets/AssetUsers.h"
#include "engine/frame/Task.h"

#include <string>

namespace QZ {

/// Reference counts of the assets that QZ::Assets has loaded, by lower-case path. Also frees unused assets.
class CoreAssets : public AssetUsers {
public:
    static CoreAssets& Instance();

    /// Removes one user. True if that was the last one.
    bool Unload(const std::string& path);

    /// Frees unused assets after a delay, which restarts with each call.
    void DelayUnloadUnusedAssets(int milliseconds);
    /// The same in the next frame. While that is running, further calls return the same task.
    TaskHandle UnloadUnusedAssets();
    bool IsUnloadOperationDone() const { return !sweep.IsRunning(); }

private:
    TaskHandle delayedSweep;
    TaskHandle sweep;
};

}  // namespace QZ
