/*
 * Reads and writes the notification settings by key and keeps a list of them for display. GetValue
 * and SaveKey send the sound and duel keys to UserData and the others to the device settings under
 * a prefix. The nodes of the list go through the same two methods, so a rebuilt list shows what
 * was saved.
 */
#include "features/settings/GameSettingData.h"

#include "engine/audio/Sounds.h"
#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/device/Settings.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/settings/UserData.h"

namespace game {

GameSettingData::NotificationNode::NotificationNode(std::string key, std::string showName)
    : Key(std::move(key)), ShowName(std::move(showName)), IsSelect(GetValue(Key)) {
    // "StoreRefresh_12_18" gives the hours 12 and 18. "Sound" has a single part, so its time is
    // invalid and its hours stay -1.
    const std::vector<std::string> parts = Split(Key, '_');
    IsTimeValid = parts.size() >= 2;
    if (parts.size() >= 2) Hour = ParseInt32(parts[1]).value_or(-1);
    if (parts.size() >= 3) Hour2 = ParseInt32(parts[2]).value_or(-1);
}

void GameSettingData::NotificationNode::SetIsSelect(bool value) {
    IsSelect = value;
    SaveKey(Key, value);
}

std::vector<GameSettingData::NotificationNode>& GameSettingData::NotificationList() {
    static Global<std::vector<NotificationNode>> list(Lifetime::Account);
    return *list;
}

void GameSettingData::ParseNotificatios() {
    // The nodes are built anew, so references into the list don't outlive this call.
    NotificationList().clear();
    for (const auto& [key, textId] : NotificationKeyDic) NotificationList().emplace_back(key, textId);
}

bool GameSettingData::GetValue(const std::string& key) {
    if (key == NotificationKey::Sound) return UserData::Instance().AudioEnabled;
    if (key == NotificationKey::PkRequest) return ReceivePkRequest();
    // A key that was never saved counts as on. SaveKey writes -1 for off, which fails this test.
    return GetSettings().GetInt(Key_Prefix + key, 1) > 0;
}

static void SaveSound(bool on) {
    UserData::Instance().AudioEnabled = on;
    GetSettings().SetInt("AudioEnabled", on ? 1 : 0);
    SetMasterVolume(on ? 1 : 0);
}

void GameSettingData::SaveKey(const std::string& key, bool on) {
    if (key == NotificationKey::Sound) return SaveSound(on);
    if (key != NotificationKey::PkRequest) return GetSettings().SetInt(Key_Prefix + key, on ? 1 : -1);
    // An unchanged value isn't sent again.
    if (on != ReceivePkRequest()) UserData::Instance().SetPkRequestEnabled(on);
}

bool GameSettingData::ReceivePkRequest() {
    return UserData::Instance().PkRequestEnabled();
}

void GameSettingData::SetReceivePkRequest(bool value) {
    DataLookupsCache::Instance().CacheData(UserData::SettingPath, value);
}

int GameSettingData::PlayerNum() {
    return GetSettings().GetInt(PlayerNumKey, -1);
}

void GameSettingData::SetPlayerNum(int value) {
    GetSettings().SetInt(PlayerNumKey, value);
}

}  // namespace game
