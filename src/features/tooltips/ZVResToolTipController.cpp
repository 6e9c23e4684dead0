/*
 * Fills a tooltip for one resource and moves its bubble next to the touch. Show packs the id and
 * the last touch position into a table and opens the menu with it; SetMenuData takes that table
 * apart again. The texts are set before the bubble is placed, because Place measures the bubble's
 * height.
 */
#include "features/tooltips/ZVResToolTipController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/layout/LayoutBox.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVResToolTipController, bubble, ShowItem, HaveNumLabel, DescTextLabel, Margin)

void ZVResToolTipController::Show(const std::string& resid) {
    auto* menus = GlobalMenuManager::Instance();
    if (menus) menus->Open("ZVResToolTipUI", Table{{"id", resid}, {"screenPos", Value::Of(UIEvents::LastPosition())}});
}

void ZVResToolTipController::SetMenuData(const Value& param) {
    ShowResource(Dot::String("id", param, ""));
    const Value screenPos = Dot::Find("screenPos", param);
    // Without a Vec2 the bubble keeps the position it already has.
    if (screenPos.As<Vec2>()) Place(*screenPos.As<Vec2>());
}

void ZVResToolTipController::ShowResource(const std::string& id) {
    ShowItem->SetItemData({UIGameItem::TYPE_RES, id, 1});
    ZVUIUtil::SetText(HaveNumLabel.Get(), Localizer::Format("ID_RES_OWNED", BalanceResourceUtil::GetResValue(id)));
    const auto item = EconemyTemplateManager::Instance().GetGeneral(BalanceResourceUtil::GetResID(id));
    ZVUIUtil::SetText(DescTextLabel.Get(), item ? item->Desc : Localizer::GetString("ID_RES_NO_DESCRIPTION"));
}

// Uses the UI's world coordinates, in which the screen's height is 2 and its centre is the origin.
void ZVResToolTipController::Place(const Vec2& screenPos) {
    const auto* root = GetSceneObject().GetInParents<UIRoot>();
    if (!root) return;
    // The texts have just changed, so the layout must run before the height is measured below.
    if (auto* box = bubble->Get<LayoutBox>()) box->LayOut();

    constexpr float kGap = 0.1f;
    // Converts design units to world units: with an active height of 1000 a unit is 0.002, and a
    // bubble 200 units high measures 0.4.
    const float unit = 2 / root->GetActiveHeight();
    const float aspect = root->GetScreenSize().x / root->GetScreenSize().y;
    const Vec4 margin = Margin * unit;
    const float height = GetWidgetBounds(*bubble).Size().y * unit;
    const Vec3 touch = UIRoot::ToWorld(screenPos);

    // The visible x range is -aspect to aspect. On a 2000 x 1000 screen with both margins at 0.5,
    // the centre stays between -1.5 and 1.5.
    const float x = std::min(std::max(touch.x, margin.x - aspect), aspect - margin.y);
    // One gap separates the bubble from the touch, the other keeps its top clear of the margin.
    // With a height of 0.4 and no margin, touches below y = 0.4 put the bubble above, centred 0.3
    // higher; others put it below.
    const bool fitsAbove = touch.y < 1 - margin.w - height - 2 * kGap;
    const float rise = height / 2 + kGap;
    bubble->SetPosition({x, fitsAbove ? touch.y + rise : touch.y - rise, bubble->GetPosition().z});
}

}  // namespace game
