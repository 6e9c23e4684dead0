#pragma once

#include "engine/base/Object.h"

#include <concepts>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace engine {

struct AssetFile;

/// Base of the resources that many objects share: pictures, fonts, sounds, texts, data, templates. They are loaded from
/// files (see Assets.h) or made by code (NewAsset). Keep them as Ref<T>; they live until they are destroyed.
class Asset : public Object {
public:
    static const Class& StaticClass();

    const std::string& GetName() const override { return name; }
    void SetName(std::string value) { name = std::move(value); }
    /// Where it was loaded from, without the file's ending; empty when code made it.
    const std::string& GetPath() const { return path; }

    /// The asset itself or a part of it, such as a template's root object, if it is of this class; otherwise null.
    Object* FindPart(const Class& type);

    /// Marks the asset as no longer needed: UnloadUnusedAssets() destroys it unless something still refers to it.
    void GiveUp() { isGivenUp = true; }
    /// Undoes GiveUp(). So does loading the asset again.
    void Keep() { isGivenUp = false; }
    bool IsGivenUp() const { return isGivenUp; }

    std::unique_ptr<Object> Release() override;

protected:
    friend class AssetSource;
    /// Called after loading, when other assets can already find this one. Look up the assets that it refers to here,
    /// since they may refer back.
    virtual void OnLoaded(AssetFile&) {}

private:
    std::string name;
    std::string path;
    bool isGivenUp = false;
};

/// Gives an asset to the program, which owns it until it is destroyed.
Asset& KeepAsset(std::unique_ptr<Asset> asset);

std::vector<Asset*> GetAllAssets();

/// A new asset, made by code.
template <std::derived_from<Asset> T, class... Arguments>
T& NewAsset(std::string name, Arguments&&... arguments) {
    auto asset = std::make_unique<T>(std::forward<Arguments>(arguments)...);
    asset->SetName(std::move(name));
    return static_cast<T&>(KeepAsset(std::move(asset)));
}

}  // namespace engine
