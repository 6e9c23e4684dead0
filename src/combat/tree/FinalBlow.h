#pragma once

namespace game {

class Combatant;

/// The slow motion in which the last fighter of the losing team falls, with a blur around it.
class FinalBlow {
public:
    /// Starts at half of the player's speed, and returns to full speed within one real second.
    void Start(const Combatant& target, float playerSpeed);
    /// Call this every frame.
    void Update(float playerSpeed);
    void Stop();
    bool IsRunning() const { return secondsLeft > 0; }

private:
    float secondsLeft = 0;
    float velocity = 0;
};

}  // namespace game
