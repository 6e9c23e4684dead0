#pragma once

#include "playerdata/widgets/UIServerRequest.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// The view "UIGift": the lead hero's skills for a team. Its parameter is the team's id, or a table with "OnClose".
class UIGiftController : public UIController {
    DESCRIBE(UIGiftController, UIController)
public:
    /// Has an ISkillPanel, and the request that saves the choice.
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
