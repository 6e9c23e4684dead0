#pragma once

#include "playerdata/widgets/UIServerRequest.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// Base of the screens on which the player equips heroes from the bag. Moves change the player's data at once, and are
/// sent with the UIServerRequest on the screen's object when the player leaves or the screen is closed. If the server
/// refuses them, they are undone.
class InventoryScreen : public UIController {
    DESCRIBE(InventoryScreen, UIController)
public:
    /// Optional: the parent of the tweens that play when the screen opens.
    Ref<SceneObject> mAniamtionTarget;

    bool SendEquipRequest();
    void OnEquipResponse(const QZ::Lumox::Response& response);
    void OnPopAttrClick();
    void StartAnimation();

    bool IsFullscreen() const override { return true; }
    void OnCancelButtonClick() override { SendEquipRequest(); }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;

private:
    void UndoMoves() const;

    /// The pieces that are worn according to the server: their paths, indexed by the paths of the slots.
    std::map<std::string, std::string> committed;
    /// Those in the last request.
    std::map<std::string, std::string> sent;
    std::string account;
};

}  // namespace game
