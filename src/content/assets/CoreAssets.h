#pragma once

#include "content/assets/AssetUsers.h"
#include "engine/frame/Task.h"

#include <string>

namespace QZ {

/// Who uses the assets that QZ::Assets has loaded, by their paths in lower case. It also frees what nobody uses.
class CoreAssets : public AssetUsers {
public:
    static CoreAssets& Instance();

    /// One user less. True when that was the last one.
    bool Unload(const std::string& path);

    /// Frees what was given up and isn't in use, after a while that begins anew with each call.
    void DelayUnloadUnusedAssets(int milliseconds);
    /// The same in the next frame. Who calls it while that is under way gets the same task.
    TaskHandle UnloadUnusedAssets();
    bool IsUnloadOperationDone() const { return !sweep.IsRunning(); }

private:
    TaskHandle delayedSweep;
    TaskHandle sweep;
};

}  // namespace QZ
