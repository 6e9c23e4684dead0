#pragma once

#include "core/Names.h"
#include "engine/assets/Asset.h"
#include "engine/frame/Task.h"

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace QZ {

/// Counts who uses the assets that QZ::Assets has loaded: each is loaded once, and given up by its last user. Paths are
/// in lower case.
class CoreAssets {
public:
    static CoreAssets& Instance();

    /// What was loaded before, with one more user; null when that is nothing of the class.
    Object* Find(const std::string& path, const Class& type);
    void Add(const std::string& path, Asset& asset);
    /// True when that was the last user.
    bool Unload(const std::string& path);
    /// By the asset or a part of it.
    bool Unload(Object& object);
    /// Takes back that assets in use were given up together with their bundle.
    void KeepAll();
    std::vector<std::pair<std::string, int>> GetUseCounts() const;

    /// Frees what was given up and isn't in use, after a while that begins anew with each call.
    void DelayUnloadUnusedAssets(int milliseconds);
    /// The same in the next frame. Who calls it while that is under way gets the same task.
    TaskHandle UnloadUnusedAssets();
    bool IsUnloadOperationDone() const { return !sweep.IsRunning(); }

private:
    struct Info {
        Ref<Asset> asset;
        int refCount = 0;
    };

    std::map<std::string, Info> loaded;
    TaskHandle delayedSweep;
    TaskHandle sweep;
};

}  // namespace QZ
