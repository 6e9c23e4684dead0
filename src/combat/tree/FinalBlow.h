#pragma once

namespace game {

class Combatant;

/// The slow motion in which the last fighter of the losing team falls, with a blur around it.
class FinalBlow {
public:
    /// Half of the player's speed, from where the time catches up again within a real second.
    void Start(const Combatant& target, float playerSpeed);
    /// Call it in every frame.
    void Update(float playerSpeed);
    void Stop();
    bool IsRunning() const { return secondsLeft > 0; }

private:
    float secondsLeft = 0;
    float velocity = 0;
};

}  // namespace game
