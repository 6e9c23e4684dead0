/*
 * Keeps two indexes in step: the path lists of each listener, and the listeners of each path.
 * Adding and removing change the lists of the listener first and prune the other index afterwards,
 * because Forget asks the lists which paths are still needed. Entries that become empty are erased
 * from both.
 */
#include "playerdata/tree/LookupBindings.h"

#include <algorithm>

namespace game {

namespace {

auto FindBinding(std::vector<LookupBindings::Paths>& bindings, std::string_view dataID) {
    return std::ranges::find_if(bindings, [&](auto& paths) { return paths.front() == dataID; });
}

}  // namespace

void LookupBindings::Add(IDataLookup* lookup, Paths paths) {
    for (const std::string& path : paths) {
        // A path that the listener already has through another binding gets no second entry, and
        // the listener keeps its place in the order there.
        if (!Contains(lookup, path)) byPath[path].push_back(lookup);
    }
    std::vector<Paths>& own = byLookup[lookup];
    // The list must not be empty, as its first path identifies the binding.
    const auto present = FindBinding(own, paths.front());
    if (present == own.end()) return own.push_back(std::move(paths));
    // After the swap, paths holds the old list. Replacing {a, b} by {a, c} keeps a, which the new
    // list contains, and forgets b.
    std::swap(*present, paths);
    Forget(lookup, paths);
}

void LookupBindings::Remove(const IDataLookup* lookup, std::string_view dataID) {
    const auto own = byLookup.find(lookup);
    if (own == byLookup.end()) return;
    const auto present = FindBinding(own->second, dataID);
    if (present == own->second.end()) return;
    const Paths paths = std::move(*present);
    // Must come before Forget, which would otherwise still find the paths in this binding and keep
    // them.
    own->second.erase(present);
    if (own->second.empty()) byLookup.erase(own);
    Forget(lookup, paths);
}

void LookupBindings::RemoveAll(const IDataLookup* lookup) {
    // With all bindings taken out at once, Contains is false for each path, so Forget drops every
    // one.
    const auto own = byLookup.extract(lookup);
    if (!own) return;
    for (const Paths& paths : own.mapped()) Forget(lookup, paths);
}

void LookupBindings::Forget(const IDataLookup* lookup, const Paths& paths) {
    for (const std::string& path : paths) {
        const auto bound = byPath.find(path);
        if (bound == byPath.end() || Contains(lookup, path)) continue;
        std::erase(bound->second, lookup);
        if (bound->second.empty()) byPath.erase(bound);
    }
}

bool LookupBindings::Contains(const IDataLookup* lookup, std::string_view path) const {
    const auto own = byLookup.find(lookup);
    return own != byLookup.end() && std::ranges::any_of(own->second, [&](const Paths& paths) {
               return std::ranges::find(paths, path) != paths.end();
           });
}

// Returns a copy, so bindings may change while the caller walks it.
std::vector<IDataLookup*> LookupBindings::GetBoundTo(std::string_view path) const {
    const auto bound = byPath.find(path);
    return bound == byPath.end() ? std::vector<IDataLookup*>() : bound->second;
}

std::vector<std::string> LookupBindings::GetPathsWithOthers(const IDataLookup* lookup) const {
    std::vector<std::string> found;
    const auto own = byLookup.find(lookup);
    if (own == byLookup.end()) return found;
    for (const Paths& paths : own->second) {
        if (paths.size() > 1) found.push_back(paths.front());
    }
    return found;
}

}  // namespace game
