/*
 * Checks the bytes of each entity against its FlatBuffers schema and runs the readers registered
 * for its tables. A download takes two steps: OnFlatBuffersUpdated splits the container and passes
 * entities on to the cache, which then delivers each by name to OnFlatBuffersEntityUpdated. Both
 * look the name up in one fixed list, so an entity must stand there to be checked and read.
 */
#include "gamedata/templates/ClientDataUtil.h"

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
#include "gamedata/schema/Task.h"
#include "gamedata/schema/Vip.h"
#include "gamedata/templates/TableReader.h"

#include <algorithm>
#include <array>

namespace game::ClientDataUtil {

using namespace QZ;

namespace {

/// The server may send several sets of an entity's tables, of which the client uses the first. Null when there is none,
/// or when anything in the buffer is damaged.
template <class Root>
const auto* FindTables(std::string_view bytes) {
    // The whole buffer is verified before GetRoot, because FlatBuffers follows the offsets in it
    // without checking them. The pointer that comes back points into the bytes, so it is good only
    // as long as they are.
    flatbuffers::Verifier verifier(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
    const auto* sets = verifier.VerifyBuffer<Root>() ? flatbuffers::GetRoot<Root>(bytes.data())->Array() : nullptr;
    return sets && sets->size() > 0 ? sets->Get(0) : nullptr;
}

template <class Root>
bool HasTables(std::string_view bytes) {
    return FindTables<Root>(bytes) != nullptr;
}

// Gives false only when no tables were found. What becomes of a single reader doesn't change the
// result.
template <class Root>
bool Read(std::string_view bytes) {
    const auto* tables = FindTables<Root>(bytes);
    if (!tables) return false;
    // The readers are found by the type of the tables alone: those that take a ConditionScene run
    // for the Scene entity.
    for (const auto& [reader, read] : TableReader<std::remove_cvref_t<decltype(*tables)>>::All()) {
        Guarded("Reading the game's tables", [&] { read(*tables); });
    }
    return true;
}

// The two function pointers hide the schema's type, so that entities with different root types fit
// into one array.
struct Entity {
    const char* name;
    bool (*hasTables)(std::string_view bytes);
    bool (*read)(std::string_view bytes);
};

template <class Root>
constexpr Entity Make(const char* name) {
    return {name, HasTables<Root>, Read<Root>};
}

// GetEntityNames and the registration with the cache follow this order.
constexpr std::array entities{
    Make<VQ::DataCache::Combat>("Combat"),
    Make<VQ::DataCache::Economy>("Economy"),
    Make<VQ::DataCache::Task>("Task"),
    Make<VQ::DataCache::Resource>("Resource"),
    Make<VQ::DataCache::Scene>("Scene"),
    Make<VQ::DataCache::Character>("Character"),
    Make<VQ::DataCache::Guide>("Guide"),
    Make<VQ::DataCache::Event>("Event"),
    Make<VQ::DataCache::Vip>("Vip"),
    Make<VQ::DataCache::Alliance>("Alliance"),
    Make<VQ::DataCache::Shop>("Shop"),
    Make<VQ::DataCache::Miners>("Miners"),
    Make<VQ::DataCache::GameConfig>("GameConfig"),
};

const Entity* FindEntity(std::string_view name) {
    const auto* found = std::ranges::find(entities, name, &Entity::name);
    return found == entities.end() ? nullptr : found;
}

// Always gives false, so that a caller can log and report the failure in one statement.
bool Refuse(std::string_view name) {
    Debug::LogError("{0}: the tables are damaged or missing, so the old ones stay", name);
    return false;
}

}  // namespace

void RegisterEntities(Lumox::DataCacheManager& cache) {
    // The scripted fight of the first steps, which its player loads when it begins.
    cache.RegisterJsonEntity("GuideCombat", {});
    // All entities share one callback, which tells them apart by name.
    for (const Entity& entity : entities) cache.RegisterFlatBuffersEntity(entity.name, OnFlatBuffersEntityUpdated);
    // The handler holds the cache by reference, so the cache must still exist whenever it runs.
    cache.OnBufferHandler.Add([&cache](std::string_view container) {
        OnFlatBuffersUpdated(container, {&cache, &Lumox::DataCacheManager::ProcessCache});
    });
}

std::vector<std::string> GetEntityNames() {
    std::vector<std::string> names;
    for (const Entity& entity : entities) names.emplace_back(entity.name);
    return names;
}

bool OnFlatBuffersEntityUpdated(const std::string& name, std::string_view bytes) {
    const Entity* entity = FindEntity(name);
    // An unknown name counts as success, since false would mean that the stored copy is damaged.
    if (!entity) return true;
    if (entity->read(bytes)) return true;
    return Refuse(name);
}

void OnFlatBuffersUpdated(std::string_view container, const Store& processCache) {
    flatbuffers::Verifier verifier(reinterpret_cast<const uint8_t*>(container.data()), container.size());
    // This covers the container with its names and versions. The tables inside each entity's bytes
    // have a root of their own, which hasTables checks below.
    if (!VQ::DataCache::VerifyConfigBuffer(verifier)) {
        return Debug::LogError("OnFlatBuffersUpdated: the download is damaged, so the old tables stay");
    }
    const auto* downloaded = VQ::DataCache::GetConfig(container.data())->Array();
    if (!downloaded) return;
    for (const auto* entity : *downloaded) {
        if (!entity->Buffer()) {
            Debug::LogWarning("OnFlatBuffersUpdated: buffer is null");
            continue;
        }
        const std::string name = GetString(entity->Name());
        // This is a view into the container, not a copy, which is why the log can give its offset
        // as the difference of two pointers.
        const std::string_view bytes(reinterpret_cast<const char*>(entity->Buffer()->data()), entity->Buffer()->size());
        Debug::Log("{0} offset = {1} count = {2}, array = {3}", name, bytes.data() - container.data(), bytes.size(),
                   container.size());
        // A damaged one that was stored would look like the newest to the server, which would never send it again.
        const Entity* known = FindEntity(name);
        // Only known entities can be checked; others are passed on as they came. A refused one
        // doesn't hold up the rest: if Shop is damaged, Miners after it is still stored.
        if (known && !known->hasTables(bytes)) Refuse(name);
        else processCache(name, GetString(entity->Version()), bytes);
    }
}

void OnSwitchLanguage() {
    for (const auto& [reader, run] : LanguageSwitch::All()) Guarded("Switching the language", run);
}

}  // namespace game::ClientDataUtil
