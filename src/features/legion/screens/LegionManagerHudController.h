/*
 * Declares the screen for joining conditions and applications, and the row for one application.
 * The screen keeps two versions of the conditions: the edited ones in limitLevel and
 * _isOpenApprove, and the legion's own in savedLimit, which tells whether an update may overwrite
 * the edits.
 */
#pragma once

#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/alliance/AllianceScreen.h"
#include "features/alliance/legion/LegionData.h"

namespace game {

// One application. It handles its own two answers, so the screen only has to fill it.
class LegionApproveItem : public Component {
    DESCRIBE(LegionApproveItem, Component)
public:
    int64_t approveID = 0;
    Ref<Label> nameLabel;
    Ref<Label> levelLabel;

    void SetData(const RequestJoinData& request);
    void OnClickConsentApprove();
    void OnClickRefuseApprove();
};

/// "ZVLegionManagerMenu": the conditions for joining, and the received applications. Changes are local until saved.
class LegionManagerHudController : public AllianceScreen {
    DESCRIBE(LegionManagerHudController, AllianceScreen)
public:
    Ref<Label> limitLevelLabel;
    Ref<Label> requestNumLabel;
    Ref<Button> saveLimitBtn;
    Ref<Sprite> choiceOpenSpt;
    Ref<Sprite> choiceCloseSpt;
    Ref<LegionApproveItem> approveItemTemplate;
    // The rows made from approveItemTemplate, in the order of the requests; their number follows
    // the data at each SetData.
    std::vector<Ref<LegionApproveItem>> listApproveItem;
    Ref<ScrollView> scrollView;

    void SetData(const LegionData& data);
    void ChangeOpen(bool isAdminSaveLimit);

    void OnClickIncreaseLimit();
    void OnClickReduceLimit();
    void OnClickOpenApprove() { SetOpenApprove(true); }
    void OnClickCloseApprove() { SetOpenApprove(false); }
    void OnClickTotalReject();
    void OnClickSaveLimitBtn();

    void OnCreated() override;
    Task OnAddToStack() override;

private:
    void SetLimitLevel(int64_t level);
    void SetOpenApprove(bool isOpen);
    void OnByKickOut();

    // What the label shows and what saving sends. It may differ from savedLimit until then.
    int32_t limitLevel = 0;
    bool _isOpenApprove = false;
    /// The legion's present conditions, once they have been shown.
    std::optional<std::pair<int32_t, bool>> savedLimit;
};

}  // namespace game
