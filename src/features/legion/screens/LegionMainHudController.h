/*
 * Declares the main screen, with four pages of which ChangeMainState shows one, and three views
 * that are shown and hidden independently of the pages. SetData refreshes the pages and views
 * without changing which page is shown.
 */
#pragma once

#include "features/alliance/AllianceScreen.h"
#include "features/legion/screens/LegionPages.h"
#include "features/legion/screens/MemberViews.h"

namespace game {

/// "ZVLegionMainMenu": the legion's main screen, for its members.
class LegionMainHudController : public AllianceScreen {
    DESCRIBE(LegionMainHudController, AllianceScreen)
public:
    enum class ChoiceState { Member, Activity, Donate, Message };

    Ref<LegionPageMember> memberPage;
    // Unlike the other pages, this is a plain scene object: the screen switches it on and off but
    // passes it no data.
    Ref<SceneObject> activityGO;
    Ref<LegionPageDonate> donatePage;
    Ref<LegionPageMessage> messagePage;
    Ref<LegionMailView> mailView;
    Ref<LegionMemberInfoView> infoView;
    Ref<LegionMonthCardView> giveMonthCardView;

    void SetData(const LegionData& data);
    void ChangeMainState(ChoiceState state);

    void OnClickChoiceMember() { ChangeMainState(ChoiceState::Member); }
    void OnClickChoiceActivity() { ChangeMainState(ChoiceState::Activity); }
    void OnClickChoiceDonate() { ChangeMainState(ChoiceState::Donate); }
    void OnClickChoiceMessage();

    bool IsFullscreen() const override { return true; }
    void OnCreated() override;
    Task OnAddToStack() override;

private:
    // These handlers take the uid from the view that was clicked, so the screen needn't store
    // which member is chosen.
    void OnClickMemberItem(int64_t uid);
    void OnClickMonthCard(int64_t uid);
    void OnClickCancelMonthCard(int64_t uid);
    void OnClickGiveMonthCard(int64_t uid);
    void GiveMonthCardSucess(int64_t uid);
    void OnByKickOut();
};

}  // namespace game
