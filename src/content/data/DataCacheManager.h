#pragma once

#include "content/data/DataCacheAPI.h"
#include "content/data/DataCaches.h"
#include "service/Manager.h"
#include "service/login/DataCache.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace QZ::Lumox {

/// Keeps the game's static data on the device, so that a login fetches only what has changed. The server names it by
/// entities, such as "Combat" or "Shop", and gives each a version. The game registers its entities before the first
/// login, and gets the data of all of them at each one:
///
///     cache.RegisterFlatBuffersEntity("Shop", [](const std::string& name, std::string_view buffer) { … });
///
/// The data itself isn't kept in memory.
class DataCacheManager : public Manager, public DataCache {
    MANAGER(DataCacheManager, Manager)
public:
    /// Returns false if the data is damaged; it is then fetched again.
    using OnCacheUpdatedDelegate = Function<bool, const std::string&, const IVersionedDataCache&>;
    using OnJsonDataCacheUpdated = Action<const std::string&, const Value&>;
    using OnFlatBuffersDataCacheUpdated = Function<bool, const std::string&, std::string_view>;

    void Initialize(const Config& config) override;

    template <class Kind>
    void RegisterEntity(const std::string& name, const OnCacheUpdatedDelegate& handler) {
        AddEntity(name, &Kind::Deserialize, handler);
    }
    // These do nothing when the name is registered already.
    void RegisterJsonEntity(const std::string& name, const OnJsonDataCacheUpdated& handler);
    void RegisterFlatBuffersEntity(const std::string& name, const OnFlatBuffersDataCacheUpdated& handler);
    bool EntityRegistered(std::string_view name) const { return Find(name) != nullptr; }
    /// Lets a login go on when an entity's tables can't be had.
    void MakeOptional(std::string_view name);

    /// Called with a reply of the server, a buffer of the schema "Config". Must pass each entity to ProcessCache.
    Action<std::string_view> OnBufferHandler;
    /// Stores an entity's new data and calls its handlers.
    void ProcessCache(const std::string& name, const std::string& version, std::string_view buffer);

    /// Keeps an entity's data on the device without calling its handlers.
    void Cache(const std::string& name, const IVersionedDataCache& cache);

    /// An entity's copy on the device; null when there is none, or one of another kind.
    template <class Kind>
    std::shared_ptr<Kind> Load(std::string_view name) const {
        return std::dynamic_pointer_cast<Kind>(LoadCache(name));
    }
    Value LoadJsonData(std::string_view name) const;

    void LoadAll() override;
    Table GetVersions() override;
    /// True if all of these entities are registered and have these versions.
    bool CompareVersions(const Table& versions) const;
    void ProcessCaches(const Value& configs, const Action<std::string>& callback) override;
    /// Fetches these entities' data anew, and calls their handlers. Answers with the error, "" on success.
    void GetConfig(const List& names, const Action<std::string>& callback);

private:
    using Deserializer = std::shared_ptr<IVersionedDataCache> (*)(std::string content);

    struct DataCacheEntity {
        std::string Name;
        /// Reads the entity's file. Each kind of cache has its own function.
        Deserializer Deserialize;
        OnCacheUpdatedDelegate OnCacheUpdated;
        std::string Version;
        /// Set from the beginning of a login until the handlers have the data.
        std::shared_ptr<IVersionedDataCache> Cache;
        /// The handlers have taken data in this login.
        bool HasData = false;
        bool IsOptional = false;
    };

    void AddEntity(const std::string& name, Deserializer kind, const OnCacheUpdatedDelegate& handler);
    static bool TakesTables(const DataCacheEntity& entity);
    const DataCacheEntity* Find(std::string_view name) const;
    std::filesystem::path GetFile(const DataCacheEntity& entity) const;
    std::shared_ptr<IVersionedDataCache> LoadCache(std::string_view name) const;
    std::shared_ptr<IVersionedDataCache> LoadCache(const DataCacheEntity& entity) const;

    // These return false if the data must be fetched.

    bool TakePayload(DataCacheEntity& entity, const Value& config);
    bool HandOutCopy(DataCacheEntity& entity);
    bool Store(DataCacheEntity& entity, const IVersionedDataCache& cache);
    bool HandOut(DataCacheEntity& entity, const IVersionedDataCache& cache);

    Task Fetch(List names, Action<std::string> callback);
    /// False if a required entity has no tables at all, not even old ones.
    bool HasTablesOf(const List& names) const;
    /// Hands out what the server has sent of these entities. Returns those that arrived damaged.
    List ProcessBuffer(std::string_view buffer, const List& names);

    DataCacheAPI api;
    std::filesystem::path directory;
    /// In the order in which they were registered.
    std::vector<DataCacheEntity> entities;
    TaskHandle fetching;
};

}  // namespace QZ::Lumox
