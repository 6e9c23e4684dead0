/*
 * Keeps versioned data in one file per entity and brings it to the registered handlers during a
 * login. LoadAll() reads the files and their versions, which GetVersions() reports.
 * ProcessCaches() then takes the server's list of outdated entities: data in the list is used
 * directly, unlisted entities get their copy from the device, and the rest goes to Fetch().
 * Fetched tables pass through OnBufferHandler to ProcessCache(). Handlers judge the data before it
 * is written, and HasData records for the later steps who has been served.
 */
#include "content/data/DataCacheManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "gamedata/schema/Config.h"
#include "service/Config.h"
#include "service/Hooks.h"

#include <algorithm>

namespace QZ::Lumox {

DESCRIBE_MEMBERS(DataCacheManager)

static void RemoveFile(const std::filesystem::path& file) {
    std::error_code error;
    // With the error code the call doesn't throw; a file that can't be removed is left where it
    // is.
    std::filesystem::remove(file, error);
}

void DataCacheManager::Initialize(const Config& config) {
    directory = GetFolders().persistent / config.DataCacheDirectory;
}

void DataCacheManager::AddEntity(const std::string& name, Deserializer kind, const OnCacheUpdatedDelegate& handler) {
    const auto known = std::ranges::find(entities, name, &DataCacheEntity::Name);
    if (known == entities.end()) {
        // A new name makes an entity. A known one gains another handler, but only for the same
        // kind, because an entity's file is read by a single function.
        entities.push_back({.Name = name, .Deserialize = kind, .OnCacheUpdated = handler});
    } else if (known->Deserialize != kind) {
        Debug::LogError("DataCacheManager.RegisterCacheEntity: {0} is registered as another kind", name);
    } else {
        Debug::LogWarning("DataCacheManager.RegisterCacheEntity: {0} already exists", name);
        known->OnCacheUpdated.Add(handler);
    }
}

void DataCacheManager::RegisterJsonEntity(const std::string& name, const OnJsonDataCacheUpdated& handler) {
    // Without this check RegisterEntity() would add a second handler to the known entity.
    if (EntityRegistered(name)) return;
    RegisterEntity<JsonDataCache>(name, [handler](const std::string& name, const IVersionedDataCache& cache) {
        // The cast holds because entities of this kind are given nothing but JsonDataCache. The
        // handler has no result, so its data always counts as sound.
        handler(name, static_cast<const JsonDataCache&>(cache).Payload);
        return true;
    });
}

void DataCacheManager::RegisterFlatBuffersEntity(const std::string& name,
                                                 const OnFlatBuffersDataCacheUpdated& handler) {
    if (EntityRegistered(name)) return;
    RegisterEntity<FlatBuffersDataCache>(name, [handler](const std::string& name, const IVersionedDataCache& cache) {
        return !handler || handler(name, static_cast<const FlatBuffersDataCache&>(cache).Buffer);
    });
}

void DataCacheManager::MakeOptional(std::string_view name) {
    const auto entity = std::ranges::find(entities, name, &DataCacheEntity::Name);
    if (entity != entities.end()) entity->IsOptional = true;
}

bool DataCacheManager::TakesTables(const DataCacheEntity& entity) {
    // The address of the reading function also serves as the mark of the kind.
    return entity.Deserialize == &FlatBuffersDataCache::Deserialize;
}

// The pointer leads into the vector, so it is good only until the next entity is registered.
const DataCacheManager::DataCacheEntity* DataCacheManager::Find(std::string_view name) const {
    const auto found = std::ranges::find(entities, name, &DataCacheEntity::Name);
    return found == entities.end() ? nullptr : &*found;
}

std::filesystem::path DataCacheManager::GetFile(const DataCacheEntity& entity) const {
    return directory / entity.Name;
}

std::shared_ptr<IVersionedDataCache> DataCacheManager::LoadCache(std::string_view name) const {
    if (const DataCacheEntity* entity = Find(name)) return LoadCache(*entity);
    Debug::LogError("DataCacheManager.LoadCaches: entity not found for {0}", name);
    return nullptr;
}

std::shared_ptr<IVersionedDataCache> DataCacheManager::LoadCache(const DataCacheEntity& entity) const {
    const std::filesystem::path file = GetFile(entity);
    auto content = ReadFile(file);
    if (!content) {
        Debug::Log("DataCacheManager.LoadCache: cache file does't exists {0}", file.string());
        return nullptr;
    }
    auto cache = entity.Deserialize(*std::move(content));
    if (!cache) {
        Debug::LogWarning("DataCacheManager.LoadCache: Deserialize {0} failed, will remove it", file.string());
        // Removed so that later starts don't stumble over the same file.
        RemoveFile(file);
    }
    return cache;
}

void DataCacheManager::LoadAll() {
    // The last login may have ended while it waited for its tables.
    fetching.Stop();
    for (DataCacheEntity& entity : entities) {
        entity.Cache = LoadCache(entity);
        if (entity.Cache) entity.Version = entity.Cache->Version;
    }
}

Value DataCacheManager::LoadJsonData(std::string_view name) const {
    const auto cache = Load<JsonDataCache>(name);
    return cache ? cache->Payload : Value();
}

Table DataCacheManager::GetVersions() {
    Table versions;
    for (const DataCacheEntity& entity : entities) {
        // An entity without a version is left out, not sent as "".
        if (!entity.Version.empty()) versions.Set(entity.Name, entity.Version);
    }
    return versions;
}

bool DataCacheManager::CompareVersions(const Table& versions) const {
    // Versions are compared as text. An empty table gives true.
    return std::ranges::all_of(versions, [&](const Table::Entry& entry) {
        const DataCacheEntity* entity = Find(entry.name);
        return entity && entity->Version == entry.value.ToText();
    });
}

void DataCacheManager::ProcessCaches(const Value& configs, const Action<std::string>& callback) {
    auto* outdated = configs.As<Table>();
    if (!outdated) {
        Debug::LogWarning("DataCacheManager.ProcessCaches: their is no configs");
        return callback("");
    }
    List missing;
    for (DataCacheEntity& entity : entities) {
        entity.HasData = false;
        const Value* config = outdated->Find(entity.Name);
        // A listed entity is outdated and needs its payload or a fetch; an unlisted one is served
        // from the device. If Shop is listed without a payload and Combat isn't listed, Combat's
        // copy is handed out and Shop is fetched.
        const bool isCurrent = config ? TakePayload(entity, *config) : HandOutCopy(entity);
        if (!isCurrent) missing.Add(entity.Name);
        entity.Cache = nullptr;
    }
    // Also called when nothing is missing: Fetch() then sends no request and just answers "".
    GetConfig(missing, callback);
}

void DataCacheManager::GetConfig(const List& names, const Action<std::string>& callback) {
    for (DataCacheEntity& entity : entities) {
        // Forgets what was handed out before, so that Fetch() can tell whether this fetch has
        // brought anything.
        if (std::ranges::count(names, Value(entity.Name)) > 0) entity.HasData = false;
    }
    // The handle is kept so that LoadAll() can stop the task.
    fetching = StartTask(Fetch(names, callback));
}

bool DataCacheManager::TakePayload(DataCacheEntity& entity, const Value& config) {
    const Table sent = Dot::Object("", config);
    // Tables never come within the list, so they are always fetched, as is an entry without a
    // payload.
    if (!sent["payload"] || entity.Deserialize != &JsonDataCache::Deserialize) return false;
    return Store(entity, JsonDataCache(sent["version"].ToText(), sent["payload"]));
}

bool DataCacheManager::HandOutCopy(DataCacheEntity& entity) {
    if (!entity.Cache) entity.Cache = LoadCache(entity);
    // Having no copy isn't a reason to fetch, since the server didn't call the entity outdated.
    // Only a copy that its handler refuses is.
    if (!entity.Cache || HandOut(entity, *entity.Cache)) return true;
    // Without its version the entity no longer claims to have data that has just proved damaged.
    entity.Version.clear();
    RemoveFile(GetFile(entity));
    return false;
}

bool DataCacheManager::Store(DataCacheEntity& entity, const IVersionedDataCache& cache) {
    // Damaged data must neither take the place of an old copy nor look like the newest to the server.
    if (!HandOut(entity, cache)) return false;
    Cache(entity.Name, cache);
    return true;
}

void DataCacheManager::Cache(const std::string& name, const IVersionedDataCache& cache) {
    const std::filesystem::path file = directory / name;
    if (!WriteFile(file, cache.Serialize())) {
        Debug::LogError("DataCacheManager.SaveCache: {0} can't be written, so the next start fetches it again",
                        file.string());
    }
    const auto entity = std::ranges::find(entities, name, &DataCacheEntity::Name);
    // Set even if the file couldn't be written, because it is meant for this run. The next start
    // takes the version from the file again.
    if (entity != entities.end()) entity->Version = cache.Version;
}

bool DataCacheManager::HandOut(DataCacheEntity& entity, const IVersionedDataCache& cache) {
    // An exception in a handler doesn't mean that the data is damaged, and must not stop the login.
    bool isSound = true;
    Guarded("Taking the data of " + entity.Name,
            [&] { isSound = !entity.OnCacheUpdated || entity.OnCacheUpdated(entity.Name, cache); });
    if (isSound) entity.HasData = true;
    else Debug::LogWarning("DataCacheManager: the data of {0} is damaged", entity.Name);
    return isSound;
}

// The parameters are values because the task outlives the call that started it; references could
// be gone after the first wait.
Task DataCacheManager::Fetch(List names, Action<std::string> callback) {
    // The names shrink from one attempt to the next, but the check at the end concerns all that
    // were asked for. If Shop arrives whole and Combat damaged, the second request names Combat
    // alone.
    const List wanted = names;
    // Damaged entities are requested a second time.
    for (int attempt = 0; attempt < 2 && !names.Empty(); ++attempt) {
        Answer<std::string, std::string> answer;
        api.GetConfig({{"configs", names}}, answer.Callback());
        const auto& [error, bytes] = co_await answer;
        // A failed request ends everything here, without old copies.
        if (!error.empty()) co_return callback(error);
        names = ProcessBuffer(bytes, names);
    }
    // Where no sound tables have come, the old copies are better than nothing.
    for (DataCacheEntity& entity : entities) {
        // The old file is still there, because Store() doesn't write data that a handler has
        // refused. Whether this helped shows in HasData.
        if (!entity.HasData && std::ranges::count(wanted, Value(entity.Name)) > 0) HandOutCopy(entity);
        entity.Cache = nullptr;
    }
    callback(HasTablesOf(wanted) ? "" : StringTables::Get("ID_LUMOX_ERROR_UNKNOWN"));
}

bool DataCacheManager::HasTablesOf(const List& names) const {
    for (const Value& name : names) {
        const DataCacheEntity* entity = Find(name.ToText());
        // Unknown names and JSON entities can't fail a login, nor can tables that were handed out,
        // be they new or old.
        if (!entity || !TakesTables(*entity) || entity->HasData) continue;
        const std::string complaint = "DataCacheManager: no usable data for " + entity->Name;
        if (!entity->IsOptional) {
            LogError(complaint + " from the server or the cache, so the login fails");
            return false;
        }
        LogWarning(complaint + ", so the game goes on without");
    }
    return true;
}

List DataCacheManager::ProcessBuffer(std::string_view buffer, const List& names) {
    // The accessors below follow offsets in the buffer without checking them, so it must be
    // verified first. A buffer that fails counts as damage to all the names, and they are
    // requested again.
    flatbuffers::Verifier verifier(reinterpret_cast<const uint8_t*>(buffer.data()), buffer.size());
    if (!VQ::DataCache::VerifyConfigBuffer(verifier)) {
        Debug::LogError("DataCacheManager.ProcessBuffer: the server has sent no data, or damaged data");
        return names;
    }
    // Must come before the loop: the handler passes the tables to ProcessCache(), which sets
    // HasData. If it throws midway, the entities it didn't reach count as damaged.
    Guarded("Taking the game's data", [&] { OnBufferHandler(buffer); });
    List damaged;
    const auto* sent = VQ::DataCache::GetConfig(buffer.data())->Array();
    for (const DataCacheEntity& entity : entities) {
        const auto isOfEntity = [&](const auto* each) {
            // An entry without a buffer isn't damaged, and neither is an entity that wasn't sent.
            // Asking again is for data that came and wasn't accepted; the others are left to their
            // old copies.
            return each->Buffer() && flatbuffers::GetStringView(each->Name()) == entity.Name;
        };
        if (!sent || entity.HasData || !TakesTables(entity)) continue;
        if (std::any_of(sent->begin(), sent->end(), isOfEntity)) damaged.Add(entity.Name);
    }
    return damaged;
}

void DataCacheManager::ProcessCache(const std::string& name, const std::string& version, std::string_view buffer) {
    const auto entity = std::ranges::find(entities, name, &DataCacheEntity::Name);
    if (entity != entities.end() && TakesTables(*entity)) {
        // The result isn't needed here, as ProcessBuffer() finds refused tables by their missing
        // HasData.
        Store(*entity, FlatBuffersDataCache(version, buffer));
    } else {
        Debug::LogWarning("DataCacheManager.ProcessCache: no entity {0} is registered, so its tables are ignored",
                          name);
    }
}

}  // namespace QZ::Lumox
