#pragma once

#include "features/common/stacks/ItemAmountController.h"
#include "playerdata/widgets/UIServerRequest.h"

namespace engine {
class Label;
}

namespace game {

class ItemUseDataLookup;

/// The view "GenericUseView".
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
    /// Mustn't merge its reply, see TakeReply.
    Ref<UIServerRequest> mUseRequest;
    Ref<ItemUseDataLookup> dataLookup;

    void OnUse();
    void OnResponse(const QZ::Lumox::Response& response);

    /// Announces what using an item has brought, merges the reply and refreshes the bag. Says why if the request
    /// failed, and returns false.
    static bool TakeReply(const QZ::Lumox::Response& response, ItemUseDataLookup& resources);
    /// Announces the items and hero shards of which the reply has more than the player's data.
    static void ShowAward(const Value& data);

    void OnCreated() override;

private:
    void UpdateInfo() override;
};

}  // namespace game
