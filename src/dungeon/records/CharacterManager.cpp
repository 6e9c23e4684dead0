/*
 * Sends the account's character requests to the server and keeps the replies in two places: a map
 * of previews for the list, and one separate record for the character being played. Requests go
 * through Api(), and their reply handlers check the data before storing it and passing a code to
 * the caller. Server notifications change only the current record, after an id check. Start() must
 * run once the hub has its notification manager, or those changes don't arrive.
 */
#include "dungeon/records/CharacterManager.h"

#include "characters/control/PlayerManager.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "dungeon/hud/modal/UIModalWindow.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/records/ProfileManager.h"
#include "dungeon/services/CharacterAPI.h"
#include "dungeon/services/CharacterNotificationManager.h"
#include "dungeon/services/PlayerManager.h"
#include "dungeon/social/SocialManager.h"
#include "engine/base/Global.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/boot/StateStep.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"
#include "shell/util/text/StringUtils.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;
using namespace QZ::Lumox;

/// Both are created again for each login.
static const StateStep startForAccount(eGameState::Login, "character records", [](const Action<bool>& done) {
    ProfileManager::Initialize().OnLogin();
    CharacterManager::Instance().Start();
    // Reported at once: this step only sets up the managers and doesn't wait for a list of
    // characters.
    done(true);
});

// Returns an object even if the reply holds no character; callers detect that case by a negative
// Id.
static std::shared_ptr<CharacterData> ReadCharacter(const Value& result) {
    return std::make_shared<CharacterData>(Dot::Find("character", result));
}

static void TakeHardCurrency(const Value& result) {
    // Qualified because game::PlayerManager, used below to find the player's scene object, has the
    // same name.
    if (auto* player = Hub::Instance().GetManager<Lumox::PlayerManager>())
        player->UpdateHardCurrencyFromResponse(result);
}

CharacterManager& CharacterManager::Instance() {
    static Global<CharacterManager> manager(Lifetime::Account);
    return *manager;
}

CharacterManager::CharacterManager() {
    // The lambda looks at _currentCharacter whenever it is called, so texts follow a change of
    // character without registering again. With no current character it returns an empty optional.
    StringUtils::GetCurrentCharacter() = {this, [this]() -> std::optional<StringUtils::Character> {
                                              if (!_currentCharacter) return {};
                                              const auto& general = _currentCharacter->GeneralRecord;
                                              return StringUtils::Character{
                                                  general.name, ClassEnumExtensions::ToString(general.characterClass),
                                                  general.gender == eGender::Male};
                                          }};
}

CharacterManager::~CharacterManager() = default;

void CharacterManager::Start() {
    auto* notifications = Hub::Instance().GetManager<CharacterNotificationManager>();
    // Without the notification manager no listener is added, and nothing here tries again later.
    if (!notifications) return;
    notifications->OnSpiritsChanged.Add(this, &CharacterManager::OnSpiritsChanged);
    notifications->OnInventoryChanged.Add(this, &CharacterManager::OnInventoryChanged);
    notifications->OnGoldChanged.Add(this, &CharacterManager::OnGoldChanged);
}

CharacterAPI& CharacterManager::Api() {
    if (!_api) _api = std::make_unique<CharacterAPI>();
    return *_api;
}

// The shared pointer owns the record, while CurrentCharacterRecord() holds only a raw pointer to
// it. Change the two together, through this method, or the raw pointer could outlive its record.
void CharacterManager::SetCurrentCharacter(std::shared_ptr<CharacterRecord> record) {
    _currentCharacter = std::move(record);
    CurrentCharacterRecord() = _currentCharacter.get();
}

void CharacterManager::CreateCharacter(const Table& properties, const Table& generalRecord,
                                       const Action<eResponseCode, CharacterRecord*>& callback) {
    const auto onReply = [this, callback](eResponseCode code, const Value& result) {
        if (code != eResponseCode::Success) return callback(code, nullptr);
        CharacterRecord* record = AddPreview(ReadCharacter(result));
        // A successful reply without a usable character is turned into Unknown, so a caller that
        // gets Success also gets a record.
        callback(record ? code : eResponseCode::Unknown, record);
    };
    Api().Create(properties, generalRecord, {this, onReply});
}

CharacterRecord* CharacterManager::AddPreview(std::shared_ptr<CharacterData> data) {
    if (data->Id < 0) return nullptr;
    auto record = std::make_shared<CharacterRecord>(std::move(data));
    // std::move is only a cast here; the assignment moves the pointer after record->Id was read
    // for the key. A preview with the same id is replaced, so raw pointers to the former one must
    // not be kept.
    return (_characterRecordPreviewMap[record->Id] = std::move(record)).get();
}

void CharacterManager::DeleteCharacter(int32_t characterId, const CodeHandler& callback) {
    const auto onReply = [this, characterId, callback](eResponseCode code) {
        // The preview goes only after the server has agreed. The current character is left alone,
        // even if it has this id.
        if (code == eResponseCode::Success) _characterRecordPreviewMap.erase(characterId);
        callback(code);
    };
    Api().Delete(characterId, {this, onReply});
}

void CharacterManager::GetAllCharacters(const CodeHandler& callback) {
    // The callback of an ignored call is dropped without being called, so a caller must not wait
    // for it.
    if (_isLoading) return;
    _isLoading = true;
    const auto onReply = [this, callback](eResponseCode code, const Value& result) {
        // Cleared before the callback runs, so that the callback may request the list again.
        _isLoading = false;
        if (code == eResponseCode::Success) {
            // The list is replaced as a whole, which removes characters the server no longer has
            // and ends the life of previews nobody else shares. After a failure the former list
            // stays.
            _characterRecordPreviewMap.clear();
            for (const Value& character : Dot::Array("characters", result))
                AddPreview(std::make_shared<CharacterData>(character));
            // Set before the event and the callback, so both see a finished list.
            IsLoaded = true;
            EventManager::Raise(OnCharacterLoadedEvent());
        }
        callback(code);
    };
    Api().GetAll({this, onReply});
}

void CharacterManager::OpenCharacter(int32_t characterId, bool blockUI, const CodeHandler& callback) {
    const auto onReply = [this, characterId, callback](eResponseCode code, const Value& result) {
        // TakeOpened may turn Success into Unknown, so the caller gets the outcome of the loading,
        // not just of the request.
        if (code == eResponseCode::Success) code = TakeOpened(characterId, result);
        callback(code);
    };
    Api().Open(characterId, blockUI, {this, onReply});
}

eResponseCode CharacterManager::TakeOpened(int32_t characterId, const Value& result) {
    auto data = ReadCharacter(result);
    if (data->Id < 0) {
        Debug::LogError("The server has opened character {0}, but sent none; the current one stays", characterId);
        return eResponseCode::Unknown;
    }
    // Opening the current character again refills the same object, so pointers to it and its
    // listeners stay valid. With character 7 current, opening 7 reloads in place, while opening 9
    // makes a new record.
    if (_currentCharacter && _currentCharacter->Id == characterId) {
        _currentCharacter->Load(std::move(data));
    } else {
        // The quests start when the record is loaded, and read the current one.
        auto record = std::make_shared<CharacterRecord>();
        SetCurrentCharacter(record);
        record->Load(std::move(data));
    }
    auto* social = Hub::Instance().GetManager<SocialManager>();
    if (social && !_currentCharacter->PortraitId.empty())
        social->SetPortrait(LoginManager::Instance().LocalUserId().Value(), _currentCharacter->PortraitId,
                            PortraitPriority::High);
    return eResponseCode::Success;
}

void CharacterManager::UpdateCharacter(CharacterRecord& record, bool blockUI, const CodeHandler& callback) {
    Table properties;
    record.Dump(properties);
    // Changes made to the record after the dump aren't part of this request. The handler captures
    // neither the manager nor the record, and ignores the reply's content.
    Api().Update(record.Id, properties, blockUI, [callback](eResponseCode code, const Value&) { callback(code); });
}

void CharacterManager::UpdateCharacterRetry(CharacterRecord& record, bool blockUI, const CodeHandler& callback) {
    // Each Accept starts a new save with the same callback, which is called only at the end: with
    // Success, or with the last error once the player gives up. If the Ref is empty by then,
    // Accept ends like Decline.
    const auto ask = [this, record = Ref(&record), blockUI, callback](eResponseCode code) {
        if (code == eResponseCode::Success) return callback(code);
        UIModalModel question;
        question.textBody = Localizer::GetString("ID_DUNGEON_UPDATE_FAILED");
        question.buttons = {{eModalButtons::Accept, Localizer::GetString("ID_DUNGEON_TRY_AGAIN")},
                            {eModalButtons::Decline, Localizer::GetString("ID_DUNGEON_CANCEL")}};
        question.canAutoBackstack = false;
        question.ShowOverLoadingScreen();
        question.action = {this, [this, record, blockUI, callback, code](eModalButtons pressed) {
                               // Taken off the stack before the next attempt, since another
                               // failure shows a new window.
                               UIStack::Instance()->BackStack();
                               if (pressed == eModalButtons::Accept && record)
                                   UpdateCharacterRetry(*record, blockUI, callback);
                               else callback(code);
                           }};
        // If the window can't be shown, no button will ever be pressed, so the failure is passed
        // on here.
        if (!question.CreateAndShow()) callback(code);
    };
    UpdateCharacter(record, blockUI, {this, ask});
}

void CharacterManager::SaveProperties(CharacterRecord* record) {
    if (record) UpdateCharacter(*record, false, {});
}

void CharacterManager::RefillStamina(const CodeHandler& callback) {
    if (!_currentCharacter) return callback(eResponseCode::CharacterNotFound);
    const auto onReply = [this, callback](eResponseCode code, const Value& result) {
        if (code != eResponseCode::Success) return callback(code);
        TakeHardCurrency(result);
        auto data = ReadCharacter(result);
        // Compared again because another character may have become current while the request was
        // running. Only the raw data is swapped; the record's entries aren't loaded again.
        if (_currentCharacter && data->Id == _currentCharacter->Id)
            _currentCharacter->LumoxCharacterData = std::move(data);
        // Raised before the callback, and also if the current character has changed in the
        // meantime.
        OnStaminaRefilled();
        callback(code);
    };
    Api().RefillStamina(_currentCharacter->Id, {this, onReply});
}

void CharacterManager::Revive(const CodeHandler& callback) {
    if (!_currentCharacter) return callback(eResponseCode::CharacterNotFound);
    Api().Revive(_currentCharacter->Id, [callback](eResponseCode code, const Value& result) {
        if (code == eResponseCode::Success) TakeHardCurrency(result);
        callback(code);
    });
}

CharacterRecord* CharacterManager::GetCharacterRecordPreview(int32_t characterId) const {
    const auto found = _characterRecordPreviewMap.find(characterId);
    return found == _characterRecordPreviewMap.end() ? nullptr : found->second.get();
}

// The ids come in ascending order, as the map is sorted by key.
std::vector<int32_t> CharacterManager::GetCharacterIdList() const {
    std::vector<int32_t> ids;
    for (const auto& [id, record] : _characterRecordPreviewMap) ids.push_back(id);
    return ids;
}

bool CharacterManager::IsCurrent(int32_t characterId) const {
    // The raw data is tested too, because a new record becomes current before it is loaded, and
    // OnGoldChanged writes through that pointer.
    return _currentCharacter && _currentCharacter->LumoxCharacterData && _currentCharacter->Id == characterId;
}

bool CharacterManager::IsForCurrent(int32_t characterId) const {
    constexpr int32_t kNoId = -1;
    // With character 7 current and loaded, both -1 and 7 pass and 8 doesn't. For -1 the raw data
    // isn't tested, so callers must not rely on LumoxCharacterData.
    return characterId == kNoId ? _currentCharacter != nullptr : IsCurrent(characterId);
}

void CharacterManager::OnGoldChanged(const GoldChangedData& data) {
    if (IsCurrent(data.CharacterId)) _currentCharacter->LumoxCharacterData->SetGold(data.NewGold);
}

// A message without the record would empty the player's bag.

void CharacterManager::OnSpiritsChanged(const SpiritsChangedData& data) {
    if (IsForCurrent(data.CharacterId) && data.NewSpiritsRecord)
        _currentCharacter->SpiritsRecord.Load(*data.NewSpiritsRecord);
}

void CharacterManager::OnInventoryChanged(const InventoryChangedData& data) {
    if (!IsForCurrent(data.CharacterId) || !data.NewInventoryRecord) return;
    SecureCharacterRecordEntryEquipment& equipment = _currentCharacter->EquipmentRecord;
    // Both lists are copied before Load puts the server's state in their place.
    const ItemList formerNewItems = equipment.newItems;
    const auto worn = equipment.equipmentIDs;
    equipment.Load(*data.NewInventoryRecord);

    // The loot of a running dungeon isn't reported to the server until its end.
    const SceneObject* player = game::PlayerManager::LocalPlayerGameObject();
    auto* inventory = player ? player->Get<InventoryComponent>() : nullptr;
    // The local items can be restored only through an inventory that works on this very record;
    // otherwise the server's version stands as loaded.
    if (!inventory || inventory->Record() != _currentCharacter.get()) return;
    // The loot has to be back before PutOn, since a worn id may belong to one of these items.
    for (const auto& item : formerNewItems) {
        if (item->IsNew) inventory->AddItemToInventory(item);
    }
    // Nor is what the hero has put on or taken off since the last save.
    inventory->PutOn(worn);
}

}  // namespace game
