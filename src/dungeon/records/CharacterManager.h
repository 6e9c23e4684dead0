#pragma once

#include "dungeon/records/CharacterRecord.h"
#include "service/ResponseCode.h"

namespace QZ::Lumox {
class CharacterAPI;
struct GoldChangedData;
struct InventoryChangedData;
struct SpiritsChangedData;
}  // namespace QZ::Lumox

namespace game {

/// Lists, creates, deletes and opens the account's dungeon heroes. The current character is the one that is being
/// played; there is none until the overworld opens one.
class CharacterManager : public Tracked {
public:
    using eResponseCode = QZ::Lumox::eResponseCode;
    using CodeHandler = QZ::Action<eResponseCode>;

    static CharacterManager& Instance();
    CharacterManager();
    ~CharacterManager() override;

    /// Adds listeners for the server's changes of the current character.
    void Start();

    /// Raised after stamina was bought.
    QZ::Action<> OnStaminaRefilled;
    /// True after the first list of characters.
    bool IsLoaded = false;

    /// Null outside the dungeon world.
    CharacterRecord* CurrentCharacter() const { return _currentCharacter.get(); }
    /// The current character's gender; male if there is none.
    eGender GetCurrentGender() const { return _currentCharacter ? _currentCharacter->GetGender() : eGender::Male; }
    void SetCurrentCharacter(std::shared_ptr<CharacterRecord> record);
    void ResetCurrentCharacter() { SetCurrentCharacter(nullptr); }

    void CreateCharacter(const Table& properties, const Table& generalRecord,
                         const QZ::Action<eResponseCode, CharacterRecord*>& callback);
    void DeleteCharacter(int32_t characterId, const CodeHandler& callback);
    /// Ignored while another request for the list is running.
    void GetAllCharacters(const CodeHandler& callback);
    void OpenCharacter(int32_t characterId, bool blockUI, const CodeHandler& callback);
    /// Saves the entries that the client may write.
    void UpdateCharacter(CharacterRecord& record, bool blockUI, const CodeHandler& callback);
    /// Asks the player whether to try again after a failure.
    void UpdateCharacterRetry(CharacterRecord& record, bool blockUI, const CodeHandler& callback);
    /// Saves without waiting for the outcome.
    void SaveProperties(CharacterRecord* record);
    void RefillStamina(const CodeHandler& callback);
    void Revive(const CodeHandler& callback);

    /// The record from the list of characters, or null. The current character has a separate record.
    CharacterRecord* GetCharacterRecordPreview(int32_t characterId) const;
    std::vector<int32_t> GetCharacterIdList() const;

private:
    QZ::Lumox::CharacterAPI& Api();
    /// Null if the data is no character.
    CharacterRecord* AddPreview(std::shared_ptr<QZ::Lumox::CharacterData> data);
    eResponseCode TakeOpened(int32_t characterId, const Value& result);
    /// True if the character is being played, and loaded.
    bool IsCurrent(int32_t characterId) const;
    /// The same for messages that may leave the id out: they are for the current character.
    bool IsForCurrent(int32_t characterId) const;
    void OnGoldChanged(const QZ::Lumox::GoldChangedData& data);
    void OnSpiritsChanged(const QZ::Lumox::SpiritsChangedData& data);
    void OnInventoryChanged(const QZ::Lumox::InventoryChangedData& data);

    std::unique_ptr<QZ::Lumox::CharacterAPI> _api;
    std::map<int32_t, std::shared_ptr<CharacterRecord>> _characterRecordPreviewMap;
    std::shared_ptr<CharacterRecord> _currentCharacter;
    bool _isLoading = false;
};

}  // namespace game
