#pragma once

#include "core/Names.h"

#include <string>
#include <string_view>

/// As which device the client presents itself to the server.
namespace QZ::Lumox::Device {

inline constexpr std::string_view Platform = "android";
inline constexpr std::string_view MobilePlatform = "android";
/// In what the client stores, and in the paths of its bundles.
inline constexpr std::string_view PlatformName = "Android";
/// The channel over which the game was published.
inline constexpr std::string_view Source = "tavorin";
inline constexpr std::string_view ChildSource = "";

/// The same in every run. Accounts can hang on it, so it isn't logged.
std::string UniqueIdentifier();
void SetUniqueIdentifier(std::string_view id);
/// Makes the device a new one, as after its settings were cleared.
std::string NewUniqueIdentifier();

std::string DeviceModel();
std::string DeviceGPU();
std::string DeviceCaps();

}  // namespace QZ::Lumox::Device
