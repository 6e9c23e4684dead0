/*
 * Sends the requests for heroes and passes the answers to the callers' callbacks. Methods differ
 * in their path, their fields and whether WhileBusy wraps the callback to show the spinner. The
 * two debug methods also write the answer into the current character.
 */
#include "dungeon/services/CharacterAPI.h"

#include "core/json/Dot.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/services/BusyRequest.h"

namespace QZ::Lumox {

void CharacterAPI::Create(const Table& properties, const Table& generalRecord, const CodeHandler& callback) {
    // Create, RefillStamina and Revive use PostOnceForCode, while Open and Update use PostForCode.
    PostOnceForCode("/character/create", {{"properties", properties}, {"generalRecord", generalRecord}},
                    WhileBusy(callback));
}

void CharacterAPI::Delete(int32_t characterId, const Action<eResponseCode>& callback) {
    // The caller learns the response code but not the content of the answer.
    PostForCode("/character/delete", {{"characterId", characterId}},
                [callback](eResponseCode code, const Value&) { callback(code); });
}

void CharacterAPI::GetAll(const CodeHandler& callback) {
    GetForCode("/character/getAll", {}, callback);
}

void CharacterAPI::Open(int32_t characterId, bool blockUI, const CodeHandler& callback) {
    // Without blockUI the callback is passed on unwrapped, and no spinner appears.
    PostForCode("/character/open", {{"characterId", characterId}}, blockUI ? WhileBusy(callback) : callback);
}

void CharacterAPI::RefillStamina(int32_t characterId, const CodeHandler& callback) {
    PostOnceForCode("/character/refillStamina", {{"characterId", characterId}}, WhileBusy(callback));
}

void CharacterAPI::Revive(int32_t characterId, const CodeHandler& callback) {
    PostOnceForCode("/character/revive", {{"characterId", characterId}}, WhileBusy(callback));
}

void CharacterAPI::Update(int32_t characterId, const Table& properties, bool blockUI, const CodeHandler& callback) {
    PostForCode("/character/update", {{"characterId", characterId}, {"properties", properties}},
                blockUI ? WhileBusy(callback) : callback);
}

void CharacterAPI::DebugSetGold(int32_t characterId, int32_t gold) {
    PostForCode("/character/debugSetGold", {{"characterId", characterId}, {"gold", gold}},
                [](eResponseCode, const Value& result) {
                    // Looked up when the answer arrives, not when the request is sent, so there
                    // may be no character by then.
                    const game::CharacterRecord* character = game::CharacterManager::Instance().CurrentCharacter();
                    // An answer without gold changes nothing. Otherwise the default of 0 below
                    // would empty the purse.
                    if (!character || !character->LumoxCharacterData || !Dot::Find("gold", result)) return;
                    character->LumoxCharacterData->SetGold(Dot::Integer("gold", result, 0));
                });
}

void CharacterAPI::DebugSetLevel(int32_t characterId, int32_t level, int32_t xp, const Action<>& callback) {
    PostForCode("/character/debugSetLevel", {{"characterId", characterId}, {"level", level}, {"xp", xp}},
                [callback](eResponseCode, const Value& result) {
                    game::CharacterRecord* character = game::CharacterManager::Instance().CurrentCharacter();
                    // The level decides for both values: with level 5 and no xp in the answer, the
                    // hero gets level 5 and 0 xp.
                    if (character && Dot::Find("level", result)) {
                        character->GeneralRecord.level = Dot::Integer("level", result, 0);
                        character->GeneralRecord.xp = Dot::Integer("xp", result, 0);
                    }
                    // Runs even if nothing was changed, so the caller can't tell from it whether
                    // the request succeeded.
                    callback();
                });
}

}  // namespace QZ::Lumox
