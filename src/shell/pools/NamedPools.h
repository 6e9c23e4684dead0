#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

#include <array>
#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace game {

/// Temporary pools are destroyed with the level that needs them.
ENUM(Persistence, Always = 0, Temporary)

/// Pools by the names of their templates.
template <class Pool>
class NamedPools {
public:
    /// Adds an empty pool. Null if the name is taken.
    Pool* Add(const std::string& name, Persistence persistence) {
        auto [place, isNew] = pools[size_t(persistence)].try_emplace(name);
        return isNew ? &place->second : nullptr;
    }
    /// Searches permanent pools before temporary ones. Null if there is none.
    Pool* Find(std::string_view name) {
        for (auto& named : pools) {
            if (auto found = named.find(name); found != named.end()) return &found->second;
        }
        return nullptr;
    }
    template <class Function>
    void ForEach(Function function) {
        for (auto& named : pools) {
            for (auto& [name, pool] : named) std::invoke(function, pool);
        }
    }
    template <class Function>
    void ForEach(Persistence persistence, Function function) {
        for (auto& [name, pool] : pools[size_t(persistence)]) std::invoke(function, pool);
    }
    /// Removes the pools for which predicate(name, pool) holds.
    template <class Predicate>
    void RemoveIf(Predicate predicate) {
        for (auto& named : pools)
            std::erase_if(named, [&](auto& entry) { return predicate(entry.first, entry.second); });
    }

    void Clean(Persistence persistence) {
        ForEach(persistence, [](Pool& pool) { pool.Clean(); });
        pools[size_t(persistence)].clear();
    }
    void CleanAll() {
        Clean(Persistence::Always);
        Clean(Persistence::Temporary);
    }

private:
    std::array<std::map<std::string, Pool, std::less<>>, 2> pools;
};

}  // namespace game
