/*
 * One set of widgets serves every outcome: OnAddToStack chooses the content and ShowOutcome
 * displays it.
 */
#pragma once

#include "features/alliance/AllianceScreen.h"
#include "features/common/items/UIShowItem.h"

namespace game {

/// Shows the result of the last escort or robbery; see AllianceEscortUtil::OpenEscortResultHud.
class DartResultController : public AllianceScreen {
    DESCRIBE(DartResultController, AllianceScreen)
public:
    Ref<Label> TitleLabel;
    Ref<Label> ResiduePrefixLabel;
    Ref<Label> ResidueNumLabel;
    Ref<UIShowItem> RewardItem1;
    Ref<UIShowItem> RewardItem2;
    Ref<Label> ContinueBtnLabel;
    Ref<SceneObject> RewardRoot;
    Ref<Label> FailTipsLabel;

    void OnSureBtnClick() { Close(); }
    void OnContinueBtnClick();

    Task OnAddToStack() override;

protected:
    // Lets the result appear even for a player who is not an alliance member.
    bool IsForMembersOnly() const override { return false; }

private:
    // Empty rewards hide the whole reward area, and a null failTipId hides the tip.
    void ShowOutcome(const char* titleId, const std::vector<ShowItemData>& rewards, const char* failTipId = nullptr);
};

}  // namespace game
