#pragma once

#include "core/Names.h"
#include "core/util/Symbols.h"
#include "engine/base/Delegate.h"
#include "engine/base/maths/Maths.h"

#include <map>
#include <string>
#include <string_view>

namespace game {

/// The player's settings on this device. They are read at the start of the program and saved as a whole:
///
///     UserData::Instance().MusicVolume = 0.5f;
///     UserData::Instance().SerializePrefs();
class UserData {
public:
    static UserData& Instance();

    // Sound

    bool AudioEnabled = true;
    bool BGMusicEnabled = true;
    float MusicVolume = 1;
    float SFXVolume = 1;
    float AmbienceVolume = 1;
    bool IsMusicMute = false;
    bool IsSfxMute = false;
    bool IsAmbienceMute = false;

    // What the player wants to be reminded of

    bool VigorRecoverFullNotification = true;
    bool StoreRefreshNotification = true;
    bool ReceiveVigorNotification = true;
    bool ActivityOpenNotification = true;
    bool AllianceBattleOpenNotification = true;
    bool ReceiveEarningNotification = true;
    bool EquipChargeNotification = true;

    // Picture

    /// The camera turns during skills.
    bool SkillCameraRotateEnabled = true;
    /// Pictures follow the movements of the device.
    bool MotionEnabled = true;
    /// How many other players are shown on the main land; -1 until the player has chosen.
    int32_t PlayerNum = 0;

    // Who plays

    std::string PlayerName = "GuestPlayer";
    int32_t LatestCharacterId = 0;
    QZ::Language Locale = QZ::Language::Unknown;
    bool PreferServerAccount = false;
    bool PreferLocalAccount = false;
    bool TutorialCompleteForStatTracking = false;

    std::string CustomDataVersion;
    /// The full version of the client that has installed its packaged content.
    std::string InitedVersion;

    using Places = std::map<std::string, Vec3>;
    Places DefaultUIPosDic;
    Places PersonalUIPosDic;

    /// Reads all settings from the device. A language that was chosen since the start is kept.
    void DeserializePrefs();
    void SerializePrefs() const;
    /// Deletes all settings on the device, also those of other classes, and gives the device a new id.
    static void ClearPreferences();

    /// True if others may challenge the player to a duel. It is saved on the server, so it applies to all devices.
    static constexpr std::string_view SettingPath = "SettingTag.receivePkRequest";
    bool PkRequestEnabled() const;
    void SetPkRequestEnabled(bool value);
    /// Tells the server; the social manager fills it in.
    Delegate<void(bool)> savePkRequest;

    /// The prefix followed by digits, which are always the same on this device.
    static std::string GenerateDefaultUsername(std::string_view prefix);

    /// The address of the bundles that are packaged with the program.
    static std::string localAssetAddress();

private:
    /// Calls pref(key, field, value of a missing key) for each setting, in the order in which they are stored.
    template <class Data, class Pref>
    static void ForEachPref(Data& data, const Pref& pref);
};

}  // namespace game
