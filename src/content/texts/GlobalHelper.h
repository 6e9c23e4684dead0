#pragma once

#include "core/Names.h"
#include "engine/frame/Task.h"

namespace game::GlobalHelper {

/// Reads the texts of the current language from the downloaded bundle "Languages", which has newer ones than the
/// program was delivered with. Without the bundle the texts stay as they are.
Task LoadAllLanguagesFromBundles();

}  // namespace game::GlobalHelper
