/*
 * Starts, merges and stops the buff effects of a fighter. The container creates its effects up
 * front and keeps them, so a buff only switches one on or off through EventProps, while Update
 * reaches stopped effects too and can let them blend out.
 */
#include "combat/fighter/BuffEffect.h"

#include "combat/fighter/StoneBuffEffect.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"

namespace game {

void BuffEffect::StartLerpIn(Combatant&) {
    EffectLerpInStartTime = GetClock().time;
}

void BuffEffect::StartLerpOut(Combatant&) {
    EffectLerpOutStartTime = GetClock().time;
}

// StartLerpIn is virtual and comes last, so an override finds the properties and durations already
// set.
void BuffEffect::StartWork(Combatant& cb, const BuffEventProperties& props) {
    EventProps = props;
    EffectLerpInTotalTime = EffectLerpOutTotalTime = props._lastFrame;
    StartLerpIn(cb);
}

void BuffEffect::StopWork(Combatant& cb) {
    // Runs before the reset, so an override can still read EventProps.
    StartLerpOut(cb);
    EventProps.reset();
}

BuffEffectContainer::BuffEffectContainer() {
    // Update dereferences each entry, so a null result of CreateBuffEffect must not be stored
    // here.
    m_BuffEffectArr[eBuffEffectType::Stone] = BuffCreator::CreateBuffEffect(eBuffEffectType::Stone, {});
}

void BuffEffectContainer::AddBuff(eBuffEffectType type, Combatant& cb, const BuffEffect::BuffEventProperties& props) {
    BuffEffect& effect = GetBuffEffect(type);
    if (effect.IsBuffWork()) effect.MergeSelf(cb, props);
    else effect.StartWork(cb, props);
}

void BuffEffectContainer::Update(Combatant& cb) {
    for (const auto& [type, effect] : m_BuffEffectArr) effect->Update(cb);
}

std::unique_ptr<BuffEffect> BuffCreator::CreateBuffEffect(eBuffEffectType type,
                                                          std::optional<BuffEffect::BuffEventProperties> props) {
    return type == eBuffEffectType::Stone ? std::make_unique<StoneBuffEffect>(std::move(props)) : nullptr;
}

const char* BuffEffectManager::GetJsonName(BuffType type) {
    return type == BuffType::Stone ? "stoneGazeList" : "Invalid buff!!";
}

// InValid must not be passed on to GetBuffEffect, where it throws.
BuffEffectManager::BuffType BuffEffectManager::GetType(std::string_view name) {
    return EqualsIgnoringCase(name, "stone") ? BuffType::Stone : BuffType::InValid;
}

}  // namespace game
