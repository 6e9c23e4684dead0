#pragma once

#include "characters/abilities/AbilitySlot.h"
#include "characters/data/AutoAttackSetModel.h"
#include "characters/data/ClassModel.h"
#include "shell/util/objects/SceneReference.h"

namespace game {

class AbilityRequirement;
class StatsComponent;

/// The touch gesture that triggers an ability.
ENUM(eGesture, None = 0, DoubleTapSelf, DoubleTapTarget, DragFromSelf, TwoFingerTarget, LongTouchTarget, DragReverse)
/// Chooses the handler of the player's input; see InputHandlerAttribute. MobilityLocation has none.
ENUM(eInputMode, None = 0, Bolt, Singularity, Location, SelfTarget, Channeled, RandomTargets, DirectionalChanneled,
     Charged, SingleTarget, MobilityLocation, Whirlwind, RangedCharged, mobility)
ENUM(eAbilityAnimation, None = -1, Spin, Charge, Leap, Shout, Blink, FrostNova, Fireball, Singularity, Whirlwind,
     Channel, CastSelf, CastTarget, MeteorSwarm, Execute, ChannelDefensive)
ENUM(ePreparingAnimation, None = 0, Blink, Fireball, Singularity)

/// An ability as data: how the player triggers it, what it needs, how it looks, and the effects of each phase. Any of
/// the effects may be missing.
class AbilityModel : public BaseDataModel {
    DESCRIBE(AbilityModel, BaseDataModel)
public:
    using eSlotNumber = game::eSlotNumber;
    using eGesture = game::eGesture;
    using eInputMode = game::eInputMode;

    static constexpr int NumAbilitySlots = kAbilitySlots;

    std::string abilityName = "Ability";
    std::string displayName;
    /// May contain damage tags; see GetTaggedDescription.
    std::string description;
    std::string line;
    eElement element = eElement::None;
    eSlotNumber slotNumber = eSlotNumber::None;
    eClass classId = eClass::Invalid;
    eGesture gesture = eGesture::None;
    eInputMode inputMode = eInputMode::None;
    bool prioritizeEnemyTargets = false;
    /// Seconds from the start of the cast.
    float cooldown = 0;
    int tooltipManaCost = 0;

    std::vector<Ref<AbilityRequirement>> availabilityRequirements;
    std::vector<Ref<AbilityRequirement>> targetRequirements;
    /// The ability ends as soon as one of these fails.
    std::vector<Ref<AbilityRequirement>> sustainRequirements;

    float range = 0;
    float secondaryRange = 0;
    /// In seconds. A negative one lasts until the ability is ended.
    float duration = 0;
    bool castEndEffectsOnInterrupt = false;
    bool canMoveWhileCasting = false;
    /// Seconds between two hits of a channelled ability, before the attack rate. 0 leaves it at one hit.
    float channeledEffectsTickTime = 0;

    ePreparingAnimation preparingAnimation = ePreparingAnimation::None;
    eAbilityAnimation castingAnimation = eAbilityAnimation::None;
    /// Used without a casting animation; -1 for none.
    int customAnimationIndex = -1;
    /// Cast on the caster while the player aims.
    Ref<EffectModel> preparingEffectModel;
    Ref<EffectModel> castingEffectModel;
    Ref<EffectModel> hitEffectModel;
    Ref<EffectModel> endEffectModel;

    ResourcesReference backgroundIconRef;
    /// The template of the ability's sounds, and where in the scene they go.
    ResourcesReference audioPrefab;
    SceneReference audioLocation;

    const std::string& GetName() const override { return abilityName; }
    bool MultipleHitEffects() const {
        return inputMode == eInputMode::Channeled || inputMode == eInputMode::DirectionalChanneled;
    }
    bool IsInstant() const { return duration == 0; }
    bool IsTemporary() const { return duration > 0; }
    bool IsPermanent() const { return duration < 0; }
    int CastingAnimationIndex() const;
    /// The animation has an intro, a loop and an end.
    bool AnimationIsComplex() const;
    const std::string& BackgroundIconPath() const { return backgroundIconRef.fileName; }

    /// Prepares the effects; does nothing outside a dungeon.
    void PreloadEffects();
    /// The description with its tags replaced by damage: "%150dx" is 150 % of the Damage stat, and any of the letters
    /// f, i, n, a and v adds the bonus of that element in its colour.
    std::string GetTaggedDescription(const StatsComponent& stats) const;

protected:
    std::vector<std::string_view> ServerDataFields() const override {
        return {"tooltipManaCost", "canMoveWhileCasting"};
    }
};

/// The abilities that an ability set gives to characters of one class.
struct ClassAbilitySet {
    DESCRIBE_RECORD(ClassAbilitySet)

    eClass classId = eClass::Invalid;
    /// One for each slot.
    std::vector<Ref<AbilityModel>> abilities = std::vector<Ref<AbilityModel>>(AbilityModel::NumAbilitySlots);
    Ref<AutoAttackSetModel> autoAttack;
    /// Cast on the character together with the auto-attack.
    Ref<EffectModel> autoAttackProcs;

    /// Null for an empty slot. Logs an error for an invalid slot number.
    AbilityModel* GetAbilityForSlot(int slotNumber) const;
    void SetAbilityForSlot(AbilityModel* abilityModel, int slotNumber);
    /// Logs an error and returns -1 for an invalid slot number.
    static int ArrayIndexForSlot(int slotNumber);
};

}  // namespace game
