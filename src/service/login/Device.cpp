/*
 * Supplies the device's identity and its hardware description. An identifier saved in the settings
 * takes precedence over the one from Version, and a random UUID is the last resort. Store saves at
 * once, so a new identity is on record before it is returned.
 */
#include "service/login/Device.h"

#include "core/bytes/Crypto.h"
#include "core/bytes/Encoding.h"
#include "core/util/Version.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"
#include "engine/device/Desktop.h"
#include "engine/device/Machine.h"
#include "engine/device/Settings.h"

namespace QZ::Lumox {

static void Store(std::string_view id) {
    GetSettings().SetText("udid", id);
    GetSettings().Save();
}

std::string Device::UniqueIdentifier() {
    if (const std::string stored = GetSettings().GetText("udid"); !stored.empty()) return stored;
    // This id is used without being stored, so it is asked for again next time.
    const std::string id = Version::GetUDID();
    return id.empty() ? NewUniqueIdentifier() : id;
}

void Device::SetUniqueIdentifier(std::string_view id) {
    Store(id);
    LogInfo("Setting udid");
}

std::string Device::NewUniqueIdentifier() {
    std::string bytes = Crypto::RandomBytes(16);
    // The version and variant bits of a random UUID.
    bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40);
    bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);
    std::string id = ToLower(Encoding::ToHexString(bytes));
    // Goes from back to front so that the earlier positions stay valid; 32 digits become groups of
    // 8-4-4-4-12.
    for (const int dash : {20, 16, 12, 8}) id.insert(dash, "-");
    Store(id);
    return id;
}

std::string Device::DeviceModel() {
    return GetMachine().model;
}
std::string Device::DeviceGPU() {
    return GetGraphics().name;
}
std::string Device::DeviceCaps() {
    return GetGraphics().version;
}

}  // namespace QZ::Lumox
