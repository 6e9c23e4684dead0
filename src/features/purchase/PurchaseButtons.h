#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// An amount of gold that opens the screen that sells gold. No screen has it: the HUD's button calls
/// UIControllerBase::ToGoldScreen.
class GoldController : public Component {
    DESCRIBE(GoldController, Component)
public:
    void OnBuyClick();
};

/// An amount of vigor, on no screen either. Its button does nothing: the HUD opens "VigorBuy".
class PhysicalController : public Component {
    DESCRIBE(PhysicalController, Component)
public:
    void OnBuyClick() {}
};

/// A small panel that tells the player that there isn't enough of something. No screen has it yet.
class UnEnoughController : public Component {
    DESCRIBE(UnEnoughController, Component)
public:
    void OnCloseClick();
    void OnVipClick() {}
};

}  // namespace game
