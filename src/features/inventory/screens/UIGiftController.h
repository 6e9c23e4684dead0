#pragma once

#include "playerdata/widgets/UIServerRequest.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// "UIGift": the lead hero's skills for a team. Opened with the team's id, or a table with "OnClose".
class UIGiftController : public UIController {
    DESCRIBE(UIGiftController, UIController)
public:
    /// The object with the ISkillPanel and the request that saves the selection.
    Ref<SceneObject> SkillGrid;

    void OnSetHeroSkillResponse(const QZ::Lumox::Response& response);
    void FireEvent();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    void OnCreated() override;

private:
    Delegate<void()> OnClose;
};

}  // namespace game
