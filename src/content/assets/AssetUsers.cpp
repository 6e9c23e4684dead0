/*
 * Counts the users of loaded assets by name. Find and Add each count one user, so each success
 * needs a matching Remove, and the last Remove gives the assets up and drops the entry. References
 * in an entry can be null, so they are checked before use.
 */
#include "content/assets/AssetUsers.h"

#include <algorithm>

namespace QZ {

Object* AssetUsers::Find(const std::string& name, const Class& type) {
    const auto entry = entries.find(name);
    if (entry == entries.end()) return nullptr;
    for (const Ref<Asset>& asset : entry->second.assets) {
        Object* found = asset ? asset->FindPart(type) : nullptr;
        if (!found) continue;
        // The count rises only when a part of the wanted class is found; a failed search leaves
        // nothing to release.
        ++entry->second.users;
        return found;
    }
    return nullptr;
}

void AssetUsers::Add(const std::string& name, Asset& asset) {
    Entry& entry = entries[name];
    std::erase(entry.assets, nullptr);
    // An asset that is added again is listed once, but its new user still counts.
    if (std::ranges::count(entry.assets, &asset) == 0) entry.assets.emplace_back(&asset);
    ++entry.users;
    // Its last user may have released it while it was being loaded for this one.
    asset.Keep();
}

AssetUsers::Removal AssetUsers::Remove(const std::string& name) {
    const auto entry = entries.find(name);
    if (entry == entries.end()) return Removal::None;
    // With two users, the first call leaves one and returns OneOfMany; the second gives up all
    // assets of the name.
    if (--entry->second.users > 0) return Removal::OneOfMany;
    for (const Ref<Asset>& asset : entry->second.assets) {
        if (asset) asset->GiveUp();
    }
    entries.erase(entry);
    return Removal::Last;
}

std::string AssetUsers::GetName(const Object& object) const {
    // Searches all entries, parts included. If an object belongs to several names, the first in
    // alphabetical order is returned.
    const auto entry = std::ranges::find_if(entries, [&](const auto& entry) {
        return std::ranges::any_of(entry.second.assets, [&](const Ref<Asset>& asset) {
            return asset && std::ranges::count(asset->Together(), &object) > 0;
        });
    });
    return entry == entries.end() ? "" : entry->first;
}

void AssetUsers::KeepAll() {
    for (auto& [name, entry] : entries) {
        for (const Ref<Asset>& asset : entry.assets) {
            if (asset) asset->Keep();
        }
    }
}

std::vector<std::string> AssetUsers::GetNames() const {
    std::vector<std::string> names;
    for (const auto& [name, entry] : entries) names.push_back(name);
    return names;
}

int AssetUsers::CountUsers(const std::string& name) const {
    const auto entry = entries.find(name);
    return entry == entries.end() ? 0 : entry->second.users;
}

}  // namespace QZ
