#pragma once

#include "core/Names.h"

#include <string>
#include <string_view>

/// What the client tells the server about the device that it runs on.
namespace QZ::Lumox::Device {

inline constexpr std::string_view Platform = "android";
inline constexpr std::string_view MobilePlatform = "android";
/// The platform's name in stored data and in bundle paths.
inline constexpr std::string_view PlatformName = "Android";
/// The channel over which the game was published.
inline constexpr std::string_view Source = "tavorin";
inline constexpr std::string_view ChildSource = "";

/// The same in every run. Accounts can hang on it, so it isn't logged.
std::string UniqueIdentifier();
void SetUniqueIdentifier(std::string_view id);
/// Replaces the identifier, so that the server takes this for a new device.
std::string NewUniqueIdentifier();

std::string DeviceModel();
std::string DeviceGPU();
std::string DeviceCaps();

}  // namespace QZ::Lumox::Device
