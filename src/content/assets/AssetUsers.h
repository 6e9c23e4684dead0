#pragma once

#include "core/Names.h"
#include "engine/assets/Asset.h"

#include <map>
#include <string>
#include <vector>

namespace QZ {

/// Reference counts of loaded assets, by the names under which they were requested. An asset is loaded once, shared,
/// and given up when its last user has released it. A picture and a template of the same name share one count.
class AssetUsers {
public:
    /// The loaded asset of this name, with one more user; null if there is none of the class.
    Object* Find(const std::string& name, const Class& type);
    /// Adds the first user of an asset that was just loaded.
    void Add(const std::string& name, Asset& asset);

    enum class Removal { None, OneOfMany, Last };
    /// Removes one user, if there is any.
    Removal Remove(const std::string& name);

    /// The name under which an asset, or the asset that it is a part of, was requested; "" if it has no users.
    std::string GetName(const Object& object) const;
    /// The names of all assets that are in use.
    std::vector<std::string> GetNames() const;
    /// 0 for a name that nobody uses.
    int CountUsers(const std::string& name) const;
    /// Keeps all assets that are in use, after a closing bundle gave up everything that came from it.
    void KeepAll();

private:
    struct Entry {
        std::vector<Ref<Asset>> assets;
        int users = 0;
    };

    std::map<std::string, Entry> entries;
};

}  // namespace QZ
