#pragma once

#include "engine/assets/Asset.h"

#include <cstddef>
#include <initializer_list>
#include <string_view>

namespace engine {

class AssetSource;

/// A file that is to become an asset.
struct AssetFile {
    /// Among the packaged resources or in its bundle, with its ending.
    std::string path;
    std::string bytes;
    AssetSource& source;
    /// What the reader has read of it and keeps for Asset::OnLoaded.
    Table data = {};

    /// What a reader returns when it can't read the file; logs why.
    std::nullptr_t Refuse(std::string_view reason) const;
};

/// Says how files with certain endings become assets. Each kind declares its reader once, as a constant of its source
/// file; the class that the function returns is the kind:
///
///     static const AssetReader pictures({".png", ".jpg"}, [](AssetFile& file) -> std::unique_ptr<Texture> {
///         auto texture = std::make_unique<Texture>();
///         if (!texture->Decode(file.bytes)) return file.Refuse("this is no PNG or JPEG picture");
///         return texture;
///     });
class AssetReader {
public:
    /// A slow reader that uses nothing but the file can run on any thread, where it doesn't delay a frame.
    enum class RunsOn { MainThread, AnyThread };

    template <class Function>
    AssetReader(std::initializer_list<std::string_view> endings, Function, RunsOn runsOn = RunsOn::MainThread)
        : getClass([]() -> const Class& { return KindOf<Function>::StaticClass(); }),
          load([](AssetFile& file) -> std::unique_ptr<Asset> { return Function()(file); }),
          runsOn(runsOn) {
        Register(endings);
    }

    const Class& GetClass() const { return getClass(); }
    bool MayRunOnAnyThread() const { return runsOn == RunsOn::AnyThread; }
    std::unique_ptr<Asset> Load(AssetFile& file) const { return load(file); }

    /// The reader for a file name and where its ending starts; null when no kind has such files. Of ".json" and
    /// ".data.json" the longer one counts.
    static const AssetReader* Find(std::string_view fileName, size_t& ending);

private:
    template <class Function>
    using KindOf = typename decltype(Function()(std::declval<AssetFile&>()))::element_type;

    void Register(std::initializer_list<std::string_view> endings) const;

    const Class& (*getClass)();
    std::unique_ptr<Asset> (*load)(AssetFile& file);
    RunsOn runsOn;
};

}  // namespace engine
