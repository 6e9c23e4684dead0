#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/vip/VIPLevelDataLookup.h"
#include "features/vip/screens/VIPProgressView.h"
#include "platform/store/StoreItem.h"
#include "ui/framework/stack/UIController.h"

#include <vector>

namespace game {

/// One offer of the device's store.
class ChargeItem : public Component {
    DESCRIBE(ChargeItem, Component)
public:
    Ref<Label> TitleLabel;
    Ref<Label> GiveLabel;
    Ref<Label> PriceLabel;
    Ref<SceneObject> SaleGo;
    Ref<Sprite> Icon;

    void SetItem(const QZ::IAP::Item& offer);
};

/// "ChargeView": the offers of diamonds. Top-ups are currently disabled, so the screen only shows a message and closes.
class ChargeController : public UIController {
    DESCRIBE(ChargeController, UIController)
public:
    Ref<VIPProgressView> progress;
    /// The hidden template of the cells.
    Ref<ChargeItem> CloneTarget;

    static std::vector<QZ::IAP::Item> GetShowItems();
    /// Called by the wallet, which finds this method by its name.
    void OnOffersFetched();
    void OnVipPrivilege();

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    void OnVipLevelChanged(const VIPLevelChangedEvent&) { progress->RrefreshProgress(); }

    std::vector<Ref<ChargeItem>> cells;
};

}  // namespace game
