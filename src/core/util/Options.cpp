/*
 * Reads and writes named options through SecurePrefs and tells listeners about each write. The
 * named settings are thin wrappers around GetOption and SetOption, where the type of the default
 * or value picks the float or the integer entry.
 */
#include "core/util/Options.h"

#include "core/bytes/SecurePrefs.h"
#include "engine/base/Global.h"

namespace QZ::Options {

static Global<Action<>> settingsChanged;

Action<>& SettingsChanged() {
    return *settingsChanged;
}

float GetOption(const std::string& name, float def) {
    return SecurePrefs::GetFloat(name, def);
}
int32_t GetOption(const std::string& name, int32_t def) {
    return SecurePrefs::GetInt(name, def);
}

void SetOption(const std::string& name, float value) {
    SecurePrefs::SetFloat(name, value);
    // Raised after storing, so that listeners already read the new value.
    SettingsChanged()();
}
void SetOption(const std::string& name, int32_t value) {
    SecurePrefs::SetInt(name, value);
    SettingsChanged()();
}

float SFX() {
    return GetOption("sfx", 1.f);
}
void SetSFX(float volume) {
    SetOption("sfx", volume);
}

float Music() {
    return GetOption("music", 1.f);
}
void SetMusic(float volume) {
    SetOption("music", volume);
}

bool UseImperial() {
    // Only 1 means miles; a missing entry reads as 0.
    return GetOption("units", 0) == 1;
}
void SetUseImperial(bool value) {
    SetOption("units", value ? 1 : 0);
}

}  // namespace QZ::Options
