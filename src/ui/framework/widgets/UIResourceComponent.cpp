/*
 * At its creation the component listens for clicks on its target, and a tap on one of the listed
 * resources passes the id and a position to the tooltip hook.
 */
#include "ui/framework/widgets/UIResourceComponent.h"

#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "playerdata/widgets/TooltipHooks.h"
#include "ui/common/util/OpenGuarded.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UIResourceComponent, m_ClickTarget, m_Anchor, m_ResID)

void UIResourceComponent::OnCreated() {
    if (!m_ClickTarget) return;
    SceneObject& target = m_ClickTarget->GetSceneObject();
    // A collider that is there already keeps its size.
    if (!target.Get<Collider>()) FitCollider(target);
    target.GetOrAdd<EventTrigger>().onClick.Add(this, &UIResourceComponent::OnTap);
}

void UIResourceComponent::OnTap() {
    // The others are explained elsewhere.
    static constexpr std::string_view kExplained[] = {"alliance-gold", "arena-gold", "expedition-gold", "train",
                                                      "ladder-gold"};
    // The whole id must match: "arena-gold" goes on, while plain "gold" ends here.
    if (std::ranges::find(kExplained, m_ResID) == std::end(kExplained)) return;
    IgnoreSecondTap();
    // Without an anchor the tooltip is placed at the component's own object.
    GetTooltipHooks().showSources(m_ResID, (m_Anchor ? *m_Anchor : GetSceneObject()).GetPosition());
}

}  // namespace game
