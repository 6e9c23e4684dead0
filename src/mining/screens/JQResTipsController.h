#pragma once

#include "engine/base/Enum.h"
#include "engine/ui/widgets/Label.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// The values in the main menu: gold, cash, computing power, daily production, and coins.
ENUM(ResType, GOLD = 0, BILL, SUANLI, WAJIN, DORIN)

/// The parameter of "JQResTipsView".
struct JQRestTipsData {
    /// The centre of the box's upper edge, in world coordinates.
    Vec3 pos{0};
    ResType Type = ResType::GOLD;
};

/// Explains a value from the main menu in a box below it.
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
