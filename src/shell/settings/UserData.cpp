/*
 * Loads and saves the player's settings through one list. ForEachPref() names the key, field and
 * default of each setting and is run with a Reader to load or a Writer to save, whose overloads
 * choose the stored form by the field's type. Duel requests are apart from this: they stand in the
 * player's data cache and are passed on through a delegate. DeserializePrefs() has to run before
 * SerializePrefs(), or the initial values of the fields replace what is stored.
 */
#include "shell/settings/UserData.h"

#include "content/texts/Languages.h"
#include "core/bytes/Hash.h"
#include "core/json/JSON.h"
#include "core/util/Version.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/device/Folders.h"
#include "engine/device/Settings.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/login/Device.h"

#include <algorithm>

namespace game {

using QZ::Language;

namespace {

/// Without characters that are easily confused.
constexpr std::string_view kDefaultNameChars = "0123456789ABCDEFGHJKLMNPQRSTUVWXYZabdefghijmnqrtuy";

// Each place becomes a text, as in {"bag":"(1.0, -2.5, 0.0)"}, which Read() takes apart again.
std::string Write(const UserData::Places& places) {
    Table texts;
    for (const auto& [name, place] : places) texts.Set(name, ToText(place));
    return QZ::JSON::Stringify(texts).value();
}

// Replaces places of the same name and adds new ones; others that are already in the map stay.
void Read(std::string_view json, UserData::Places& places) {
    const Value parsed = QZ::JSON::ParseOrNone(json, "the saved places of screens");
    auto* texts = parsed.As<Table>();
    if (!texts) return;
    for (const auto& [name, value] : *texts) {
        const std::string text = value.ToText();
        // Shorter text has no pair of brackets to cut off, and size() - 2 would wrap around below.
        if (text.size() < 2) continue;
        const std::vector<std::string> parts = Split(text.substr(1, text.size() - 2), ',');
        if (parts.size() != 3) continue;
        // A part that isn't a number becomes 0, while a wrong count of parts drops the whole
        // entry.
        places[name] = {ParseFloat(Trim(parts[0])).value_or(0), ParseFloat(Trim(parts[1])).value_or(0),
                        ParseFloat(Trim(parts[2])).value_or(0)};
    }
}

/// Reads one setting of each type.
struct Reader {
    const Settings& settings;

    void operator()(std::string_view key, bool& field, bool missing) const {
        // Only a stored 1 is true: a 2 reads as false.
        field = settings.GetInt(key, missing) == 1;
    }
    void operator()(std::string_view key, int32_t& field, int32_t missing) const {
        field = settings.GetInt(key, missing);
    }
    void operator()(std::string_view key, float& field, float missing) const {
        field = settings.GetFloat(key, missing);
    }
    void operator()(std::string_view key, std::string& field, std::string_view missing) const {
        field = settings.GetText(key, missing);
    }
    void operator()(std::string_view key, UserData::Places& field, std::string_view) const {
        Read(settings.GetText(key), field);
    }
    void operator()(std::string_view key, Language& field, Language missing) const {
        // A language that is already set wins over the stored one, so loading again can't undo the
        // player's choice. The check below covers both cases: what isn't in SupportLanguage
        // becomes English.
        if (field == Language::Unknown) field = Language(settings.GetInt(key, int32_t(missing)));
        if (std::ranges::find(QZ::Localizer::SupportLanguage, field) == std::end(QZ::Localizer::SupportLanguage))
            field = Language::English;
    }
};

// Takes the same three arguments as Reader, so that one list serves both, and ignores the default.
struct Writer {
    Settings& settings;

    // Booleans come here too, since bool is promoted to int rather than converted to float. They
    // are stored as 0 or 1.
    void operator()(std::string_view key, int32_t field, int32_t) const { settings.SetInt(key, field); }
    void operator()(std::string_view key, float field, float) const { settings.SetFloat(key, field); }
    void operator()(std::string_view key, const std::string& field, std::string_view) const {
        settings.SetText(key, field);
    }
    void operator()(std::string_view key, const UserData::Places& field, std::string_view) const {
        settings.SetText(key, Write(field));
    }
    void operator()(std::string_view key, Language field, Language) const { settings.SetInt(key, int32_t(field)); }
};

}  // namespace

UserData& UserData::Instance() {
    static Global<UserData> data;
    return *data;
}

// The keys are the stored format: renaming one loses what players have saved under it, even where
// it differs from the field, as StoreRefresh_12_18 does. When a key is missing, the default given
// here applies and not the initialiser in the class: PlayerNum begins as 0 but loads as -1. Data
// is const when saving.
template <class Data, class Pref>
void UserData::ForEachPref(Data& data, const Pref& pref) {
    pref("AudioEnabled", data.AudioEnabled, true);
    pref("BGMusicEnabled", data.BGMusicEnabled, true);
    pref("VigorRecoverFull", data.VigorRecoverFullNotification, true);
    pref("SkillCameraRotate", data.SkillCameraRotateEnabled, true);
    pref("StoreRefresh_12_18", data.StoreRefreshNotification, true);
    pref("ReceiveVigor_12_18", data.ReceiveVigorNotification, true);
    pref("ActivityOpen", data.ActivityOpenNotification, true);
    pref("AllianceBattleOpen", data.AllianceBattleOpenNotification, true);
    pref("ReceiveEarningNotification", data.ReceiveEarningNotification, true);
    pref("equipChargeNotification", data.EquipChargeNotification, true);
    pref("SettingPlayerNum", data.PlayerNum, -1);
    pref("PlayerName", data.PlayerName, GenerateDefaultUsername("Guest"));
    pref("LatestCharacterId", data.LatestCharacterId, 0);
    pref("MusicVolume", data.MusicVolume, 1.f);
    pref("SFXVolume", data.SFXVolume, 1.f);
    pref("AmbienceVolume", data.AmbienceVolume, 1.f);
    pref("IsMusicMute", data.IsMusicMute, false);
    pref("IsSfxMute", data.IsSfxMute, false);
    pref("IsAmbienceMute", data.IsAmbienceMute, false);
    pref("CustomDataVersion", data.CustomDataVersion, "");
    pref("TutorialCompleteForStatTracking", data.TutorialCompleteForStatTracking, false);
    pref("MotionEnabled", data.MotionEnabled, true);
    pref("PreferServerAccount", data.PreferServerAccount, false);
    pref("PreferLocalAccount", data.PreferLocalAccount, false);
    pref("Locale", data.Locale, QZ::Localizer::GetSystemDefaultLanguage(Language::English));
    pref("InitedVersion", data.InitedVersion, "");
    pref("DefaultUIPosDic", data.DefaultUIPosDic, "");
    pref("PersonalUIPosDic", data.PersonalUIPosDic, "");
}

void UserData::DeserializePrefs() {
    ForEachPref(*this, Reader{GetSettings()});
}

void UserData::SerializePrefs() const {
    ForEachPref(*this, Writer{GetSettings()});
}

void UserData::ClearPreferences() {
    // The fields in memory keep their values, so a later SerializePrefs() stores them again.
    GetSettings().DeleteAll();
    QZ::Lumox::Device::NewUniqueIdentifier();
}

bool UserData::PkRequestEnabled() const {
    bool isEnabled = false;
    if (!DataLookupsCache::Instance().SearchDataByID(SettingPath, isEnabled))
        LogError("search data settingTag.receivePkRequest fail");
    return isEnabled;
}

void UserData::SetPkRequestEnabled(bool value) {
    // Caching comes first and doesn't depend on the delegate, so PkRequestEnabled() gives the new
    // value at once.
    DataLookupsCache::Instance().CacheData(SettingPath, value);
    if (savePkRequest) savePkRequest(value);
    else LogWarning("The server isn't told about duel requests: there is no social manager");
}

std::string UserData::GenerateDefaultUsername(std::string_view prefix) {
    // The hash is written in base 51, the number of allowed characters: 100 is 1 * 51 + 49 and
    // gives "1u". Being unsigned, it always leaves a remainder that is a valid index, and 32 bits
    // need at most six digits.
    auto number = uint32_t(QZ::Hash::StringHash(QZ::Version::GetUDID()));
    std::string digits;
    // Runs at least once, so that 0 gives "0" and not a bare prefix.
    do {
        digits.insert(digits.begin(), kDefaultNameChars[number % kDefaultNameChars.size()]);
        number /= kDefaultNameChars.size();
    } while (number > 0);
    return std::string(prefix) + digits;
}

std::string UserData::localAssetAddress() {
    return "file://" + (GetFolders().packaged / "AssetBundles").string();
}

}  // namespace game
