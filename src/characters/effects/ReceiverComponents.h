#pragma once

#include "characters/effects/EffectReceiver.h"
#include "shell/util/objects/BaseComponent.h"

namespace game {

/// Keeps effects while it is enabled, and ends them all when it is disabled.
class EffectReceiverHost : public BaseComponent, public IEffectReceiverComponent {
    DESCRIBE(EffectReceiverHost, BaseComponent)
public:
    EffectReceiver* GetEffectReceiver() override { return isReceiving ? &effectReceiver : nullptr; }

    void OnEnabled() override { isReceiving = true; }
    void OnFrame() override { effectReceiver.Update(); }
    void OnDisabled() override;

private:
    EffectReceiver effectReceiver;
    bool isReceiving = false;
};

/// Lets a prop or a part of the level cast and carry effects.
class GenericEffectReceiver : public EffectReceiverHost {
    DESCRIBE(GenericEffectReceiver, EffectReceiverHost)
};

/// Lets a visual, a beam or a projectile carry the effects that modify it.
class VFXComponent : public EffectReceiverHost {
    DESCRIBE(VFXComponent, EffectReceiverHost)
};

/// Keeps the effects that belong to a dungeon rather than to a character.
class GlobalEffectReceiver : public EffectReceiverHost {
    DESCRIBE(GlobalEffectReceiver, EffectReceiverHost)
public:
    /// Null outside a dungeon.
    static GlobalEffectReceiver* Instance();
    static void BeginDungeon();
    static void EndDungeon();
};

}  // namespace game
