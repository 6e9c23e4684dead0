#pragma once

#include "features/common/items/UIShowItem.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// The view "ZVResToolTipUI": a currency and how much of it the player has, above or below the touch.
class ZVResToolTipController : public UIController {
    DESCRIBE(ZVResToolTipController, UIController)
public:
    /// What is moved to the touch.
    Ref<SceneObject> bubble;
    Ref<UIShowItem> ShowItem;
    Ref<Label> HaveNumLabel;
    Ref<Label> DescTextLabel;
    /// Design units that the bubble's centre keeps from the left (x) and right (y) side, and its top from the top (w).
    Vec4 Margin{0};

    static void Show(const std::string& resid);
    /// Without it, a literal would be taken for the bool of UIController::Show.
    static void Show(const char* resid) { Show(std::string(resid)); }
    using UIController::Show;

    bool ShowUIBlocker() const override { return true; }
    /// Takes a table of "id" and "screenPos", a Vec2 in pixels.
    void SetMenuData(const Value& param) override;

private:
    void ShowResource(const std::string& id);
    void Place(const Vec2& screenPos);
};

}  // namespace game
