/*
 * Connects the cache of downloaded data with the readers of the game's tables. RegisterEntities
 * tells the cache which entities there are and has each download sent to OnFlatBuffersUpdated.
 * That function splits the container and gives the parts to the cache, for which
 * OnFlatBuffersEntityUpdated finds the entity by name and runs its readers. Damaged data is
 * rejected before a reader sees it, so the tables in use stay as they are. A switch of the
 * language bypasses the cache and runs its own list of callbacks.
 */
#include "gamedata/templates/tables/ClientDataUtil.h"

#include "content/data/DataCacheManager.h"
#include "core/runtime/Debug.h"
#include "gamedata/schema/Alliance.h"
#include "gamedata/schema/Character.h"
#include "gamedata/schema/Combat.h"
#include "gamedata/schema/Config.h"
#include "gamedata/schema/Economy.h"
#include "gamedata/schema/Event.h"
#include "gamedata/schema/GameConfig.h"
#include "gamedata/schema/Guide.h"
#include "gamedata/schema/Miners.h"
#include "gamedata/schema/Resource.h"
#include "gamedata/schema/Scene.h"
#include "gamedata/schema/Shop.h"
#include "gamedata/schema/Smithy.h"
#include "gamedata/schema/Task.h"
#include "gamedata/schema/Vip.h"
#include "gamedata/templates/tables/TableReader.h"

#include <algorithm>

namespace game::ClientDataUtil {

using namespace QZ;

namespace {

/// Calls the readers of an entity. False, without calling any, if the buffer is damaged or has no tables.
template <class Root>
bool Read(std::string_view bytes) {
    flatbuffers::Verifier verifier(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
    // Must come before GetRoot, which follows the offsets in the buffer without checking them.
    if (!verifier.VerifyBuffer<Root>()) return false;
    // The server may send several sets of tables. The client uses the first.
    const auto* sets = flatbuffers::GetRoot<Root>(bytes.data())->Array();
    if (!sets || sets->size() == 0) return false;
    const auto& tables = *sets->Get(0);
    // The type of the set selects the list of readers, so those registered for the guide's tables
    // run for the guide and not for the shop.
    for (const auto& [reader, read] : TableReader<std::remove_cvref_t<decltype(tables)>>::All()) {
        // Each reader gets a guarded call of its own. None reports a result, so the true below
        // means that the buffer was readable, not that every row was accepted.
        Guarded("Reading the game's tables", [&] { read(tables); });
    }
    return true;
}

// Pairs an entity's name with the Read made for its root type. The plain function pointer hides
// that type, which lets all entities share one array.
struct Entity {
    const char* name;
    bool (*read)(std::string_view bytes);
};

// Registration, lookup and GetEntityNames all use this list, so a new entity needs an entry here
// to be read at all.
constexpr Entity entities[] = {
    {"Combat", Read<VQ::DataCache::Combat>},
    {"Economy", Read<VQ::DataCache::Economy>},
    {"Task", Read<VQ::DataCache::Task>},
    {"Resource", Read<VQ::DataCache::Resource>},
    {"Scene", Read<VQ::DataCache::Scene>},
    {"Character", Read<VQ::DataCache::Character>},
    {"Guide", Read<VQ::DataCache::Guide>},
    {"Event", Read<VQ::DataCache::Event>},
    {"Vip", Read<VQ::DataCache::Vip>},
    {"Alliance", Read<VQ::DataCache::Alliance>},
    {"Shop", Read<VQ::DataCache::Shop>},
    {"Miners", Read<VQ::DataCache::Miners>},
    {"GameConfig", Read<VQ::DataCache::GameConfig>},
    // Only from the practice server.
    {"Smithy", Read<VQ::DataCache::Smithy>},
};

}  // namespace

void RegisterEntities(Lumox::DataCacheManager& cache) {
    // The scripted first fight. CombatEventReceiver loads it from the cache when the fight begins.
    cache.RegisterJsonEntity("GuideCombat", {});
    // All entities share one callback, which uses the name it is given to find the right entry
    // again.
    for (const Entity& entity : entities) cache.RegisterFlatBuffersEntity(entity.name, OnFlatBuffersEntityUpdated);
    // One only has banners, the other is none of a real server's.
    cache.MakeOptional("GameConfig");
    cache.MakeOptional("Smithy");
    cache.OnBufferHandler.Add([&cache](std::string_view container) {
        // Binds the cache's own ProcessCache, so the parts of a container return to the cache that
        // received it.
        OnFlatBuffersUpdated(container, {&cache, &Lumox::DataCacheManager::ProcessCache});
    });
}

std::vector<std::string> GetEntityNames() {
    std::vector<std::string> names;
    for (const Entity& entity : entities) names.emplace_back(entity.name);
    return names;
}

bool OnFlatBuffersEntityUpdated(const std::string& name, std::string_view bytes) {
    const auto* entity = std::ranges::find(entities, std::string_view(name), &Entity::name);
    // An unknown name counts as success, since there is nothing here that could read it.
    if (entity == std::end(entities)) return true;
    if (entity->read(bytes)) return true;
    Debug::LogError("{0}: the tables are damaged or missing, so the old ones stay", name);
    return false;
}

void OnFlatBuffersUpdated(std::string_view container, const Store& processCache) {
    flatbuffers::Verifier verifier(reinterpret_cast<const uint8_t*>(container.data()), container.size());
    // This covers the container's own structure. The bytes of each entity are a buffer in
    // themselves, which Read verifies later.
    if (!VQ::DataCache::VerifyConfigBuffer(verifier)) {
        return Debug::LogError("OnFlatBuffersUpdated: the download is damaged, so the old tables stay");
    }
    const auto* downloaded = VQ::DataCache::GetConfig(container.data())->Array();
    if (!downloaded) return;
    for (const auto* entity : *downloaded) {
        // Skips this entity alone, and the rest of the download is still processed.
        if (!entity->Buffer()) {
            Debug::LogWarning("OnFlatBuffersUpdated: buffer is null");
            continue;
        }
        const std::string name = GetString(entity->Name());
        // Points into the container without copying, so it is valid only as long as the container
        // is. The offset logged below relies on this too.
        const std::string_view bytes(reinterpret_cast<const char*>(entity->Buffer()->data()), entity->Buffer()->size());
        Debug::Log("{0} offset = {1} count = {2}, array = {3}", name, bytes.data() - container.data(), bytes.size(),
                   container.size());
        processCache(name, GetString(entity->Version()), bytes);
    }
}

void OnSwitchLanguage() {
    for (const auto& [reader, run] : LanguageSwitch::All()) Guarded("Switching the language", run);
}

}  // namespace game::ClientDataUtil
