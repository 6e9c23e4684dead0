#pragma once

#include "engine/ui/Sprite.h"
#include "features/alliance/screens/AllianceScreen.h"
#include "features/common/items/UIShowItem.h"

namespace game {

/// A cart on offer.
class TransferDartItem : public Component {
    DESCRIBE(TransferDartItem, Component)
public:
    Ref<Label> DartNameLabel;
    Ref<Sprite> DartSprite;
    Ref<UIShowItem> RewardItem1;
    Ref<UIShowItem> RewardItem2;
    /// Shown while the cart can be accepted, and once it is.
    Ref<SceneObject> offeredButtons;
    Ref<SceneObject> acceptedButtons;

    /// Null hides the item.
    void Fill(const std::shared_ptr<TransferDartMember>& cart);

    void OnReceiveBtnClick();
    void OnStartBtnClick();
    void OnApplyHelpBtnClick();

    /// False, and tells the player why, if no cart can be accepted now.
    static bool CheckCanAccept();
    /// Starts the escort unless it is under way, then closes the screen and walks to the cart's NPC.
    static void SetOff(const std::shared_ptr<TransferDartMember>& cart, UIController& screen);

private:
    std::shared_ptr<TransferDartMember> mItemData;
};

}  // namespace game
