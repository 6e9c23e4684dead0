#pragma once

#include "engine/base/Object.h"

#include <concepts>
#include <memory>
#include <string>
#include <utility>

namespace engine {

/// What is made once and used in many places: pictures, fonts, sounds, texts, data, templates. Files give assets (see
/// Assets.h) and so does code (NewAsset). Others point at them with Ref<T>; they live until somebody destroys them.
class Asset : public Object {
public:
    static const Class& StaticClass();

    const std::string& GetName() const override { return name; }
    void SetName(std::string value) { name = std::move(value); }
    /// Where it was loaded from, without the file's ending; empty when code made it.
    const std::string& GetPath() const { return path; }

    std::unique_ptr<Object> Release() override;

protected:
    friend class AssetSource;
    /// Comes after loading, when other assets can find this one already: the time to look for those that it refers to,
    /// since they may refer back.
    virtual void OnLoaded() {}

private:
    std::string name;
    std::string path;
};

/// Gives an asset to the program, which owns it until it is destroyed.
Asset& KeepAsset(std::unique_ptr<Asset> asset);

/// A new asset, made by code.
template <std::derived_from<Asset> T, class... Arguments>
T& NewAsset(std::string name, Arguments&&... arguments) {
    auto asset = std::make_unique<T>(std::forward<Arguments>(arguments)...);
    asset->SetName(std::move(name));
    return static_cast<T&>(KeepAsset(std::move(asset)));
}

}  // namespace engine
