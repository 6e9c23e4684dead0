#pragma once

#include "playerdata/widgets/UIServerRequest.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// Base of the screens on which heroes are dressed from the bag. Moves are written into the player's data at once, and
/// sent with the UIServerRequest on the screen's object when the player leaves. Moves that the server hasn't accepted
/// are undone when the screen goes.
class InventoryScreen : public UIController {
    DESCRIBE(InventoryScreen, UIController)
public:
    /// Holds the tweens of the opening; optional.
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

    /// The path of each worn piece by the path of its slot, as the server knows them.
    std::map<std::string, std::string> committed;
    std::string account;
};

}  // namespace game
