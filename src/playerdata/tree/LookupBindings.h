#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace game {

class IDataLookup;

/// Who is bound to which paths of the player's data. Pointers only tell them apart, so they may be gone.
class LookupBindings {
public:
    /// A bound path, followed by others whose changes concern it, too.
    using Paths = std::vector<std::string>;

    /// Whoever is bound to the first path already is bound to these others instead of the old ones.
    void Add(IDataLookup* lookup, Paths paths);
    void Remove(const IDataLookup* lookup, std::string_view dataID);
    void RemoveAll(const IDataLookup* lookup);

    bool Contains(const IDataLookup* lookup, std::string_view path) const;
    /// In the order in which they were bound.
    std::vector<IDataLookup*> GetBoundTo(std::string_view path) const;
    /// The bound paths that others concern.
    std::vector<std::string> GetPathsWithOthers(const IDataLookup* lookup) const;

private:
    struct TextHash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    /// Those of the paths that nothing binds it to any more.
    void Forget(const IDataLookup* lookup, const Paths& paths);

    std::unordered_map<const IDataLookup*, std::vector<Paths>> byLookup;
    std::unordered_map<std::string, std::vector<IDataLookup*>, TextHash, std::equal_to<>> byPath;
};

}  // namespace game
