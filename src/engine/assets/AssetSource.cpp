/*
 * Keeps a list of known files and turns each into an asset on first demand. Add() only records a
 * file under its lower-case path and kind, and under the last part of its path for searches by
 * name. The Load functions find candidates, skip kinds that can't fit, and read and make the asset
 * if it isn't there. Prepare() may start that work earlier on other threads; loading then picks up
 * the result and finishes it by registering the asset and calling OnLoaded().
 */
#include "engine/assets/AssetSource.h"

#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <chrono>

namespace engine {

void AssetSource::Add(std::string path, Reader read) {
    const size_t name = path.rfind('/') + 1;
    // The ending is looked for in the last part only, so a dot in a folder's name doesn't count.
    // In "Icons/Hero.png" it is found at 4 and becomes 10 in the whole path.
    size_t ending = 0;
    const AssetReader* loader = AssetReader::Find(std::string_view(path).substr(name), ending);
    if (!loader) return;
    ending += name;
    Key key(ToLower(path.substr(0, ending)), loader->GetClass().name);
    keysByName.emplace(NameInPath(key.first), key);
    // Replacing an entry also drops its reference to a loaded asset, so the next request reads the
    // new file.
    files.insert_or_assign(std::move(key), File{std::move(path), ending, loader, std::move(read), nullptr});
}

Object* AssetSource::Load(std::string_view path, const Class& type) {
    const std::string wanted = ToLower(path);
    // The kinds of one path lie next to each other in the map. The first that has the wanted class
    // wins.
    for (auto file = files.lower_bound({wanted, ""}); file != files.end() && file->first.first == wanted; ++file) {
        if (Object* found = Load(file->second, type)) return found;
    }
    return nullptr;
}

/// Files with exactly this path come first.
std::vector<AssetSource::File*> AssetSource::FindByName(std::string_view name) {
    const std::string path = ToLower(name);
    // The slash makes whole path parts match: "Hero" finds "icons/hero" but not "icons/superhero".
    const std::string end = "/" + path;
    const std::string lastPart = NameInPath(path);
    std::vector<File*> found;
    for (auto entry = keysByName.lower_bound({lastPart, {}}); entry != keysByName.end() && entry->first == lastPart;
         ++entry) {
        const Key& key = entry->second;
        if (key.first == path || key.first.ends_with(end)) found.push_back(&files.at(key));
    }
    // Each file found ends with the wanted path, so one of equal length is that path itself. The
    // others keep their sorted order.
    std::ranges::stable_partition(found, [&](const File* file) { return file->ending == path.size(); });
    return found;
}

Object* AssetSource::LoadByName(std::string_view name, const Class& type) {
    if (Object* found = Load(name, type)) return found;
    for (File* file : FindByName(name)) {
        if (Object* found = Load(*file, type)) return found;
    }
    return nullptr;
}

std::vector<Object*> AssetSource::LoadAll(std::string_view folder, const Class& type) {
    // With the slash, "Icons" doesn't take in files from a folder "IconsOld".
    const std::string start = folder.empty() ? "" : ToLower(folder) + "/";
    std::vector<Object*> found;
    for (auto file = files.lower_bound({start, ""}); file != files.end() && file->first.first.starts_with(start);
         ++file) {
        if (Object* asset = Load(file->second, type)) found.push_back(asset);
    }
    return found;
}

/// An object template can also provide its root object and components.
static bool MayHold(const Class& kind, const Class& type) {
    // Works on the kind alone, before anything is read. A kind that is a base of the wanted class
    // passes too, as the asset may turn out to be of the derived class.
    return kind.Is(type) || type.Is(kind) ||
           (&kind == &ObjectTemplate::StaticClass() && !type.Is(Asset::StaticClass()));
}

std::vector<std::string> AssetSource::GetPaths() const {
    std::vector<std::string> paths;
    for (auto& [key, file] : files) paths.push_back(file.path.substr(0, file.ending));
    return paths;
}

std::vector<std::string> AssetSource::FindPaths(std::string_view name) {
    std::vector<std::string> paths;
    for (const File* file : FindByName(name)) paths.push_back(file->path.substr(0, file->ending));
    return paths;
}

std::vector<Asset*> AssetSource::GetLoaded() const {
    std::vector<Asset*> loaded;
    for (auto& [key, file] : files) {
        if (file.asset) loaded.push_back(file.asset.Get());
    }
    return loaded;
}

Object* AssetSource::Load(File& file, const Class& type) {
    if (!MayHold(file.loader->GetClass(), type)) return nullptr;
    // A failed attempt leaves the reference null, so a later request tries again.
    if (!file.asset) Load(file);
    if (!file.asset) return nullptr;
    file.asset->Keep();
    return file.asset->FindPart(type);
}

bool AssetSource::Making::KeepWaiting() const {
    // Work that was deferred doesn't report a timeout, so nobody waits for a thread that was never
    // started; it runs when the result is fetched.
    return asset.valid() && asset.wait_for(std::chrono::seconds(0)) == std::future_status::timeout;
}

std::optional<AssetFile> AssetSource::Read(std::string_view path, const Class& kind) {
    const auto file = files.find({ToLower(path), kind.name});
    return file == files.end() ? std::nullopt : Read(file->second);
}

std::optional<AssetFile> AssetSource::Read(const File& file) {
    if (auto bytes = file.read()) return AssetFile{file.path, std::move(*bytes), *this};
    LogError(file.path + " can't be loaded: reading it failed");
    return {};
}

std::shared_ptr<AssetSource::Making> AssetSource::Make(const File& file, std::launch when) {
    auto content = Read(file);
    if (!content) return nullptr;
    // The content moves into the shared object before the work starts, because the reader gets a
    // reference to it that must stay valid until it is done.
    auto making = std::make_shared<Making>(std::move(*content));
    making->asset =
        std::async(when, [loader = file.loader, &content = making->content] { return loader->Load(content); });
    return making;
}

AssetSource::Makings AssetSource::Prepare(std::string_view name, const Class& type) {
    Makings makings;
    std::set<const File*> known;
    for (File* file : FindByName(name)) {
        if (MayHold(file->loader->GetClass(), type)) Prepare(*file, makings, known);
    }
    return makings;
}

void AssetSource::Prepare(File& file, Makings& makings, std::set<const File*>& known) {
    // Skipping files already visited also ends the recursion when templates refer to each other in
    // a circle.
    if (file.asset || !known.insert(&file).second) return;
    if (file.loader->MayRunOnAnyThread()) {
        // An earlier Prepare() may have begun this file, and its work is shared as long as someone
        // holds it.
        std::shared_ptr<Making> making = file.making.lock();
        // When there are too many threads, Load() does the work itself.
        if (!making) making = Make(file, std::launch::async | std::launch::deferred);
        file.making = making;
        if (making) makings.push_back(making);
    } else if (file.path.ends_with(".json")) {
        // Templates and data name what they refer to by its path. Other texts may look like one: that does no harm.
        for (const std::string& text : Split(file.read().value_or(""), '"')) {
            // Splitting at the quotes turns {"icon":"Icons/Hero"} into pieces that include icon
            // and Icons/Hero. Only a piece that equals a full path finds files.
            const std::string path = ToLower(text);
            for (auto found = files.lower_bound({path, ""}); found != files.end() && found->first.first == path;
                 ++found)
                Prepare(found->second, makings, known);
        }
    }
}

void AssetSource::Load(File& file) {
    std::shared_ptr<Making> making = file.making.lock();
    // A result can be fetched only once, so it is detached here. Loading again after the asset was
    // destroyed starts afresh.
    file.making.reset();
    if (!making) making = Make(file, std::launch::deferred);
    if (!making) return;
    Guarded(file.path, [&] {
        // Waits for the other thread, or does deferred work right here. An exception from the
        // reader surfaces at this point, inside Guarded().
        std::unique_ptr<Asset> asset = making->asset.get();
        if (!asset) return;
        asset->path = file.path.substr(0, file.ending);
        asset->name = asset->path.substr(asset->path.rfind('/') + 1);
        // The reference is set before OnLoaded(), so an asset that refers back finds this one
        // instead of loading it again. The content is still alive then, since the local pointer
        // holds it.
        file.asset = &KeepAsset(std::move(asset));
        file.asset->OnLoaded(making->content);
    });
}

}  // namespace engine
