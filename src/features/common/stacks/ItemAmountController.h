#pragma once

#include "features/common/items/GenericItemInfo.h"
#include "ui/framework/stack/UIController.h"

namespace game {

class UIGameItem;
class UIServerRequest;

/// Base of the screens on which the player chooses how many of a stack to sell or use. They are opened with a
/// GenericItemInfo.
class ItemAmountController : public UIController {
    DESCRIBE(ItemAmountController, UIController)
public:
    Ref<UIGameItem> gameItem;

    void OnReduceClick() { Choose(chosen - 1); }
    void OnAddClick() { Choose(chosen < held ? chosen + 1 : held); }
    void OnMaxClick() { Choose(held); }

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;

protected:
    /// Shows the item's texts and both amounts.
    virtual void UpdateInfo() = 0;
    std::string GetHeldText() const;
    std::string GetBareInventoryId() const;
    /// The request's first two parameters take the inventory id and the amount.
    void Send(UIServerRequest& request);
    /// Takes the amount that was sent off the stack, and returns it.
    int32_t BookSent();

    GenericItemInfo curItemInfo;
    int32_t chosen = 1;
    int32_t held = 0;

private:
    void Choose(int32_t amount);

    /// Kept apart from the choice, which may change before the reply comes.
    int32_t sent = 0;
};

}  // namespace game
