/*
 * Draws the lead hero's skills as icons and grid cells, and turns the player's choice into the
 * grid's selection. Show stores the data and redraws through the virtual UpdateUI, so a cell adds
 * its labels, mask and frame to the plain icon. A cell's tooltip carries OnClickItem as its
 * callback; from there the group's Choose marks the cell as used, resets the other used cells and
 * reports the skill to the SkillGrid. Set m_Open before UpdateUI runs, as both the closed look and
 * Select depend on it.
 */
#include "features/partners/screens/skills/SkillItem.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/partners/SkillGrid.h"
#include "features/tooltips/UITooltipManager.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "shell/events/EventManager.h"
#include "ui/common/controls/PressTriggers.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SkillItem, m_Icon, OnPopupTipsClick, OnRelease)
DESCRIBE_MEMBERS(SelectableSkillItem, m_UIName, m_UIUsed, m_UIClosed, m_SelectedFrame, m_Mask, m_NewTip, m_Group)
DESCRIBE_MEMBERS(SkillGroup, m_GroupIndex)

int32_t SkillStaticData::GetIndex() const {
    // Counts row by row from 0 to 14: group 2, column 3 gives 3 * 1 + 3 - 1 = 5.
    if (group >= 1 && group <= 5 && column >= 1 && column <= 3) return 3 * (group - 1) + column - 1;
    Debug::LogError("SkillItem  Incorect group+{0} column{1}", group, column);
    return 0;
}

void SkillItem::Show(const std::optional<SkillStaticData>& data) {
    m_skilldata = data;
    UpdateUI();
}

void SkillItem::UpdateUI() {
    SetShown(m_Icon, m_skilldata.has_value());
    if (m_skilldata) m_Icon->SetSpriteName(m_skilldata->icon);
}

void SkillItem::OnPopupTipsClick() {
    if (!m_skilldata) return;
    using enum ePressTipAnchorType;
    const Vec3 touch = UIEvents::LastWorldPosition();
    // The signs of the touch position choose the anchor, so (0.3, -0.2) gives RightDown. A
    // coordinate of exactly 0 counts as left or down.
    const auto anchor = touch.x > 0 ? (touch.y > 0 ? RightUp : RightDown) : (touch.y > 0 ? LeftUp : LeftDown);
    UITooltipManager::Instance()->DisplayTooltipForPress(ToText(m_skilldata->skill_id), "Skill", "default", touch,
                                                         anchor);
}

void SkillItem::OnRelease() {
    EventManager::Raise(PressReleaseEvent());
}

bool SelectableSkillItem::Select() {
    // Returning false here also stops Choose, so a tap on a locked or used cell leaves the group's
    // selection as it was.
    if (!m_Open || m_Used) return false;
    m_Used = true;
    // Written before UpdateUI, which reads the same grid state again for m_NewTip.
    SkillGrid::GetState(*m_skilldata).isUsed = true;
    UpdateUI();
    return true;
}

void SelectableSkillItem::OnClickItem() {
    m_Group->Choose(*this);
}

void SelectableSkillItem::ResetUI() {
    m_Used = false;
    UpdateUI();
}

void SelectableSkillItem::UpdateUI() {
    // A cell without a skill is hidden as a whole, and the return below keeps the rest from
    // reading an empty m_skilldata.
    GetSceneObject().SetActive(m_skilldata.has_value());
    if (!m_skilldata) return;
    Super::UpdateUI();
    m_UIName->SetText(m_skilldata->name);

    // The player only selects a skill in the first group; skills of other groups are used as soon as they are unlocked.
    const bool isChoice = m_skilldata->group == 1;
    const bool isChosen = isChoice && m_Used;
    // A used skill is shown as open even if m_Open is false.
    const bool isClosed = !m_Open && !m_Used;
    m_UIUsed->SetText(Localizer::GetString(isChosen ? "ID_USED" : isChoice ? "ID_CAN_USE" : "ID_HAVE_ACTIVITY"));
    m_UIUsed->SetColour(isChosen ? GameColorValue::Yellow_Color : GameColorValue::Green_Color);
    m_UIClosed->SetText(ToText(m_skilldata->unlocklevel) + Localizer::GetString("ID_LEVEL_OPEN"));
    SetShown(m_UIUsed, !isClosed);
    SetShown(m_UIClosed, isClosed);
    SetShown(m_Mask, isClosed);
    SetShown(m_SelectedFrame, isChosen);
    SetShown(m_NewTip, SkillGrid::GetState(*m_skilldata).IsWaiting());
}

void SelectableSkillItem::OnPopupTipsClick() {
    UITooltipManager::Instance()->DisplayTooltipForPress(ToText(m_skilldata->skill_id), "Skill", "default", Vec3(0),
                                                         ePressTipAnchorType::LeftDown, true, m_Open, m_Used,
                                                         {this, &SelectableSkillItem::OnClickItem});
}

void SkillGroup::Choose(SelectableSkillItem& cell) {
    if (!cell.Select()) return;
    for (SelectableSkillItem* other : GetSceneObject().GetAllBelow<SelectableSkillItem>()) {
        // The chosen cell has m_Used set by now too, so it must be left out, or it would be reset
        // at once.
        if (other != &cell && other->m_Used) other->ResetUI();
    }
    GetSceneObject().GetInParents<SkillGrid>()->Select(m_GroupIndex, *cell.m_skilldata);
}

}  // namespace game
