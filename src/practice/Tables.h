#pragma once

#include "engine/base/Value.h"

#include <string>
#include <string_view>
#include <vector>

/// The game's static tables as the server sends them: a buffer for each entity, such as "Shop". Their rows stand in
/// practice/tables/, where each feature adds what it needs.
namespace practice {

using namespace engine;

std::string ReadTables(const std::string& entity);

/// Made-up rows for a test, which fails when they don't fit: MakeTables("Shop", R"({"shop": [{"id": 3}]})").
std::string MakeTables(const std::string& entity, std::string_view rows);

/// What a login says about tables, given the versions that the client has: {"Shop": {"version": "…"}} for those that it
/// must fetch.
Table FindOutdatedTables(const Value& versions);

struct DeliveredTables {
    std::string entity;
    std::string buffer;
};
/// What the server answers to "/config/fetch".
std::string PackTables(const std::vector<DeliveredTables>& delivery);

}  // namespace practice
