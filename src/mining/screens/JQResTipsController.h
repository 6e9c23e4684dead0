#pragma once

#include "engine/base/Enum.h"
#include "engine/ui/Label.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// The figures of the main menu: gold, cash, computing power, the daily output, and coins.
ENUM(ResType, GOLD = 0, BILL, SUANLI, WAJIN, DORIN)

/// What "JQResTipsView" is opened with.
struct JQRestTipsData {
    /// Of the middle of the box's upper edge, in the world.
    Vec3 pos{0};
    ResType Type = ResType::GOLD;
};

/// Explains one of the main menu's figures in a box below it.
class JQResTipsController : public MineScreen {
    DESCRIBE(JQResTipsController, MineScreen)
public:
    Ref<Label> DescLabel;
    Ref<SceneObject> Container;

    bool ShowUIBlocker() const override { return true; }
    bool CanAutoBackstack() const override { return true; }
    void SetMenuData(const Value& param) override;
};

}  // namespace game
