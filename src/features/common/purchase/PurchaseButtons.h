#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// The amount of gold in the HUD. Opens the screen that sells gold.
class GoldController : public Component {
    DESCRIBE(GoldController, Component)
public:
    void OnBuyClick();
};

/// The amount of vigor in the HUD. Its button does nothing; "VigorBuy" is opened where the player doesn't have enough
/// vigor.
class PhysicalController : public Component {
    DESCRIBE(PhysicalController, Component)
public:
    void OnBuyClick() {}
};

/// A small panel that tells the player that there isn't enough of something.
class UnEnoughController : public Component {
    DESCRIBE(UnEnoughController, Component)
public:
    void OnCloseClick();
    void OnVipClick() {}
};

}  // namespace game
