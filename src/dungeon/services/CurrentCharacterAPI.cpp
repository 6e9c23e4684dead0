/*
 * Holds the steps that the requests for the current character share: the check before sending, the
 * gold to fall back on, and the end of a slot purchase.
 */
#include "dungeon/services/CurrentCharacterAPI.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/ProfileManager.h"
#include "shell/util/development/DebugSystem.h"

namespace QZ::Lumox {

// `whatFailed` completes the logged sentence, as in "Cannot sell items on a character you are not
// currently playing".
CurrentCharacterAPI::Character CurrentCharacterAPI::Find(int32_t characterId, std::string_view whatFailed) {
    game::CharacterRecord* current = game::CharacterManager::Instance().CurrentCharacter();
    if (current && current->Id == characterId) return current;
    Debug::LogError("Cannot {0} on a character you are not currently playing", whatFailed);
    return nullptr;
}

int32_t CurrentCharacterAPI::GoldOf(const Character& character) {
    // A character without loaded data counts as having 0 gold.
    return character && character->LumoxCharacterData ? character->LumoxCharacterData->Gold() : 0;
}

void CurrentCharacterAPI::FinishBuyingSlots(std::string_view what, int32_t slots, const Value& result,
                                            const Action<eResponseCode, int32_t, int32_t>& callback) {
    game::ProfileManager& profile = game::ProfileManager::Instance();
    // A reply without the amount leaves the profile's currency as it is. The profile is updated
    // before the callback, which can therefore read it.
    const int32_t hardCurrency = Dot::Integer("hardCurrency", result, profile.HardCurrency());
    profile.SetHardCurrency(hardCurrency);
    game::DebugSystem::Log(Format("{0} slots: {1}", what, slots));
    game::DebugSystem::Log(Format("Hard currency: {0}", hardCurrency));
    callback(eResponseCode::Success, slots, hardCurrency);
}

}  // namespace QZ::Lumox
