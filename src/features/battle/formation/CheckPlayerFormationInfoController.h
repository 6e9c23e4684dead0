#pragma once

#include "features/partners/ZVFormationDataManager.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
}  // namespace engine

namespace game {

class DynamicUISprite;
class FormationPartnerItem;

/// "ZVCheckPlayerFormationInfoUI": shows another player and one of that player's teams. The parameter is {"mainData":
/// {"icon", "name", "level", "allianceName"}, "uid", "type", "data_type", "data"}.
class CheckPlayerFormationInfoController : public UIController {
    DESCRIBE(CheckPlayerFormationInfoController, UIController)
public:
    Ref<DynamicUISprite> PlayerIconSprite;
    Ref<Label> NameLabel;
    Ref<Label> LevelLabel;
    Ref<Label> AllianceNameLabel;
    Ref<SceneObject> PartnerRoot;
    /// Used for the first partner, and copied for the others.
    Ref<FormationPartnerItem> PartnerItemTemplate;

    void ShowMainInfo(const Value& mainData);
    void ShowFormationInfo(const ZVFormationDataManager::OtherTeam& partners);

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
