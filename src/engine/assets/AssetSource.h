#pragma once

#include "engine/assets/AssetReader.h"

#include <functional>
#include <future>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string_view>
#include <vector>

namespace engine {

/// Named files that become assets when they are first asked for: the packaged resources, or a bundle.
///
/// Assets go by their file's path without its ending, in any letter case. One path may have assets of several kinds,
/// and names are only compared with the known ones, so names from outside are safe.
class AssetSource {
public:
    using Reader = std::function<std::optional<std::string>()>;

    /// Makes a file known; it takes the place of an earlier one with the same path and kind. Files of no known kind are
    /// left out.
    void Add(std::string path, Reader read);

    /// The asset at the path when it is of the class, or the part of an object template that is; else null.
    Object* Load(std::string_view path, const Class& type);
    /// Like Load(), but the path may lack its first folders: "Hero" finds "Icons/Hero".
    Object* LoadByName(std::string_view name, const Class& type);

    /// The content of the file at the path; empty if there is none of this kind. No asset is made.
    std::optional<AssetFile> Read(std::string_view path, const Class& kind);

    /// An asset that is being made.
    struct Making {
        bool KeepWaiting() const;

        AssetFile content;
        /// Declared last: its destructor waits for the thread, which reads the content.
        std::future<std::unique_ptr<Asset>> asset = {};
    };
    using Makings = std::vector<std::shared_ptr<Making>>;
    /// Starts loading an asset, or what it refers to, on other threads. LoadByName() uses the result, as long as the
    /// caller keeps it.
    Makings Prepare(std::string_view name, const Class& type);
    /// All assets of a class below a folder, sorted by path.
    std::vector<Object*> LoadAll(std::string_view folder, const Class& type);
    std::vector<std::string> GetPaths() const;
    /// The paths of all kinds of assets that end with the name, in any letter case.
    std::vector<std::string> FindPaths(std::string_view name);
    /// The assets that were loaded and not destroyed since.
    std::vector<Asset*> GetLoaded() const;

private:
    struct File {
        std::string path;
        size_t ending;
        const AssetReader* loader;
        Reader read;
        Ref<Asset> asset;
        std::weak_ptr<Making> making;
    };
    /// The path without ending in lower case, and the kind.
    using Key = std::pair<std::string, std::string_view>;

    std::vector<File*> FindByName(std::string_view name);
    void Prepare(File& file, Makings& makings, std::set<const File*>& known);
    Object* Load(File& file, const Class& type);
    void Load(File& file);
    std::optional<AssetFile> Read(const File& file);
    std::shared_ptr<Making> Make(const File& file, std::launch when);

    std::map<Key, File> files;
    /// The keys of all files, each behind the last part of its path.
    std::set<std::pair<std::string, Key>> keysByName;
};

/// The file of the packaged view of this name, from the folder "Views" or one inside it; nothing if there is none.
std::optional<AssetFile> ReadView(std::string_view name);

}  // namespace engine
