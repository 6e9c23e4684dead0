#pragma once

#include "core/util/Symbols.h"
#include "gamedata/templates/tables/ClientDataUtil.h"
#include "practice/GameServer.h"
#include "practice/Tables.h"

namespace game {

/// Delivers made-up rows, as at a login: DeliverTables("Shop", R"({"shop": [{"id": 3}]})").
inline void DeliverTables(const std::string& entity, std::string_view rows) {
    ClientDataUtil::OnFlatBuffersEntityUpdated(entity, practice::MakeTables(entity, rows));
}

/// Delivers all tables of the practice server.
inline void DeliverTables() {
    const std::string language = QZ::Symbols::GetLumoxCode(practice::GetTestLanguage());
    for (const std::string& entity : ClientDataUtil::GetEntityNames())
        ClientDataUtil::OnFlatBuffersEntityUpdated(entity, practice::ReadTables(entity, language));
}

}  // namespace game
