#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"
#include "playerdata/widgets/LoadClick.h"
#include "shell/events/GameEvent.h"

namespace game {

class SpiritInstance;

/// A tooltip's load button was pressed, or the tooltip has closed. Received by the slot that opened it.
struct OnLoadClick : GameEvent {
    eLoadType m_LoadType = eLoadType::Default;
};

struct ItemEquippedEvent : GameEvent {};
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
