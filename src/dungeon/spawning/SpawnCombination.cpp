/*
 * Keeps a spawner's enemies as two parallel lists, models and server data, and turns the models
 * into a stream of ids for peers. AddCharacter is where both lists grow, by one entry each, so a
 * bounds check against Length holds for either. The server's data stay out of the stream, so a
 * group that was read from one has null data throughout.
 */
#include "dungeon/spawning/SpawnCombination.h"

#include "characters/data/Catalogs.h"
#include "core/bytes/BitStream.h"
#include "realtime/replication/Serializable.h"

namespace game {

static const QZ::Replication::RegisterSerializable<SpawnCombination> wireType(
    QZ::Replication::TypeCode::SpawnCombination);

CharacterModel* SpawnCombination::GetCharacter(int32_t index) const {
    return index >= 0 && index < Length() ? _characters[index].Get() : nullptr;
}

SpawnCombination::ServerData SpawnCombination::GetCharacterData(int32_t index) const {
    return index >= 0 && index < Length() ? _serverData[index] : nullptr;
}

std::vector<CharacterModel*> SpawnCombination::GetCharacters() const {
    std::vector<CharacterModel*> characters;
    for (const auto& character : _characters) characters.push_back(character.Get());
    return characters;
}

void SpawnCombination::AddCharacter(CharacterModel* character, ServerData serverCharacter) {
    _characters.emplace_back(character);
    _serverData.push_back(std::move(serverCharacter));
}

void SpawnCombination::Serialize(QZ::BitStream& stream) {
    int32_t count = Length();
    stream.Serialize(count);
    if (stream.isWriting()) {
        for (const auto& character : _characters) {
            // An empty entry is written as InvalidModelID instead of being skipped, so the count
            // and the order of the others hold.
            int32_t id = character ? character->GetId() : CharacterCatalog::InvalidModelID;
            stream.Serialize(id);
        }
        return;
    }
    // The count comes from a peer, so nothing is sized by it: reading throws at the end of the bytes.
    *this = {};
    // A negative count reads nothing and leaves the group empty.
    for (int32_t i = 0; i < count; ++i) {
        int32_t id = 0;
        stream.Serialize(id);
        AddCharacter(CharacterCatalog::Instance().GetModel(id));
    }
}

}  // namespace game
