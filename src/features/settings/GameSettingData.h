#pragma once

#include <array>
#include <string>
#include <vector>

namespace game {

/// The notification settings, which are stored under their own keys, separately from those of UserData.
class GameSettingData {
public:
    struct NotificationKey {
        static constexpr const char* Sound = "Sound";
        static constexpr const char* VigorRecoverFull = "VigorRecoverFull";
        static constexpr const char* ArenaAttacked = "ArenaAttacked";
        static constexpr const char* NewMail = "NewMail";
        static constexpr const char* PkRequest = "PkRequest";
        static constexpr const char* SkillCameraRotate = "SkillCameraRotate";
        static constexpr const char* StoreRefresh_12_18 = "StoreRefresh_12_18";
        static constexpr const char* ReceiveVigor_12_18 = "ReceiveVigor_12_18";
        static constexpr const char* ActivityOpen = "ActivityOpen";
        static constexpr const char* AllianceBattleOpen = "AllianceBattleOpen";
    };

    struct NotificationNode {
        /// Reads the hours from a key such as "StoreRefresh_12_18".
        NotificationNode(std::string key, std::string showName);
        /// Also saves the setting.
        void SetIsSelect(bool value);

        std::string Key;
        /// The id of the setting's text.
        std::string ShowName;
        bool IsSelect = false;
        bool IsTimeValid = false;
        int Hour = -1;
        int Hour2 = -1;
        int Minute = 0;
    };

    static constexpr const char* Key_Prefix = "Setting.Notification";
    static constexpr const char* PlayerNumKey = "yqxz.playerNum";
    /// The keys and text ids, in the order of the rows on the settings screen.
    static constexpr std::array<std::pair<const char*, const char*>, 8> NotificationKeyDic{{
        {NotificationKey::Sound, "ID_SOUND"},
        {NotificationKey::VigorRecoverFull, "ID_NOTIFACATION_VIGOR_RECOVER_FULL"},
        {NotificationKey::PkRequest, "ID_SETTING_RECEIVE_PK_REQUEST"},
        {NotificationKey::SkillCameraRotate, "ID_SETTING_SKILL_CAMERA_ROTATE"},
        {NotificationKey::StoreRefresh_12_18, "ID_NOTIFACATION_STORE_REFRESH"},
        {NotificationKey::ReceiveVigor_12_18, "ID_NOTIFACATION_RECEIVE_VIGOR"},
        {NotificationKey::ActivityOpen, "ID_ACTIVITY_OPEN"},
        {NotificationKey::AllianceBattleOpen, "ID_ALLIANCE_BATTLE_OPEN"},
    }};

    static std::vector<NotificationNode>& NotificationList();
    /// Reloads NotificationList.
    static void ParseNotificatios();
    static bool GetValue(const std::string& key);
    static void SaveKey(const std::string& key, bool on);

    static bool ReceivePkRequest();
    /// Only changes the local copy of the player's data; SaveKey also sends the change to the server.
    static void SetReceivePkRequest(bool value);
    static int PlayerNum();
    static void SetPlayerNum(int value);
};

}  // namespace game
