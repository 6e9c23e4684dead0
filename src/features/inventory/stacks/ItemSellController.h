/*
 * Adds a price and a sell request to the amount chooser, with OnSell starting a sale and
 * OnResponse finishing it.
 */
#pragma once

#include "features/inventory/stacks/ItemAmountController.h"
#include "playerdata/widgets/UIServerRequest.h"

namespace engine {
class Label;
}

namespace game {

/// "GenericSellView": sells items of a stack.
class ItemSellController : public ItemAmountController {
    DESCRIBE(ItemSellController, ItemAmountController)
public:
    Ref<Label> m_SellPriceLabel;
    Ref<Label> m_NumLabel;
    Ref<Label> m_SellNumLabel;
    Ref<Label> m_GetGoldNumLabel;
    Ref<Button> m_ReduceBtn;
    Ref<Button> m_AddBtn;
    Ref<Button> m_MaxBtn;
    Ref<Button> m_SellBtn;
    // Its replies reach OnResponse, which OnCreated registers.
    Ref<UIServerRequest> m_SellReq;

    void OnSell() { Send(*m_SellReq); }
    void OnResponse(const QZ::Lumox::Response& response);

    void OnCreated() override;

private:
    void UpdateInfo() override;
    // Writes held as the new amount, so call it only after BookSent.
    void TakeFromBag(const std::string& path);
    // Needs the path with its "inventory." prefix to match the tooltip's item.
    void RefeshBag(const std::string& path);
};

}  // namespace game
