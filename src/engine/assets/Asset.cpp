/*
 * Holds the program's assets in one table, keyed by their address, from KeepAsset() until
 * Release() hands the ownership back.
 */
#include "engine/assets/Asset.h"

#include "engine/base/Global.h"

#include <unordered_map>

namespace engine {

static Global<std::unordered_map<const Asset*, std::unique_ptr<Asset>>> assets;

const Class& Asset::StaticClass() {
    static const Class description{.name = "Asset", .base = &Object::StaticClass()};
    return description;
}

Object* Asset::FindPart(const Class& type) {
    for (Object* part : Together()) {
        if (part->GetClass().Is(type)) return part;
    }
    return nullptr;
}

Asset& KeepAsset(std::unique_ptr<Asset> asset) {
    // Taken first, because the pointer is empty once the table has the asset.
    Asset& kept = *asset;
    assets->emplace(&kept, std::move(asset));
    return kept;
}

// In no particular order.
std::vector<Asset*> GetAllAssets() {
    std::vector<Asset*> all;
    for (auto& [asset, owner] : *assets) all.push_back(owner.get());
    return all;
}

std::unique_ptr<Object> Asset::Release() {
    // Removes the entry without destroying the asset. An asset that isn't in the table yields
    // null.
    auto asset = assets->extract(this);
    return asset ? std::move(asset.mapped()) : nullptr;
}

}  // namespace engine
