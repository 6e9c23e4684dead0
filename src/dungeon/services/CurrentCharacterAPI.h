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

    /// The current character; null, and an error line, if it isn't the one that is meant.
    static Character Find(int32_t characterId, std::string_view whatFailed);

    /// What a reply without "gold" leaves the character with.
    static int32_t GoldOf(const Character& character);

    /// Tells the new number of slots and the hard currency. slots is what the server has answered.
    static void FinishBuyingSlots(std::string_view what, int32_t slots, const Value& result,
                                  const Action<eResponseCode, int32_t, int32_t>& callback);
};

}  // namespace QZ::Lumox
