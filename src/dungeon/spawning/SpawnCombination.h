#pragma once

#include "dungeon/services/SocketData.h"
#include "engine/base/Ref.h"

#include <memory>

namespace game {

class CharacterModel;

/// The enemies of a spawner, in the order in which they appear.
class SpawnCombination {
public:
    /// The enemy's experience and drops, as the server has decided. Null for a group that was created on this client.
    using ServerData = std::shared_ptr<QZ::Lumox::SocketData::CharacterData>;

    int32_t Length() const { return static_cast<int32_t>(_characters.size()); }
    /// Null for an empty entry and for an invalid index.
    CharacterModel* GetCharacter(int32_t index) const;
    ServerData GetCharacterData(int32_t index) const;
    std::vector<CharacterModel*> GetCharacters() const;
    void AddCharacter(CharacterModel* character, ServerData serverCharacter = {});

    /// The format for sending the group to peers: only the models' ids.
    void Serialize(QZ::BitStream& stream);

private:
    std::vector<Ref<CharacterModel>> _characters;
    /// Has the same length as the list of characters.
    std::vector<ServerData> _serverData;
};

}  // namespace game
