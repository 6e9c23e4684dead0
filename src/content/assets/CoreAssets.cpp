#include "content/assets/CoreAssets.h"

#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Assets.h"
#include "engine/base/Global.h"

#include <algorithm>

namespace QZ {

CoreAssets& CoreAssets::Instance() {
    static Global<CoreAssets> instance;
    return *instance;
}

Object* CoreAssets::Find(const std::string& path, const Class& type) {
    const auto known = loaded.find(path);
    if (known == loaded.end() || !known->second.asset) return nullptr;
    Object* found = known->second.asset->FindPart(type);
    if (found) ++known->second.refCount;
    return found;
}

void CoreAssets::Add(const std::string& path, Asset& asset) {
    Info& info = loaded[path];
    // One that was destroyed takes its users along.
    if (!info.asset) info = {&asset, 0};
    else Debug::LogWarning("Warning: loaded asset more than once for path {0}", path);
    ++info.refCount;
}

bool CoreAssets::Unload(const std::string& path) {
    const auto found = loaded.find(path);
    if (found == loaded.end() || --found->second.refCount > 0) return false;
    if (Asset* asset = found->second.asset.Get()) asset->GiveUp();
    loaded.erase(found);
    DelayUnloadUnusedAssets(1000);
    return true;
}

bool CoreAssets::Unload(Object& object) {
    const auto found = std::ranges::find_if(loaded, [&](const auto& entry) {
        Asset* asset = entry.second.asset.Get();
        return asset && std::ranges::count(asset->Together(), &object) > 0;
    });
    return found != loaded.end() && Unload(std::string(found->first));
}

void CoreAssets::KeepAll() {
    for (auto& [path, info] : loaded) {
        if (info.asset) info.asset->Keep();
    }
}

std::vector<std::pair<std::string, int>> CoreAssets::GetUseCounts() const {
    std::vector<std::pair<std::string, int>> counts;
    for (const auto& [path, info] : loaded) counts.emplace_back(path, info.refCount);
    return counts;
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
    delayedSweep.Stop();
    if (!sweep.IsRunning()) sweep = Coroutines::Run(Sweep());
    return sweep;
}

}  // namespace QZ
