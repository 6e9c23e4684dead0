#pragma once

#include "characters/effects/EffectModel.h"
#include "characters/effects/EffectObjects.h"

namespace game {

/// If the bone isn't found, the feet are used.
ENUM(ePrefabLocation, SourceFeet = 0, SourceCenter, TargetFeet, TargetCenter, SourceBone, TargetBone, SourceHead,
     TargetHead)
ENUM(ePrefabAttachment, None = 0, Source, Target)
/// Casting looks from the source to the target; BeamCasting only takes its pitch from that, and the rest from the
/// source.
ENUM(ePrefabOrientation, Default = 0, Casting, Source, Target, BeamCasting, AimDirection)

/// Shows a pooled object at the source or the target while it lasts.
class EffectPrefabModel : public EffectModel {
    DESCRIBE(EffectPrefabModel, EffectModel)
public:
    using eLocation = ePrefabLocation;
    using eAttachment = ePrefabAttachment;
    using eOrientation = ePrefabOrientation;

    ResourcesReference _prefabRef;
    /// The caster's client spawns the object for all players.
    bool replicated = false;
    /// Only the player who casts the effect sees the object.
    bool casterOnly = false;

    eLocation location = eLocation::SourceFeet;
    std::string boneName;
    eAttachment attachment = eAttachment::None;
    eOffsetType offsetType = eOffsetType::Absolute;
    /// In world axes.
    Vec3 offset{0};

    eOrientation orientation = eOrientation::Default;
    /// Only applied when the object is spawned.
    bool invertOrientation = false;
    /// Ignores the bone's rotation.
    bool forceFixedOrientation = false;
    /// Instead of being parented, the object is moved to its attachment point every frame.
    bool updateEveryFrame = false;

    /// Cast on the spawned object.
    Ref<EffectModel> effectModifier;

    EffectModelAttribute GetAttribute() const override;
    void Preload() override;
};

}  // namespace game
