#pragma once

#include "features/inventory/stacks/ItemAmountController.h"
#include "playerdata/widgets/UIServerRequest.h"

namespace engine {
class Label;
}

namespace game {

class ItemUseDataLookup;

/// "GenericUseView": uses items of a stack.
class ItemUseController : public ItemAmountController {
    DESCRIBE(ItemUseController, ItemAmountController)
public:
    Ref<Label> mNumLabel;
    Ref<Label> mContendLabel;
    Ref<Label> mUseNumLabel;
    Ref<Label> mDesLabel;
    Ref<Button> mReduceBtn;
    Ref<Button> mAddBtn;
    Ref<Button> mMaxBtn;
    Ref<Button> mUseBtn;
    /// Must not store its reply automatically, because TakeReply compares it with the old data.
    Ref<UIServerRequest> mUseRequest;
    Ref<ItemUseDataLookup> dataLookup;

    void OnUse();
    void OnResponse(const QZ::Lumox::Response& response);

    /// Shows the rewards of using an item, stores the reply and updates the bag. If the request failed, shows the error
    /// and returns false.
    static bool TakeReply(const QZ::Lumox::Response& response, ItemUseDataLookup& resources);
    /// Shows the items and hero shards whose amount in the reply is higher than in the player's data.
    static void ShowAward(const Value& data);

    void OnCreated() override;

private:
    void UpdateInfo() override;
};

}  // namespace game
