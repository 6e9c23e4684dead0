#pragma once

#include "dungeon/services/CodeAPI.h"
#include "engine/base/Ref.h"

namespace game {
class CharacterRecord;
}

namespace QZ::Lumox {

/// Base of the requests that change the current character. Replies belong to the character that asked, even if another
/// one is played by then.
class CurrentCharacterAPI : public CodeAPI {
public:
    using CodeAPI::CodeAPI;

protected:
    using Character = Ref<game::CharacterRecord>;

    /// The current character. If it has another id, logs an error and returns null.
    static Character Find(int32_t characterId, std::string_view whatFailed);

    /// The character's gold, for replies without "gold".
    static int32_t GoldOf(const Character& character);

    /// Calls back with the new number of slots and the hard currency. `slots` is the number in the server's reply.
    static void FinishBuyingSlots(std::string_view what, int32_t slots, const Value& result,
                                  const Action<eResponseCode, int32_t, int32_t>& callback);
};

}  // namespace QZ::Lumox
