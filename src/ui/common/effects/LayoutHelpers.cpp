/*
 * Applies template settings to neighbouring objects when a component is created, started, shown or
 * hidden. The screen adaptation runs once, on creation, and does nothing unless the screen is
 * clearly wider than 4:3. Position and anchors then shift in proportion to the extra width, each
 * behind its own switch.
 */
#include "ui/common/effects/LayoutHelpers.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"

namespace game {

DESCRIBE_MEMBERS(UiPanelSet, m_nRenderQ)
DESCRIBE_MEMBERS(LinkEnableObject, ObjectToLinkList, isEnableOrDisable)
DESCRIBE_MEMBERS(AspectRatioAdapter, IsPositionChange, AdjustNum, MoveRight, IsAnchorChange, LeftAnchorChange,
                 LeftAnchorAbsValue, LeftAnchorAdjustNum, RightAnchorChange, RightAnchorAbsValue, RightAnchorAdjustNum,
                 TopAnchorChange, TopAnchorAbsValue, TopAnchorAdjustNum, BottomAnchorChange, BottomAnchorAbsValue,
                 BottomAnchorAdjustNum)
DESCRIBE_MEMBERS(TableReposition)
DESCRIBE_MEMBERS(AssetBundleHelper, m_blocking)

void UiPanelSet::OnStarted() {
    if (auto* panel = GetSceneObject().Get<Panel>()) panel->startingRenderQueue = m_nRenderQ;
}

void LinkEnableObject::Switch(bool isActive) const {
    for (const auto& object : ObjectToLinkList) {
        // Empty entries in the list are skipped.
        if (object) object->SetActive(isActive);
    }
}

float AspectRatioAdapter::ScreenRatio() {
    // The screen is two world units high around the origin, so its left edge lies at minus its ratio.
    return -UIRoot::ToWorld(Vec2(0)).x;
}

// On a 16:9 screen this is 1.778 / 1.333 - 1, about 0.33; at 4:3 it is 0.
static float GetExtraWidth() {
    return AspectRatioAdapter::ScreenRatio() / AspectRatioAdapter::StandardRatio - 1;
}

void AspectRatioAdapter::OnCreated() {
    // The ratio must exceed 4:3 by more than 0.2: 16:9 is 0.44 above and is adapted, 3:2 is 0.17
    // above and isn't.
    if (!CheckIfOverSize()) return;
    AdaptPosition();
    AdaptAnchor();
}

void AspectRatioAdapter::AdaptPosition() {
    if (!IsPositionChange) return;
    const float way = AdjustNum * GetExtraWidth();
    // This replaces the local position, so y and z become 0 as well.
    GetSceneObject().SetLocalPosition({MoveRight ? way : -way, 0, 0});
}

void AspectRatioAdapter::AdaptAnchor() {
    auto* widget = GetSceneObject().Get<Widget>();
    if (!IsAnchorChange || !widget) return;
    // The result replaces the anchor's old value, so a repeated call changes nothing. An absolute
    // of 10 with an adjust of 30 gives 20 at 16:9.
    const auto offset = [](int absolute, float adjust) {
        return int(RoundToEven(GetExtraWidth() * adjust + float(absolute)));
    };
    if (LeftAnchorChange) widget->leftAnchor.absolute = offset(LeftAnchorAbsValue, LeftAnchorAdjustNum);
    if (RightAnchorChange) widget->rightAnchor.absolute = offset(RightAnchorAbsValue, RightAnchorAdjustNum);
    if (TopAnchorChange) widget->topAnchor.absolute = offset(TopAnchorAbsValue, TopAnchorAdjustNum);
    if (BottomAnchorChange) widget->bottomAnchor.absolute = offset(BottomAnchorAbsValue, BottomAnchorAdjustNum);
    // The anchors are applied once, after all the chosen sides have their new values.
    widget->UpdateAnchors();
}

}  // namespace game
