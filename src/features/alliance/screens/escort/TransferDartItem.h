#pragma once

#include "engine/ui/widgets/Sprite.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceScreen.h"
#include "features/common/items/UIShowItem.h"

namespace game {

/// A cart that the player can escort.
class TransferDartItem : public Component {
    DESCRIBE(TransferDartItem, Component)
public:
    Ref<Label> DartNameLabel;
    Ref<Sprite> DartSprite;
    Ref<UIShowItem> RewardItem1;
    Ref<UIShowItem> RewardItem2;
    Ref<SceneObject> offeredButtons;
    Ref<SceneObject> acceptedButtons;

    /// Null hides the cart.
    void Fill(const std::shared_ptr<TransferDartMember>& cart);

    void OnReceiveBtnClick();
    void OnStartBtnClick();
    void OnApplyHelpBtnClick();

    /// If no cart can be accepted now, shows a message and returns false.
    static bool CheckCanAccept();
    /// Starts the escort if it hasn't started yet, closes the screen and walks to the cart's NPC.
    static void SetOff(const std::shared_ptr<TransferDartMember>& cart, UIController& screen);

private:
    std::shared_ptr<TransferDartMember> mItemData;
};

}  // namespace game
