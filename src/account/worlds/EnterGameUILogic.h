#pragma once

#include "shell/util/objects/ResourcesReference.h"
#include "ui/framework/stack/UIController.h"

#include <optional>

namespace engine {
class Label;
class TextureWidget;
}  // namespace engine

namespace game {

/// The view "EnterGameUI": shows the selected world and lets the player enter it.
class EnterGameUILogic : public UIController {
    DESCRIBE(EnterGameUILogic, UIController)
public:
    Ref<SceneObject> m_Container;
    Ref<Label> m_WorldName_Label;
    /// Shown while the player's character in this world waits for its deletion.
    Ref<SceneObject> resetSign;
    Ref<TextureWidget> m_BG;
    Ref<TextureWidget> m_Brand;
    ResourcesReference m_BGResource;
    ResourcesReference m_BrandResource;

    /// Shows the selected world. If the server hasn't selected one, selects a world.
    void FillWorldData();

    void OnSelectWorldBtnClick();
    void OnNoticeBtnClick();
    void OnOfficialWebBtnClick() {}
    /// Deletes the character in the shown world when the player enters that world.
    void OnResetGameBtnClick();
    /// Returns to the login methods.
    void OnSwitchAccountBtnClick();
    void OnEnterGameBtnClick();

    bool Visibility() const override { return m_Container->IsActive(); }
    void Show(bool isShowing) override { m_Container->SetActive(isShowing); }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void SetWorldToReset(std::optional<int32_t> worldId);

    bool m_showNotice = true;
    std::optional<int32_t> worldToReset;
    /// The music that was started by this screen.
    std::string music;
};

}  // namespace game
