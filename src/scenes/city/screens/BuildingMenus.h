#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "service/Response.h"

#include <string>

namespace engine {
class Button;
class Sprite;
class TextWidget;
}  // namespace engine

namespace game {

// The menus of the selected building, which the camera shows close up meanwhile.

class BuildingDetailsMenu : public Component {
    DESCRIBE(BuildingDetailsMenu, Component)
public:
    Ref<TextWidget> buildingName;
    Ref<TextWidget> buildingDesc;

    void OnOkBtnClick();
    void OnEnabled() override;
};

class BuildingLevelUpMenu : public Component {
    DESCRIBE(BuildingLevelUpMenu, Component)
public:
    Ref<TextWidget> buildingName;
    Ref<TextWidget> buildingDesc;
    Ref<TextWidget> buildingRequirePlayerText, buildingRequireTownHallText, buildingRequireFoodText,
        buildingRequireOreText;
    Ref<Sprite> buildingRequirePlayerState, buildingRequireTownHallState, buildingRequireFoodState,
        buildingRequireOreState;
    std::string m_EnoughSpriteName;
    std::string m_UnEnoughSpriteName;
    Ref<Button> m_BuildingLevelupBtn;
    Ref<SceneObject> buildingUpgradeDialog;

    void OnLevelUpBtnClick();
    void OnCancelBtnClick();
    void OnEnabled() override;

private:
    void ShowRequirements(int32_t buildingId);
    /// Shows a requirement, and returns true if it is met.
    bool ShowRequirement(TextWidget& text, Sprite& state, const std::string& textId, int32_t needed,
                         int32_t owned) const;
    void OnLevelUp(QZ::Lumox::Response& response);
    Task DelayClose();
};

/// Celebrates an upgrade: a badge pops up, and an effect follows.
class BuildingUPgradeVQ : public Component {
    DESCRIBE(BuildingUPgradeVQ, Component)
public:
    Ref<SceneObject> m_Rating;
    Ref<SceneObject> m_BuildingUpgradeFx;
    /// Seconds for which the effect stays.
    float m_FxDelt = 1;

    void OnOKBtnClick();
    void OnEnabled() override { StartTask(Play()); }

private:
    Task Play();
};

}  // namespace game
