#pragma once

#include "engine/base/Value.h"

#include <flatbuffers/flatbuffers.h>
#include <string>
#include <string_view>
#include <vector>

/// The game's static tables in the server's format: a buffer for each entity, such as "Shop". The rows are in
/// practice/tables/, where each feature adds its own.
namespace practice {

using namespace engine;

/// Without a language, and for those that practice/texts/ lacks, the texts are English.
std::string ReadTables(const std::string& entity, const std::string& language = {});

/// The tables of an entity, for handlers:
///
///     const EntityTables<VQ::DataCache::Shop> shops("Shop");
///     for (const auto* row : *shops->Shop()) …
template <class Entity>
class EntityTables {
public:
    explicit EntityTables(const std::string& entity) : buffer(ReadTables(entity)) {}
    const auto* operator->() const { return flatbuffers::GetRoot<Entity>(buffer.data())->Array()->Get(0); }

private:
    const std::string buffer;
};

/// Creates a buffer with rows for a test: MakeTables("Shop", R"({"shop": [{"id": 3}]})"). Throws if they are invalid.
std::string MakeTables(const std::string& entity, std::string_view rows);

/// The tables that a client with these versions must download: {"Shop": {"version": "…"}}.
Table FindOutdatedTables(const Value& versions, const std::string& language);

struct DeliveredTables {
    std::string entity;
    std::string buffer;
};
/// Creates the reply to "/config/fetch".
std::string PackTables(const std::vector<DeliveredTables>& delivery);

}  // namespace practice
