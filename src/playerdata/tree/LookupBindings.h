#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace game {

class IDataLookup;

/// Which listeners are bound to which paths of the player's data. Pointers are only compared, so they may dangle.
class LookupBindings {
public:
    /// A bound path, followed by the other paths whose changes the listener gets, too.
    using Paths = std::vector<std::string>;

    /// Binds a listener to the first path. If it is bound to that already, the new other paths replace the old ones.
    void Add(IDataLookup* lookup, Paths paths);
    void Remove(const IDataLookup* lookup, std::string_view dataID);
    void RemoveAll(const IDataLookup* lookup);

    bool Contains(const IDataLookup* lookup, std::string_view path) const;
    /// In the order in which they were bound.
    std::vector<IDataLookup*> GetBoundTo(std::string_view path) const;
    /// The bound paths that are followed by others.
    std::vector<std::string> GetPathsWithOthers(const IDataLookup* lookup) const;

private:
    struct TextHash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    /// Removes the listener from those of the paths that none of its other bindings needs.
    void Forget(const IDataLookup* lookup, const Paths& paths);

    std::unordered_map<const IDataLookup*, std::vector<Paths>> byLookup;
    std::unordered_map<std::string, std::vector<IDataLookup*>, TextHash, std::equal_to<>> byPath;
};

}  // namespace game
