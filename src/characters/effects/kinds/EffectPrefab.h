#pragma once

#include "characters/effects/EffectModel.h"
#include "characters/effects/EffectObjects.h"

namespace game {

/// A bone that isn't found counts as the feet.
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

    ResourcesReference prefabRef;
    /// The caster's peer spawns it for all players.
    bool replicated = false;
    /// Only the player who casts it sees it.
    bool casterOnly = false;

    eLocation location = eLocation::SourceFeet;
    std::string boneName;
    eAttachment attachment = eAttachment::None;
    eOffsetType offsetType = eOffsetType::Absolute;
    /// In world axes.
    Vec3 offset{0};

    eOrientation orientation = eOrientation::Default;
    /// Only at the spawn.
    bool invertOrientation = false;
    /// It doesn't take its bone's rotation.
    bool forceFixedOrientation = false;
    /// It is turned and moved after its attachment in every frame, instead of being parented.
    bool updateEveryFrame = false;

    /// Cast on the spawned object.
    Ref<EffectModel> effectModifier;

    EffectModelAttribute GetAttribute() const override;
    void Preload() override;
};

}  // namespace game
