#pragma once

#include "service/LumoxAPI.h"

namespace QZ::Lumox {

/// Calls a request's handler with the response code and the server's table, which is none after a failure.
using CodeAndResultHandler = Action<eResponseCode, const Value&>;

/// The requests for dungeon heroes.
class CharacterAPI : public LumoxAPI {
public:
    using LumoxAPI::LumoxAPI;

    void Create(const Table& properties, const Table& generalRecord, const CodeAndResultHandler& callback);
    void Delete(int32_t characterId, const Action<eResponseCode>& callback);
    void GetAll(const CodeAndResultHandler& callback);
    void Open(int32_t characterId, bool blockUI, const CodeAndResultHandler& callback);
    void RefillStamina(int32_t characterId, const CodeAndResultHandler& callback);
    void Revive(int32_t characterId, const CodeAndResultHandler& callback);
    void Update(int32_t characterId, const Table& properties, bool blockUI, const CodeAndResultHandler& callback);

    // For developers. They change the current character.
    void DebugSetGold(int32_t characterId, int32_t gold);
    void DebugSetLevel(int32_t characterId, int32_t level, int32_t xp, const Action<>& callback);
};

}  // namespace QZ::Lumox
