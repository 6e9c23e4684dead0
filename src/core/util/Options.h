#pragma once

#include "core/runtime/Action.h"

/// What the player chose for sound and units, kept in the signed settings.
namespace QZ::Options {

/// Volumes from 0 to 1.
float SFX();
void SetSFX(float volume);
float Music();
void SetMusic(float volume);

/// Miles instead of kilometres.
bool UseImperial();
void SetUseImperial(bool value);

/// Raised after each of the changes above, also when the value was the same before.
Action<>& SettingsChanged();

}  // namespace QZ::Options
