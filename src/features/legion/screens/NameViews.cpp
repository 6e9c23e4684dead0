/*
 * Runs the small views that create a legion, rename it and pick its badge, and a label that draws
 * its own shadow. The create view and its picker decide nothing themselves: they pass the player's
 * input on through delegates. The rename view copies the current name and badge when it is
 * enabled, compares them with the edited ones on confirmation, and sends a request only if
 * something differs. Its reply handler is static, so it doesn't depend on the view, which is
 * closed by then.
 */
#include "features/legion/screens/NameViews.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Utf16.h"
#include "engine/layout/LayoutBox.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/motion/Tween.h"
#include "features/alliance/AllianceScreen.h"
#include "features/alliance/legion/LegionModel.h"
#include "features/legion/LegionLogic.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LegionCreateView, input, costLabel, legionIconSpt, sendCreateBtn, OnInputChanged,
                 OnClickChangeLegionIcon, OnClickSendCreateLegion, OnClickClose)
DESCRIBE_MEMBERS(LegionChangeIconItem, icon, btn, OnClickIcon)
DESCRIBE_MEMBERS(LegionChangeIconView, activeSprite, listItems, OnClickConfirm, OnClickClose)
DESCRIBE_MEMBERS(LegionIconEditView, Icon, IconButtons, GetIcon, BtnClicked, OnClickClose)
DESCRIBE_MEMBERS(LegionNameEditView, LegionIcon, JxIcon, Icon, IconEditView, NameLabel, BtInput,
                 OnClickChangeLegionName, EditIconClicked, OnClickClose)
DESCRIBE_MEMBERS(LegionQRPtest, NameEdit, IconEdit, OnIconClick)
DESCRIBE_MEMBERS(newUILabel)

void LegionCreateView::OnEnabled() {
    costLabel->SetText(LegionLogic::kCreateCost);
    // Derives the button's state from the text that is already in the field, so it is right before
    // the first keystroke.
    OnInputChanged();
    RestartTweens(GetSceneObject());
}

void LegionCreateView::SetLegionIcon(const std::string& spriteName) {
    if (!spriteName.empty()) legionIconSpt->SetSpriteName(spriteName);
}

void LegionCreateView::OnInputChanged() {
    ZVUIUtil::SetGreyButtonEnable(*sendCreateBtn, !input->GetValue().empty());
}

void LegionCreateView::OnClickClose() {
    input->SetValue("");
    GetSceneObject().SetActive(false);
}

void LegionChangeIconView::OnCreated() {
    // Connected once here rather than in OnEnabled, which would add the handler again at every
    // opening.
    for (const auto& item : listItems) item->choiceIconAction.Add(this, &LegionChangeIconView::OnChoiceIcon);
}

void LegionChangeIconView::OnEnabled() {
    RestartTweens(GetSceneObject());
}

void LegionChangeIconView::OnChoiceIcon(const std::string& iconName, Button& btn) {
    // Closing the view doesn't reset this name, so a later confirmation without a new click passes
    // on the previous choice.
    choiceSpriteName = iconName;
    SetShown(activeSprite, true);
    activeSprite->GetSceneObject().SetPosition(btn.GetSceneObject().GetPosition());
}

void LegionChangeIconView::OnClickConfirm() {
    confirmIconAction(choiceSpriteName);
    OnClickClose();
}

// Returns nothing: it remembers the id and tints its button grey, the others white. An id without
// a button, such as -1, leaves all of them white but is still stored for BtnClicked.
void LegionIconEditView::GetIcon(int32_t iconID) {
    constexpr Colour kChosen{0.5f, 0.5f, 0.5f, 1};
    IconID = iconID;
    for (int32_t id = 0; id < std::ssize(IconButtons); ++id)
        IconButtons[id]->SetDefaultColour(id == iconID ? kChosen : Colour::white);
}

// GetIcon only marks a button. The sprite changes here, so leaving through OnClickClose keeps the
// former badge.
void LegionIconEditView::BtnClicked() {
    Icon->SetSpriteName(LegionModel::GetBadgeSprite(IconID));
    OnClickClose();
}

void LegionNameEditView::OnEnabled() {
    BtInput->SetValue(NameLabel->GetText());
    Icon->SetSpriteName(LegionIcon->GetSpriteName());
}

void LegionNameEditView::EditIconClicked() {
    SetShown(IconEditView, true);
    // The id comes from the badge being edited, not from LegionIcon, so the picker marks a choice
    // that hasn't been sent yet.
    IconEditView->GetIcon(LegionModel::GetBadgeId(Icon->GetSpriteName()));
}

void LegionNameEditView::OnClickChangeLegionName() {
    const std::string name = BtInput->GetValue();
    const std::string badge = Icon->GetSpriteName();
    // This check comes before the view closes, so the player can correct the name at once.
    if (Utf16Length(name) <= 1) return ShowNotice("ID_LEGION_NAME_TOO_SHORT");
    OnClickClose();
    // Both must be the same. A new badge with the old name still goes to the server.
    if (badge == LegionIcon->GetSpriteName() && name == NameLabel->GetText())
        return ShowNotice("ID_LEGION_NOTHING_CHANGED");

    LegionLogic& logic = LegionLogic::Instance();
    const Action<> refetch{&logic, &LegionLogic::RequestDetail};
    // Set up before the request whose errors they describe. Refetching matters because the sprites
    // below change without waiting for the reply.
    logic.Expecting({{"noChanges", "ID_LEGION_NOTHING_CHANGED", refetch},
                     {"name_min_len", "ID_LEGION_NAME_TOO_SHORT", refetch},
                     {"need top set name or notice", "ID_LEGION_NAME_TOO_SHORT", refetch}});
    const int32_t aid = LegionModel::GetInstance().legionData.legionID;
    logic.GetAPI().LegionRename(aid, name, LegionModel::GetBadgeId(badge), ResProcess);
    LegionIcon->SetSpriteName(badge);
    JxIcon->SetSpriteName(badge);
}

void LegionNameEditView::ResProcess(const Value& result) {
    if (result) GameDataLumoxManager::Instance().ProcessIncomingData(result, true);
    else LegionLogic::Instance().RequestDetail();
    LegionLogic::Instance().SendGetAlliance();
}

void LegionQRPtest::OnCreated() {
    NameEdit->SetActive(false);
    IconEdit->SetActive(false);
}

void newUILabel::OnStarted() {
    parent = GetSceneObject().Get<Label>();
    if (!parent) return;
    // The copy is disabled, too, so that it doesn't create its own shadow.
    SetEnabled(false);
    SceneObject& copy = Clone(GetSceneObject(), &GetSceneObject());
    // The copy is a child of the label it was cloned from, so keeping the label's scale would
    // apply that scale twice.
    copy.SetLocalScale(Vec3(1));
    // A tenth of the font size: size 24 gives 2.4, which becomes -2 in the layout box after
    // rounding.
    const float drop = 0.1f * float(parent->GetFontSize());
    copy.SetLocalPosition({0, -drop, 0});
    // The layout would put the copy exactly behind the label.
    if (auto* box = copy.Get<LayoutBox>()) {
        box->at = BoxPlace::Fill;
        box->y = -int(std::lround(drop));
    }
    son = copy.Get<Label>();
    son->SetDepth(parent->GetDepth() - 1);
    son->SetColour(Colour::black);
    // Only the original is enabled again, so that its OnFrame runs. The copy stays disabled.
    SetEnabled(true);
}

void newUILabel::OnFrame() {
    // Stays null if the object has no label. The offset isn't updated below, so it keeps fitting
    // the font size at the start.
    if (!son) return;
    son->SetText(parent->GetText());
    son->SetFontSize(parent->GetFontSize());
}

}  // namespace game
