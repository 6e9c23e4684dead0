#pragma once

#include "features/common/items/GenericItemInfo.h"
#include "ui/framework/stack/UIController.h"

namespace game {

class UIGameItem;
class UIServerRequest;

/// Base of the screens in which the player chooses how many items of a stack to sell or use. The parameter is a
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
    /// Shows the item's texts, the chosen amount and the amount in the stack.
    virtual void UpdateInfo() = 0;
    std::string GetHeldText() const;
    std::string GetBareInventoryId() const;
    /// Sends the inventory id and the chosen amount as the request's first two parameters.
    void Send(UIServerRequest& request);
    /// Subtracts the amount that was sent from the stack, and returns it.
    int32_t BookSent();

    GenericItemInfo curItemInfo;
    int32_t chosen = 1;
    int32_t held = 0;

private:
    void Choose(int32_t amount);

    /// The amount in the last request. The player may change `chosen` before the reply arrives.
    int32_t sent = 0;
};

}  // namespace game
