#include "shell/pools/CodeObjectManager.h"

#include "core/Names.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"

#include <deque>
#include <typeindex>
#include <unordered_map>

namespace game {

/// The free objects of each class, the oldest first.
static Global<std::unordered_map<std::type_index, std::deque<std::unique_ptr<IPoolable>>>> pools;
/// The number of objects of each class that are in use, also of those from an earlier game state.
static Global<std::unordered_map<std::type_index, int>> inUse;

std::unique_ptr<IPoolable> CodeObjectManager::TakeFree(const std::type_info& type) {
    ++(*inUse)[type];
    auto& free = (*pools)[type];
    if (free.empty()) return nullptr;
    auto oldest = std::move(free.front());
    free.pop_front();
    return oldest;
}

void CodeObjectManager::GiveBack::operator()(IPoolable* object) const {
    std::unique_ptr<IPoolable> returned(object);
    --(*inUse)[typeid(*object)];
    Guarded("an object that goes back to its pool", [&] {
        returned->OnPoolDeactivate();
        auto& free = (*pools)[typeid(*object)];
        free.push_back(std::move(returned));
    });
}

int CodeObjectManager::TotalCount(const std::type_info& type) {
    return (*inUse)[type] + static_cast<int>((*pools)[type].size());
}

void CodeObjectManager::Clear() {
    pools.Reset();
}

}  // namespace game
