#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// The HUD's gold, which opens the screen that sells more.
class GoldController : public Component {
    DESCRIBE(GoldController, Component)
public:
    void OnBuyClick();
};

/// The HUD's vigor, which leads nowhere: "VigorBuy" is opened by whoever finds that vigor is short.
class PhysicalController : public Component {
    DESCRIBE(PhysicalController, Component)
public:
    void OnBuyClick() {}
};

/// A small panel that says that something is short.
class UnEnoughController : public Component {
    DESCRIBE(UnEnoughController, Component)
public:
    void OnCloseClick();
    void OnVipClick() {}
};

}  // namespace game
