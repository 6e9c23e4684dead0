#pragma once

#include "characters/views/UI3DLobby.h"
#include "engine/ui/TextureWidget.h"
#include "ui/common/controls/UITabController.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// The stores, one on each tab ("StoreView" and "ZVStoreUI"); opened with a tab's name, such as "arena".
class UIStoreController : public UIController {
    DESCRIBE(UIStoreController, UIController)
public:
    Ref<UITabController> categoryTabs;
    /// Shows the shopkeeper.
    Ref<TextureWidget> LobbyTexture;

    /// Its tweens play as the screen opens.
    Ref<SceneObject> mAniamtionTarget;

    /// For layouts with shortcuts to other functions: one over each, which takes the taps until the function is open.
    std::vector<Ref<BoxCollider>> m_TopButtonsCollider;

    void OnLimitButtonClick();

    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    void OnFocus() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    void BlockClosedFunctions();

    Ref<UI3DLobby> Lobby;
};

}  // namespace game
