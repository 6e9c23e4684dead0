#pragma once

#include "characters/moves/events/CameraEvents.h"

namespace game::MoveCameraShakeHelper {

/// Shakes every camera that has a CameraShake, with the event's normal or critical values.
void Shake(const MoveEditor::CameraShakeEventInfo& info, bool isCrit);
/// Advances the cameras of the last Shake by hand, for previews.
void UpdateShakes(float time);

}  // namespace game::MoveCameraShakeHelper
