/*
 * Declares the screen for the first top-up gift, whose single button either claims the gift or
 * leads to the top-up.
 */
#pragma once

#include "features/common/items/UIDynamicShowItem.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Button;
class Label;
class TextureWidget;
}  // namespace engine

namespace game {

/// "FirstChargeUI": the gift for the first top-up.
class FirstChargeController : public UIController {
    DESCRIBE(FirstChargeController, UIController)
public:
    Ref<TextureWidget> MainTexture;
    Ref<Button> Btn;
    Ref<Label> BtnText;
    Ref<UIDynamicShowItem> ItemGrid;

    // `isHaveReceive` matters only if `isCanReceive` is true. Otherwise the button always offers
    // the top-up.
    void UpdateInfo(bool isCanReceive, bool isHaveReceive);
    void OnBtnClick();

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
};

}  // namespace game
