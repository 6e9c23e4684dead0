/*
 * Fills the cells of the partner list and turns drags on them into callbacks. The scroll list
 * hands its three callbacks to a cell whenever it fills one, and the cell calls them when a drag
 * starts, moves or ends. The flag isDragingByIcon pairs each reported start with one end.
 */
#include "features/battle/formation/CombatPartnerDynamicScroll.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/DragScrollView.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/partners/FormationUtil.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "features/partners/UIBuddyShowItem.h"
#include "ui/common/textures/ZVIconMaskHelper.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

DESCRIBE_MEMBERS(CombatPartnerCellController, HeadTexture, LevelLabel, PropertyBG, QualityBorder, StarList,
                 SelectLightFX, NameLabel, dragScrollView)
DESCRIBE_MEMBERS(CombatPartnerDynamicScroll)

void CombatPartnerCellController::Fill(const PartnerPtr& partner) {
    ItemData = partner;
    const HeroInfoTemplate& hero = *partner->HeroInfo;
    HeadTexture->SetTextureName(hero.icon);
    // Partners the player doesn't have are still listed, but their portrait is drawn in the
    // disabled colour.
    HeadTexture->target->SetColour(FormationUtil::IsHave(*partner) ? ZVUIUtil::NormalColor : ZVUIUtil::DisenableColor);
    PropertyBG->SetSpriteName(UIBuddyShowItem::AttrToLevelBG(hero.char_type));
    LevelLabel->SetText(partner->Level());
    NameLabel->SetText(hero.name);
    // The grade is used directly as an index, so the list needs an entry for each role_grade that
    // occurs.
    const std::string frame = SmallPartnerPacketRule::QUALITY_2_BG_LINE_LIST[hero.role_grade];
    for (Sprite* border : QualityBorder->GetSceneObject().GetAllBelow<Sprite>(Search::All))
        border->SetSpriteName(frame);
    SetStarNum();
}

void CombatPartnerCellController::SetStarNum() {
    ShowFirst(StarList, ItemData->HeroInfo->init_star);
}

void CombatPartnerCellController::SetSelected(bool isSelect) {
    SceneObject& cell = GetSceneObject();
    const Vec3 place = cell.GetLocalPosition();
    // A selected cell is raised to y = 30 and enlarged by a fifth. Deselecting sets y to 0 and not
    // to an earlier value, so cells have to rest at y = 0.
    cell.SetLocalPosition({place.x, isSelect ? 30 : 0, place.z});
    cell.SetLocalScale(isSelect ? Vec3(1.2f, 1.2f, 1) : Vec3(1));
    SelectLightFX->SetActive(isSelect);
}

void CombatPartnerCellController::OnDragStart() {
    // Switched off even if no callback is set, so that the list doesn't scroll along with the
    // drag. OnDragEnd switches it on again before its own early return, so it can't stay disabled.
    if (dragScrollView) dragScrollView->SetEnabled(false);
    if (!onDragStartFunc || isDragingByIcon) return;
    isDragingByIcon = true;
    onDragStartFunc(*this);
}

void CombatPartnerCellController::OnDragEnd() {
    if (dragScrollView) dragScrollView->SetEnabled(true);
    if (!onDragEndFunc || !isDragingByIcon) return;
    // Cleared before the callback, so a second end without a new start reports nothing.
    isDragingByIcon = false;
    onDragEndFunc();
    SetSelected(false);
}

void CombatPartnerDynamicScroll::OnFilled(CombatPartnerCellController& cell, const PartnerPtr&) {
    // The callbacks are copied, so they have to be set on the list before it is filled. A later
    // change reaches a cell only when it is filled again.
    cell.onDragStartFunc = onDragStartFunc;
    cell.onDragFunc = onDragFunc;
    cell.onDragEndFunc = onDragEndFunc;
}

}  // namespace game
