#pragma once

#include "engine/assets/AssetSource.h"
#include "engine/frame/Task.h"

#include <filesystem>
#include <map>

namespace engine {

/// One file that holds many assets. They are asked for by name or path, and stay when the bundle is destroyed.
///
/// Functions that end in "Later" return an answer for tasks to wait for. It always arrives, and is none if there is
/// nothing to deliver.
class Bundle : public Asset {
    DESCRIBE(Bundle, Asset)
public:
    /// Null, and a warning, when the file is missing or no bundle. The same file may be open several times.
    static Bundle* Open(const std::filesystem::path& file);
    static Answer<Ref<Bundle>> OpenLater(std::filesystem::path file);

    Object* Load(std::string_view name, const Class& type);
    std::vector<Object*> LoadAll(const Class& type);
    Answer<Ref<Object>> LoadLater(std::string name, const Class& type);
    Answer<std::vector<Ref<Object>>> LoadAllLater(const Class& type);

    /// Gives up everything that was loaded from it, so that UnloadUnusedAssets() destroys what isn't in use.
    void GiveUpAssets();
    /// Destroys the bundle and everything that was loaded from it.
    void DestroyWithAssets();

    /// The asset at a path in any open bundle, the last opened first.
    static Object* FindInOpen(std::string_view path, const Class& type);

private:
    static Bundle* Read(const std::filesystem::path& file, std::optional<std::string> content);
    bool Index();

    std::string content;
    AssetSource source;
};

/// A bundle of files that are named with their endings.
std::string MakeBundle(const std::map<std::string, std::string>& files);
bool WriteBundle(const std::filesystem::path& file, const std::map<std::string, std::string>& files);

}  // namespace engine
