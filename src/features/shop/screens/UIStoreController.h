#pragma once

#include "characters/views/UI3DLobby.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/TextureWidget.h"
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

    /// The highlight behind the selected tab. The tabs are equally large.
    Ref<TweenPosition> FlowTween;

    /// The parent of the tweens that play when the screen opens.
    Ref<SceneObject> mAniamtionTarget;

    /// Block the tabs of the arena, ladder, expedition, alliance, hero battle and nation until their functions unlock.
    std::vector<Ref<BoxCollider>> m_TopButtonsCollider;

    void OnLimitButtonClick();
    /// Slides the highlight to a tab's button.
    void ButtonFlow(const SceneObject& button);

    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    void OnCreated() override;
    void OnFocus() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    void BlockClosedFunctions();

    Ref<UI3DLobby> Lobby;
};

}  // namespace game
