#pragma once

#include "characters/stats/Buff.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Ages a character's timed buffs and removes those that have run out. Nothing adds any yet.
class BuffsController : public Component {
    DESCRIBE(BuffsController, Component)
public:
    /// Before the buff starts, and after it has stopped.
    Delegate<void(BuffsController& sender, Buff&)> BuffAdded;
    Delegate<void(BuffsController& sender, Buff&)> BuffRemoved;

    /// The oldest first.
    const std::vector<std::shared_ptr<Buff>>& Buffs() const { return buffs; }
    bool HasBuff(StatModifierTypes type) const;
    void AddBuff(std::shared_ptr<Buff> buff);
    void RemoveBuffs(StatModifierTypes type);
    void RemoveAllBuffs();

    void Pause(bool paused) { isPaused = paused; }
    void Reset();
    std::string ToString() const;

    void OnFrame() override;

private:
    /// A copy, since callbacks may add and remove buffs.
    std::vector<std::shared_ptr<Buff>> NewestFirst() const { return {buffs.rbegin(), buffs.rend()}; }
    void Remove(const std::shared_ptr<Buff>& buff);

    std::vector<std::shared_ptr<Buff>> buffs;
    bool isPaused = false;
};

}  // namespace game
