/*
 * Implements two effects that take their target only as a trigger and work from the owner instead.
 * In each class both apply overrides lead to one private method, so a cast on a character and a
 * cast on a position do the same. One casts a further effect where the owner stands, in a new
 * context linked to the current one. The other makes a player controller drop its attack target.
 */
#include "characters/effects/kinds/DropEffects.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "engine/base/Describe.h"
#include "shell/util/development/DebugSystem.h"

namespace game {

DESCRIBE_MEMBERS(EffectDropModel, effect)
DESCRIBE_MEMBERS(EffectPlayerDropTargetModel)

class EffectDrop : public EffectOf<EffectDropModel> {
    void ApplyToTarget(SceneObject&) override { Drop(); }
    void ApplyAtPosition(const Vec3&) override { Drop(); }

    void Drop() {
        if (!Parameters().effect || !Owner()) return;
        // The new context is built from the source, so without one the cast is logged and given
        // up.
        if (!Context().Source) {
            DebugSystem::LogError("Trying to drop effect with a bad Context.Source");
            DebugSystem::LogError("Context.Target is " + (Context().Target ? Context().Target->GetName() : "null"));
            DebugSystem::LogError("Context Reference is Alive? " + ToText(Context().IsRefAlive()));
            return;
        }
        const Vec3 place = Owner()->GetPosition();
        // The dropped effect gets its own context, aimed at the place instead of this effect's
        // target. Linking connects it to the values of the current chain.
        const ContextHandle context = EffectContext::Create();
        context->Initialize(Context().Source.Get(), place);
        context->LinkContextValues(Context());
        Parameters().effect->CreateAndCast(Owner(), place, *context);
    }
};

EffectModelAttribute EffectDropModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectDrop>("Effect Drop", "Drops an effect in the environment.", "5D3954");
}

class EffectPlayerDropTarget : public EffectOf<EffectPlayerDropTargetModel> {
    void ApplyToTarget(SceneObject&) override { DropTarget(); }
    void ApplyAtPosition(const Vec3&) override { DropTarget(); }

    void DropTarget() {
        if (!Owner()) return;
        // A player who owns the effect drops whatever target they have. For any other owner only
        // the local player is affected, and only while attacking this very owner.
        if (auto* player = Owner()->Get<PlayerController>()) return player->DropTarget();
        auto* localPlayer = PlayerManager::LocalPlayerController();
        if (localPlayer && localPlayer->TargetingComponent()->AttackTarget() == Owner()) localPlayer->DropTarget();
    }
};

EffectModelAttribute EffectPlayerDropTargetModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectPlayerDropTarget>(
        "Effect Player Drop Target",
        "If owned by a player, causes that player to drop their target. If owned by an enemy, causes all players to "
        "drop their target IF it is that enemy.",
        "39A78E");
}

}  // namespace game
