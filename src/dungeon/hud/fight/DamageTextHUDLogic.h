#pragma once

#include "characters/stats/DamageComputation.h"

namespace game {

/// Shows a number for each hit that the local player deals to its character or, if the character is the player, takes.
/// Its object is a child of the character. No template has it yet, since those of the characters also serve the main
/// land.
class DamageTextHUDLogic : public Component {
    DESCRIBE(DamageTextHUDLogic, Component)
public:
    /// True if the character is the local player.
    bool isPlayer = false;

    void OnTakeDamage(const DamageComputation& damage);
    void ShowDamage(int amount, bool isForPlayer, bool wasCrit, bool wasDeflect, bool wasWeak, bool wasStrong,
                    eDamageType damageType);

    void OnStarted() override;

private:
    Vec3 GetNumberPosition() const;
    /// Continues after the character was destroyed, since the last number shows the deadly hit.
    static Task FollowCharacter(Ref<DamageTextHUDLogic> character, Vec3 position, Ref<SceneObject> number);

    /// The number of texts shown so far.
    int _animationIndex = 0;
};

}  // namespace game
