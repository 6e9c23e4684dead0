/*
 * Turns the data of an ability into what its users need: an animation index, preloaded effects and
 * a description with real damage numbers. GetTaggedDescription scans the text once and hands each
 * damage tag to DescribeDamage, which reads the character's stats at that moment, so the text must
 * be built again after they change. A class's abilities are stored by slot, and both slot
 * accessors take their index from ArrayIndexForSlot.
 */
#include "characters/abilities/AbilityModel.h"

#include "characters/abilities/AbilityRequirement.h"
#include "characters/effects/EffectModel.h"
#include "characters/stats/StatsComponent.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "shell/events/GameStateEvents.h"

#include <cmath>

namespace game {

DESCRIBE_MEMBERS(AbilityModel, abilityName, displayName, description, line, element, slotNumber, classId, gesture,
                 inputMode, prioritizeEnemyTargets, cooldown, tooltipManaCost, availabilityRequirements,
                 targetRequirements, sustainRequirements, range, secondaryRange, duration, castEndEffectsOnInterrupt,
                 canMoveWhileCasting, channeledEffectsTickTime, preparingAnimation, castingAnimation,
                 customAnimationIndex, preparingEffectModel, castingEffectModel, hitEffectModel, endEffectModel,
                 backgroundIconRef, audioPrefab, audioLocation)
DESCRIBE_MEMBERS(ClassAbilitySet, classId, abilities, autoAttack, autoAttackProcs)

int AbilityModel::CastingAnimationIndex() const {
    // The enum values are themselves the indices, so their order matters: Spin is 0 and Leap is 2.
    return castingAnimation == eAbilityAnimation::None ? customAnimationIndex : static_cast<int>(castingAnimation);
}

bool AbilityModel::AnimationIsComplex() const {
    switch (castingAnimation) {
        case eAbilityAnimation::Charge:
        case eAbilityAnimation::Fireball:
        case eAbilityAnimation::Singularity:
        case eAbilityAnimation::Whirlwind:
        case eAbilityAnimation::Channel:
        case eAbilityAnimation::MeteorSwarm:
        case eAbilityAnimation::ChannelDefensive: return true;
        default: return false;
    }
}

void AbilityModel::PreloadEffects() {
    if (GetGameState() != eGameState::Dungeon) return;
    for (const Ref<EffectModel>& effect : {preparingEffectModel, castingEffectModel, hitEffectModel, endEffectModel}) {
        if (effect) effect->Preload();
    }
}

// The description

static eDamageType DamageTypeOfTag(char letter) {
    switch (letter) {
        case 'f': return eDamageType::Fire;
        case 'i': return eDamageType::Ice;
        case 'n': return eDamageType::Nature;
        case 'a': return eDamageType::Arcane;
        case 'v': return eDamageType::Void;
        // The tag letter x and the comma end up here.
        default: return eDamageType::Neutral;
    }
}

/// Rounds halves to the even neighbour.
static std::string Rounded(float value) {
    return ToText(std::llrint(value));
}

static std::string DescribeDamage(int32_t percent, eDamageType type, const StatsComponent& stats) {
    const float damage = float(percent) / 100 * stats.Damage.Value();
    const Stat* power = stats.GetElementalPowerRating(type);
    // Neutral damage has no rating and shows just the number. With 200 Damage, 50 % and a rating
    // value of 0.3, an element gives 100 followed by (+30) in its colour.
    if (!power) return Rounded(damage);
    return Rounded(damage) + DamageTypeEnumExtensions::GetColorTag(type) + " (+" +
           Rounded(damage * power->GetRatingValue(stats.Level)) + ")[FFFFFF]";
}

std::string AbilityModel::GetTaggedDescription(const StatsComponent& stats) const {
    std::string text;
    std::string_view rest = description;
    while (!rest.empty()) {
        // The position after the digits: 4 for "%150dx". A % with no digits behind it gives 1,
        // which the test below rejects, and npos fails the comparison with the size.
        const size_t digits = rest.front() == '%' ? rest.find_first_not_of("0123456789", 1) : rest.npos;
        const bool isTag = digits < rest.size() - 1 && digits > 1 && rest[digits] == 'd' &&
                           std::string_view("vafinx,").find(rest[digits + 1]) != std::string_view::npos;
        // If the digits don't parse as a number, the tag is copied like ordinary text.
        const auto percent = isTag ? ParseInt32(rest.substr(1, digits - 1)) : std::nullopt;
        if (percent) text += DescribeDamage(*percent, DamageTypeOfTag(rest[digits + 1]), stats);
        else text += rest.front();
        // A tag goes as a whole, with its d and its letter: 4 + 2 = 6 characters for "%150dx".
        // Otherwise one character has been copied.
        rest.remove_prefix(percent ? digits + 2 : 1);
    }
    return text;
}

// Class ability sets

int ClassAbilitySet::ArrayIndexForSlot(int slotNumber) {
    if (slotNumber >= 1 && slotNumber <= kAbilitySlots) return slotNumber - 1;
    QZ::Debug::LogError("Bad slot number in ClassAbilitySet");
    return -1;
}

AbilityModel* ClassAbilitySet::GetAbilityForSlot(int slotNumber) const {
    const int index = ArrayIndexForSlot(slotNumber);
    // The list may be shorter than the number of slots, so a valid slot can still lie beyond its
    // end.
    return index >= 0 && index < std::ssize(abilities) ? abilities[index].Get() : nullptr;
}

void ClassAbilitySet::SetAbilityForSlot(AbilityModel* abilityModel, int slotNumber) {
    const int index = ArrayIndexForSlot(slotNumber);
    if (index < 0) return;
    // Stored sets may list fewer.
    abilities.resize(std::max<size_t>(abilities.size(), kAbilitySlots));
    abilities[index] = abilityModel;
}

}  // namespace game
