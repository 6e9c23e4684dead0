#pragma once

#include "characters/effects/EffectModel.h"
#include "shell/audio/SoundEvents.h"

namespace game {

/// The position of a sound. A target position without an object gets an emitter of its own.
ENUM(eAudioPosition, Not_3D = 0, Source, Target)

/// Plays a sound for its duration.
class EffectAudioEventModel : public EffectModel {
    DESCRIBE(EffectAudioEventModel, EffectModel)
public:
    using ePosition = eAudioPosition;

    eSoundEvent startEvent = eSoundEvent::None;
    /// Used instead for player characters, depending on their gender.
    bool isGendered = false;
    eSoundEvent maleEvent = eSoundEvent::None;
    eSoundEvent femaleEvent = eSoundEvent::None;
    ePosition audioPosition = ePosition::Not_3D;

    EffectModelAttribute GetAttribute() const override;
    /// Also pools the emitters.
    void Preload() override;
};

/// Shakes the main camera.
class EffectCameraShakeModel : public EffectModel {
    DESCRIBE(EffectCameraShakeModel, EffectModel)
public:
    /// Only if the local player casts it.
    bool localOnly = true;
    Vec3 intensity{1};

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"targetType"}; }
};

/// Tints the target's body, with a fade at both ends.
class EffectColorChangeModel : public EffectModel {
    DESCRIBE(EffectColorChangeModel, EffectModel)
public:
    Colour color = Colour::white;
    /// Seconds for each fade, but at most half the duration.
    float transitionTime = 0.125f;

    EffectModelAttribute GetAttribute() const override;
};

}  // namespace game
