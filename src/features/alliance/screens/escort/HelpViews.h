#pragma once

#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceScreen.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

/// A member whom the player can ask for help.
class ApplyHelpDynamicCellController : public DynamicCellController<std::shared_ptr<ApplyHelpNode>> {
    DESCRIBE(ApplyHelpDynamicCellController, DynamicCellController<std::shared_ptr<ApplyHelpNode>>)
public:
    Ref<Label> PlayerNameLabel;
    Ref<Label> PlayerLevelLabel;
    Ref<DynamicUISprite> PlayerIcon;
    Ref<Button> ApplyBtn;
    /// Replaces the button when the member has been asked.
    Ref<SceneObject> HasApplyBtn;

    void Fill(const std::shared_ptr<ApplyHelpNode>& member) override;
    void Clean() override;
    void OnApplyHelpClick();

private:
    std::shared_ptr<ApplyHelpNode> mItem;
};

class ApplyHelpDynamicScroll : public DynamicGridScroll<ApplyHelpDynamicCellController> {
    DESCRIBE(ApplyHelpDynamicScroll, DynamicGridScroll<ApplyHelpDynamicCellController>)
};

/// Lets the player ask other members for help with the current escort.
class ApplyHelpController : public AllianceScreen {
    DESCRIBE(ApplyHelpController, AllianceScreen)
public:
    Ref<Label> ResidueApplyHelpNumLabel;
    Ref<ApplyHelpDynamicScroll> Scroll;

    void OnRefreshBtnClick() { Escort().GetApplyHelpInfo(); }

    Task OnAddToStack() override;
    void OnFocus() override;

private:
    void OnDataListenter();
};

/// A request for help from another member.
class HelpApplyDynamicCellController : public DynamicCellController<std::shared_ptr<HelpApplyNode>> {
    DESCRIBE(HelpApplyDynamicCellController, DynamicCellController<std::shared_ptr<HelpApplyNode>>)
public:
    Ref<Label> PlayerNameLabel;
    Ref<Label> PlayerLevelLabel;
    Ref<DynamicUISprite> PlayerIcon;

    void Fill(const std::shared_ptr<HelpApplyNode>& request) override;
    void Clean() override;
    void OnAgreeBtnClick();
    void OnRejectBtnClick();

private:
    std::shared_ptr<HelpApplyNode> mItemData;
};

class HelpApplyDynamicScroll : public DynamicGridScroll<HelpApplyDynamicCellController> {
    DESCRIBE(HelpApplyDynamicScroll, DynamicGridScroll<HelpApplyDynamicCellController>)
};

/// The requests for help that the player has received.
class HelpApplyController : public AllianceScreen {
    DESCRIBE(HelpApplyController, AllianceScreen)
public:
    Ref<Label> ResidueHelpNumLabel;
    Ref<HelpApplyDynamicScroll> Scroll;

    Task OnAddToStack() override;
    void OnFocus() override;

private:
    void OnDataListener();
};

}  // namespace game
