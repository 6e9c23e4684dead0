#include "core/util/Version.h"

#include "core/bytes/Crypto.h"
#include "core/bytes/Encoding.h"
#include "core/util/Symbols.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Global.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/device/Folders.h"
#include "engine/device/Machine.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <cctype>
#include <optional>

namespace QZ::Version {

namespace {

struct Facts {
    std::string version;
    std::string changeList = "0";
    std::optional<int32_t> timeZoneOffset;
    std::string id;
};
Global<Facts> facts;

}  // namespace

std::string GetVersion() {
    if (facts->version.empty()) RefreshVersionInfo();
    return facts->version;
}

std::string GetFullVersion() {
    return GetVersion() + "." + facts->changeList;
}

int32_t GetChangeList() {
    GetVersion();
    return ParseInt32(facts->changeList).value_or(0);
}

/// Between the dots of the packaged text; none when it is missing.
static std::vector<std::string> ReadParts() {
    auto* asset = LoadAsset<TextAsset>("version");
    if (!asset) return {};
    const std::string text = asset->text.substr(0, asset->text.find_last_not_of("\r\n") + 1);
    DestroyNow(asset);
    return Split(text, '.');
}

void RefreshVersionInfo() {
    const std::vector<std::string> parts = ReadParts();
    if (parts.size() < 3) {
        facts->version = "0.0.0.0";
        return LogError("Could not load version text file. Defaulting to 0.0.0.0");
    }
    facts->version = parts[0] + "." + parts[1] + "." + parts[2];
    facts->changeList = parts.back();
}

std::string GetLocale() {
    return GetLanguageCode() + "_" + GetCountryCode();
}

static Language GetLanguage() {
    const std::string& locale = GetMachine().locale;
    const std::string language = locale.substr(0, locale.find('_'));
    if (language == "zh") {
        constexpr std::string_view traditional[] = {"zh_TW",      "zh_HK",      "zh_MO",      "zh_Hant",
                                                    "zh_Hant_TW", "zh_Hant_HK", "zh_Hant_MO", "zh_rTW"};
        return std::ranges::count(traditional, locale) ? Language::ChineseTraditional : Language::ChineseSimplified;
    }
    for (auto& [code, known] : Symbols::LanguageCode) {
        // Malay is a player's choice only.
        if (code == language && known != Language::Malay) return known;
    }
    return Language::English;
}

std::string GetLanguageCode() {
    return Symbols::GetCode(GetLanguage());
}

std::string GetCountryCode() {
    const std::string& locale = GetMachine().locale;
    const size_t country = locale.rfind('_');
    return country == locale.npos ? "" : locale.substr(country + 1);
}

int32_t GetTimeZoneOffset() {
    if (!facts->timeZoneOffset) {
        const DateTime now = DateTime::UtcNow();
        facts->timeZoneOffset = static_cast<int32_t>((now.ToLocal() - now).TotalSeconds());
    }
    return *facts->timeZoneOffset;
}

/// A disk fault can leave anything in the file, such as zeros. Devices that took them for their id would share an
/// account.
static bool IsDeviceId(const std::string& text) {
    return text.size() == 32 && std::ranges::all_of(text, [](unsigned char digit) { return std::isxdigit(digit); });
}

/// Accounts hang on this, so it is neither the system's own id, which every program and person on the machine can read,
/// nor a setting, which the next version of the game may delete.
std::string GetUDID() {
    if (!facts->id.empty()) return facts->id;
    const std::filesystem::path file = GetFolders().persistent / "device-id";
    if (const auto kept = ReadFile(file); kept && IsDeviceId(*kept)) return facts->id = *kept;
    const std::string id = Encoding::ToHexString(Crypto::RandomBytes(16));
    if (WriteFile(file, id)) return facts->id = id;
    LogError("The device gets no id: " + file.string() + " can't be written");
    return "";
}

std::string GetMACAddress() {
    return Replace(GetMachine().networkAddress, ":", "");
}

Table GetDeviceInfo() {
    return {{"os", GetMachine().system},
            {"mac", GetMACAddress()},
            {"device_id", GetAndroidDeviceID()},
            {"model", GetMachine().model}};
}

}  // namespace QZ::Version
