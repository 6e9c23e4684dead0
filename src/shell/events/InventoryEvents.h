#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"
#include "shell/events/GameEvent.h"

namespace game {

class SpiritInstance;

struct SellItemEvent : GameEvent {};
struct SellSpiritEvent : GameEvent {};
struct DiscardItemEvent : GameEvent {};
/// A spirit was made stronger or has evolved.
struct FuseOrPowerUpSpiritEvent : GameEvent {};
struct SpiritAddedForSacrificeEvent : GameEvent {};
struct SacrificeSlotsAppearEvent : GameEvent {};

ENUM(eSpiritSlot, Auto = 0, Mobility, Charge, AOE, Ultimate, None = 99)

struct SpiritEquippedEvent : GameEvent {
    const SpiritInstance* spirit = nullptr;
    eSpiritSlot slot = eSpiritSlot::None;
};

struct OnSpiritSelectedEvent : GameEvent {
    const SpiritInstance* spirit = nullptr;
    bool isItemSelected = false;
    Ref<SceneObject> spiritObj;
};

}  // namespace game
