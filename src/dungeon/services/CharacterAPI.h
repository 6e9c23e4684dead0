#pragma once

#include "dungeon/services/CodeAPI.h"

namespace QZ::Lumox {

/// The requests for dungeon heroes. With blockUI, the player waits for the answer.
class CharacterAPI : public CodeAPI {
public:
    using CodeAPI::CodeAPI;

    void Create(const Table& properties, const Table& generalRecord, const CodeHandler& callback);
    void Delete(int32_t characterId, const Action<eResponseCode>& callback);
    void GetAll(const CodeHandler& callback);
    void Open(int32_t characterId, bool blockUI, const CodeHandler& callback);
    void RefillStamina(int32_t characterId, const CodeHandler& callback);
    void Revive(int32_t characterId, const CodeHandler& callback);
    void Update(int32_t characterId, const Table& properties, bool blockUI, const CodeHandler& callback);

    // For developers. They change the current character.
    void DebugSetGold(int32_t characterId, int32_t gold);
    void DebugSetLevel(int32_t characterId, int32_t level, int32_t xp, const Action<>& callback);
};

}  // namespace QZ::Lumox
