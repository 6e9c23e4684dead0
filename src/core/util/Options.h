#pragma once

#include "core/runtime/Action.h"

#include <string>

/// The player's options for sound and units, kept in the signed settings. Nothing uses them yet: the settings screens
/// have UserData.
namespace QZ::Options {

/// Volumes from 0 to 1.
float SFX();
void SetSFX(float volume);
float Music();
void SetMusic(float volume);

/// Miles instead of kilometres.
bool UseImperial();
void SetUseImperial(bool value);

/// Any option by its name; the default when there is none, or when it was tampered with.
float GetOption(const std::string& name, float def);
int32_t GetOption(const std::string& name, int32_t def);
void SetOption(const std::string& name, float value);
void SetOption(const std::string& name, int32_t value);

/// Raised after each of the changes above, also when the value was the same before.
Action<>& SettingsChanged();

}  // namespace QZ::Options
