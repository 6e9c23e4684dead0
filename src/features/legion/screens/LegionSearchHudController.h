/*
 * Declares the search screen and the row for one legion in its results. The screen also holds the
 * views for founding a legion and choosing its icon, which work together through delegates that it
 * sets in OnCreated.
 */
#pragma once

#include "engine/scene/SetShown.h"
#include "engine/ui/controls/ScrollView.h"
#include "features/alliance/AllianceScreen.h"
#include "features/alliance/legion/LegionData.h"
#include "features/legion/screens/NameViews.h"

namespace game {

// One legion in the results, with its conditions and the state of the player's application.
class LegionSearchItem : public Component {
    DESCRIBE(LegionSearchItem, Component)
public:
    // Set by SetData and sent with both clicks, so a reused row acts for the legion it shows now.
    int32_t legionID = 0;
    Ref<Button> applyBtn;
    Ref<Button> cancelApplyBtn;
    Ref<Label> conditionLabel;
    Ref<Label> conditionNoteLabel;
    Ref<Label> peopleNumLabel;
    Ref<Label> legionLevelLabel;
    Ref<Label> legionNameLabel;
    Ref<Label> applyLabel;
    Ref<Sprite> lgionIconSpt;

    void SetData(const SearchItemData& data);
    void OnClickApply();
    void OnClickCancelApply();
};

/// "ZVSearchJTMenu": where a player without a legion joins or founds one.
class LegionSearchHudController : public AllianceScreen {
    DESCRIBE(LegionSearchHudController, AllianceScreen)
public:
    Ref<TextInput> searchInput;
    Ref<ScrollView> scrollView;
    Ref<LegionSearchItem> searchItemTemplate;
    std::vector<Ref<LegionSearchItem>> searchItems;
    Ref<SceneObject> emptyHint;
    Ref<LegionCreateView> legionCreateView;
    Ref<LegionChangeIconView> legionChangeIconView;

    void SetData(const std::vector<SearchItemData>& searchItemDatas);

    void OnClickSearchGroup();
    void OnClickQuickJoin();
    void OnClickCreateGroup() { SetShown(legionCreateView, true); }

    bool IsFullscreen() const override { return true; }
    void OnCreated() override;
    Task OnAddToStack() override;

private:
    // The player has no legion yet while using this screen, unlike on the main screen.
    bool IsForMembersOnly() const override { return false; }
    void OnLegionAccount(const AllianceAccount& account);

    // The start value lies far enough back for the first search to pass the guard.
    double _waitSearchTime = kLongAgo;
};

}  // namespace game
