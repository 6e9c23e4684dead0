#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/widgets/Label.h"

#include <vector>

namespace game {

/// An amount of gold that rises from the mine and fades.
class JQUGoldCoinCell : public Component {
    DESCRIBE(JQUGoldCoinCell, Component)
public:
    Ref<Label> goldNumLabel;
    Ref<Widget> spt;

    bool IsShown() const { return GetSceneObject().IsActive(); }
    /// Both positions are world coordinates.
    void Show(int32_t amount, const Vec3& hidePos, const Vec3& desPos);

    void OnFrame() override;

private:
    int32_t value = 0;
    /// In game time.
    double hideAt = 0;
};

/// Shows the gold for JQUGoldLogic::GoldCoin.
class JQUGoldView : public Component {
    DESCRIBE(JQUGoldView, Component)
public:
    /// The first comes from the layout. Copies are created as needed.
    std::vector<Ref<JQUGoldCoinCell>> listGold;
    Ref<SceneObject> point;
    Ref<SceneObject> desPoint;

    void OnStarted() override;

private:
    void OnShowMakeGoldValue(int32_t amount);
};

}  // namespace game
