/*
 * Finds assets by path among the packaged resources, which all added folders share in one
 * AssetSource. For types that a template may hold, LoadAsset goes on to the view folders, then to
 * the asset rules and last to a scaffold for the view's name. FindAsset scaffolds nothing, but
 * also looks into a given source, open bundles and the assets that are still loaded.
 */
#include "engine/assets/Resources.h"

#include "engine/assets/AssetRule.h"
#include "engine/assets/AssetSource.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"

namespace engine {

static Global<AssetSource> resources;

void AddAssetFolder(const std::filesystem::path& folder) {
    std::error_code error;
    // A failure sets error and turns the iterator into the end, so the loop stops and files found
    // before it stay added.
    for (std::filesystem::recursive_directory_iterator entry(folder, error), end; entry != end;
         entry.increment(error)) {
        const std::filesystem::path file = entry->path();
        std::error_code unreadable;
        // Has its own error code, so a single unreadable entry is skipped without being reported
        // as a failed listing.
        if (!entry->is_regular_file(unreadable)) continue;
        resources->Add(file.lexically_relative(folder).generic_string(), [file] { return ReadFile(file); });
    }
    if (error) LogError("The packaged resources in " + folder.string() + " can't be listed: " + error.message());
}

/// Where a view of this name may lie; the folder "Views" itself comes first.
static std::vector<std::string> FindViewPaths(std::string_view name) {
    const std::string ending = "/" + std::string(name);
    std::vector<std::string> paths{"Views" + ending};
    for (const std::string& path : resources->FindPaths(name)) {
        // The slash in the ending keeps "Mail" from matching "Views/OldMail".
        if (path.ends_with(ending) && (path.starts_with("Views/") || path.starts_with("UI/"))) paths.push_back(path);
    }
    return paths;
}

static Object* FindView(std::string_view name, const Class& type) {
    for (const std::string& path : FindViewPaths(name)) {
        if (Object* found = resources->Load(path, type)) return found;
    }
    return nullptr;
}

std::optional<AssetFile> ReadView(std::string_view name) {
    for (const std::string& path : FindViewPaths(name)) {
        if (auto file = resources->Read(path, ObjectTemplate::StaticClass())) return file;
    }
    return {};
}

Object* LoadAsset(std::string_view path, const Class& type) {
    if (Object* found = resources->Load(path, type)) return found;
    if (!ObjectTemplate::MayHold(type)) return AssetRule::Load(path, type);
    // Without a slash, rfind gives npos, and npos + 1 is 0: the whole path is the name.
    const std::string view(path.substr(path.rfind('/') + 1));
    if (Object* found = FindView(view, type)) return found;
    if (Object* made = AssetRule::Load(path, type)) return made;
    ObjectTemplate* scaffold = ObjectTemplate::OfView(view);
    return scaffold ? scaffold->FindPart(type) : nullptr;
}

Object* FindAsset(std::string_view path, const Class& type, AssetSource* source) {
    if (Object* found = source ? source->Load(path, type) : nullptr) return found;
    if (Object* found = Bundle::FindInOpen(path, type)) return found;
    if (Object* found = resources->Load(path, type)) return found;
    for (Asset* asset : GetAllAssets()) {
        Object* found = EqualsIgnoringCase(asset->GetPath(), path) ? asset->FindPart(type) : nullptr;
        if (found) return found;
    }
    return nullptr;
}

std::vector<Object*> LoadAssets(std::string_view folder, const Class& type) {
    return resources->LoadAll(folder, type);
}

}  // namespace engine
