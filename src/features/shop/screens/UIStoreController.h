#pragma once

#include "characters/views/UI3DLobby.h"
#include "engine/ui/TextureWidget.h"
#include "ui/common/controls/UITabController.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// "StoreView" and "ZVStoreUI": all stores, each on its own tab. Opened with the name of a tab, such as "arena".
class UIStoreController : public UIController {
    DESCRIBE(UIStoreController, UIController)
public:
    Ref<UITabController> categoryTabs;
    /// Shows the shopkeeper.
    Ref<TextureWidget> LobbyTexture;

    /// The parent of the tweens that play when the screen opens.
    Ref<SceneObject> mAniamtionTarget;

    /// For layouts with buttons for other functions: colliders that block these buttons until the functions unlock.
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
