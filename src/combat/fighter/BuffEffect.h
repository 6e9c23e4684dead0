#pragma once

#include "characters/moves/events/CombatEvents.h"

#include <map>
#include <memory>
#include <optional>

namespace game {

class Combatant;

ENUM(eBuffEffectType, InValid = -1, Stone, TotalCount)

/// The visual effect of a buff on a fighter, which is blended in when the buff begins and out when it ends.
class BuffEffect {
public:
    using BuffEventProperties = MoveEditor::BuffEventProperties;

    eBuffEffectType Type = eBuffEffectType::Stone;
    /// Set while the effect is active.
    std::optional<BuffEventProperties> EventProps;
    /// In seconds of game time. A start time is empty while its blend doesn't run.
    std::optional<double> EffectLerpInStartTime;
    std::optional<double> EffectLerpOutStartTime;
    float EffectLerpInTotalTime = -1;
    float EffectLerpOutTotalTime = 1;

    explicit BuffEffect(std::optional<BuffEventProperties> props = {}) : EventProps(std::move(props)) {}
    virtual ~BuffEffect() = default;

    virtual void Update(Combatant&) {}
    virtual void LerpIn(Combatant&) {}
    virtual void LerpOut(Combatant&) {}
    virtual void StartLerpIn(Combatant& cb);
    virtual void StartLerpOut(Combatant& cb);
    virtual void StartWork(Combatant& cb, const BuffEventProperties& props);
    virtual void StopWork(Combatant& cb);
    virtual bool IsLerpingInEffect() const { return false; }
    virtual bool IsLerpingOutEffect() const { return false; }
    /// The buff was applied again while active.
    virtual void MergeSelf(Combatant&, const BuffEventProperties&) {}
    bool IsBuffWork() const { return EventProps.has_value(); }
};

/// A fighter's buff effects, one of each type. A type that has none throws std::out_of_range.
class BuffEffectContainer {
public:
    BuffEffectContainer();

    void AddBuff(eBuffEffectType type, Combatant& cb, const BuffEffect::BuffEventProperties& props);
    void RemoveBuff(eBuffEffectType type, Combatant& cb) { GetBuffEffect(type).StopWork(cb); }
    BuffEffect& GetBuffEffect(eBuffEffectType type) const { return *m_BuffEffectArr.at(type); }
    void Update(Combatant& cb);

private:
    std::map<eBuffEffectType, std::unique_ptr<BuffEffect>> m_BuffEffectArr;
};

namespace BuffCreator {
/// Null for a type that has no effect.
std::unique_ptr<BuffEffect> CreateBuffEffect(eBuffEffectType type,
                                             std::optional<BuffEffect::BuffEventProperties> props);
}  // namespace BuffCreator

/// The names of the buff types.
namespace BuffEffectManager {
using BuffType = eBuffEffectType;
const char* GetJsonName(BuffType type);
BuffType GetType(std::string_view name);
}  // namespace BuffEffectManager

}  // namespace game
