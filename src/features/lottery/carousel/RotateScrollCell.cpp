/*
 * Keeps one carousel card in its place on the ring and switches its interactive parts with the
 * selection. Once SetAnchors has supplied the carousel and two points, OnFrame derives the card's
 * position, scale and alpha from whichever point is in front. SetData leaves the card unselected,
 * so a selection has to follow it.
 */
#include "features/lottery/carousel/RotateScrollCell.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Panel.h"
#include "features/lottery/carousel/RotateScroll.h"

namespace game {

DESCRIBE_MEMBERS(RotateScrollCell, m_RotateScroll, m_OneBtnCollider, m_TenBtnCollider, m_PreviewBtnCollider,
                 m_NeedDisableObj, m_FxObj, m_TweenRotation)

void RotateScrollCell::SetAnchors(RotateScroll& carousel, SceneObject& first, SceneObject& second) {
    m_RotateScroll = &carousel;
    m_PosAnchor1 = &first;
    m_PosAnchor2 = &second;
}

void RotateScrollCell::SetData(const UILotteryScrollItemData& data) {
    m_Data = data;
    GetSceneObject().SetName(data.type);
    if (auto* pool = GetSceneObject().GetBelow<ILotteryPanel>(Search::All)) pool->Init(data.ToTable());
    UpdateEnable(false);
}

void RotateScrollCell::UpdateEnable(bool state) {
    for (const auto& collider : {m_OneBtnCollider, m_TenBtnCollider, m_PreviewBtnCollider}) {
        if (collider) collider->SetEnabled(state);
    }
    if (m_FxObj) m_FxObj->SetActive(state);
    if (m_NeedDisableObj) m_NeedDisableObj->SetActive(state);
}

void RotateScrollCell::OnCellSelect(bool state, bool forward) {
    UpdateEnable(state);
    if (!state || !m_TweenRotation) return;
    // Forward swings z from 30 to -30, backward from -30 to 30.
    const Vec3 swing(0, 0, forward ? 30 : -30);
    m_TweenRotation->from = swing;
    m_TweenRotation->to = -swing;
    m_TweenRotation->ResetToBeginning();
    m_TweenRotation->PlayForward();
}

void RotateScrollCell::OnFrame() {
    // SetAnchors sets the carousel together with the anchors, so this also skips cards that
    // haven't been placed on a ring yet.
    if (!m_PosAnchor1 || !m_PosAnchor2) return;
    Vec3 place = m_RotateScroll->GetPlace(*m_PosAnchor1);
    // A z of 0 or less counts as behind. The second anchor is then taken without testing its own
    // z.
    if (place.z <= 0) place = m_RotateScroll->GetPlace(*m_PosAnchor2);

    SceneObject& card = GetSceneObject();
    if (auto* page = card.GetBelow<Panel>(Search::All)) page->SetAlpha(m_RotateScroll->GetAlpha(place.z));
    card.SetLocalScale(Vec3(m_RotateScroll->GetScale(place.z)));
    card.SetLocalPosition(place);
}

}  // namespace game
