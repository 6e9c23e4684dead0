#pragma once

#include "characters/stats/DamageComputation.h"

namespace game {

/// Shows a number for each hit that the local player deals to its character, or takes as that. It lies below the
/// character.
class DamageTextHUDLogic : public Component {
    DESCRIBE(DamageTextHUDLogic, Component)
public:
    /// The character is the player.
    bool isPlayer = false;

    void OnTakeDamage(const DamageComputation& damage);
    void ShowDamage(int amount, bool isForPlayer, bool wasCrit, bool wasDeflect, bool wasWeak, bool wasStrong,
                    eDamageType damageType);

    void OnStarted() override;

private:
    Vec3 GetNumberPosition() const;
    /// Goes on without the character, whose death the last number tells of.
    static Task FollowCharacter(Ref<DamageTextHUDLogic> character, Vec3 position, Ref<SceneObject> number);

    /// How many numbers it has shown.
    int _animationIndex = 0;
};

}  // namespace game
