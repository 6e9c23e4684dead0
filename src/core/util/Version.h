#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <string>

/// Which client this is, and on what device it runs.
namespace QZ::Version {

/// "1.2.3", from the packaged text "version"; "0.0.0.0" when that is missing.
std::string GetVersion();
/// With the number of the build behind it: "1.2.3.4567".
std::string GetFullVersion();
int32_t GetChangeList();
/// Reads the packaged text again, for when an update has brought another one.
void RefreshVersionInfo();

/// The device's language and country, as "zh-Hans_CN". A language that the game doesn't speak counts as English.
std::string GetLocale();
std::string GetLanguageCode();
/// Empty when the device has no country.
std::string GetCountryCode();
/// The device's offset from universal time in seconds, as it was at the first call.
int32_t GetTimeZoneOffset();

/// Tells this installation from all others, for as long as its files stay. Empty when it can't be kept.
std::string GetUDID();
inline std::string GetAndroidDeviceID() {
    return GetUDID();
}
/// Twelve hexadecimal digits, or nothing.
std::string GetMACAddress();
/// The facts about the device that the server gets.
Table GetDeviceInfo();

}  // namespace QZ::Version
