#pragma once

#include "features/common/items/UIShowItem.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// "ZVResToolTipUI": shows a currency and how much of it the player has, above or below the touched position.
class ZVResToolTipController : public UIController {
    DESCRIBE(ZVResToolTipController, UIController)
public:
    /// The object that is moved to the touched position.
    Ref<SceneObject> bubble;
    Ref<UIShowItem> ShowItem;
    Ref<Label> HaveNumLabel;
    Ref<Label> DescTextLabel;
    /// In design units: the minimum distance between the bubble's centre and the left (x) and right (y) edge, and
    /// between its top and the top edge (w).
    Vec4 Margin{0};

    static void Show(const std::string& resid);
    /// Without this overload, a string literal would be converted to bool and call UIController::Show.
    static void Show(const char* resid) { Show(std::string(resid)); }
    using UIController::Show;

    bool ShowUIBlocker() const override { return true; }
    /// The parameter is a table with "id" and "screenPos", a Vec2 in pixels.
    void SetMenuData(const Value& param) override;

private:
    void ShowResource(const std::string& id);
    void Place(const Vec2& screenPos);
};

}  // namespace game
