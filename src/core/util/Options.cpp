#include "core/util/Options.h"

#include "core/bytes/SecurePrefs.h"
#include "engine/base/Global.h"

namespace QZ::Options {

static Global<Action<>> settingsChanged;

Action<>& SettingsChanged() {
    return *settingsChanged;
}

static void SetVolume(const char* key, float volume) {
    SecurePrefs::SetFloat(key, volume);
    SettingsChanged()();
}

float SFX() {
    return SecurePrefs::GetFloat("sfx", 1);
}

void SetSFX(float volume) {
    SetVolume("sfx", volume);
}

float Music() {
    return SecurePrefs::GetFloat("music", 1);
}

void SetMusic(float volume) {
    SetVolume("music", volume);
}

bool UseImperial() {
    return SecurePrefs::GetInt("units", 0) == 1;
}

void SetUseImperial(bool value) {
    SecurePrefs::SetInt("units", value ? 1 : 0);
    SettingsChanged()();
}

}  // namespace QZ::Options
