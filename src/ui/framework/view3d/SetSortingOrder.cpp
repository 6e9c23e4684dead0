/*
 * Gives the renderers of an effect one common sorting order. OnCreated has to note the old order
 * before the first SetLayer overwrites it.
 */
#include "ui/framework/view3d/SetSortingOrder.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Renderer.h"
#include "ui/framework/view3d/EffectRenderers.h"

namespace game {

DESCRIBE_MEMBERS(SetSortingOrder, SortingOrder, isParticle)

void SetSortingOrder::OnCreated() {
    originSortingOrder = GetLayer();
}

int SetSortingOrder::GetLayer() const {
    const auto renderers = FindEffectRenderers(GetSceneObject(), isParticle);
    return renderers.empty() ? 0 : renderers.front()->sortingOrder;
}

void SetSortingOrder::SetLayer(int order) {
    SortingOrder = order;
    // Before the first call the optional is empty and equals no number, so even an order of 0 is
    // applied.
    if (order != currentSortingOrder) SetLayer();
}

void SetSortingOrder::SetLayer() {
    currentSortingOrder = SortingOrder;
    for (Renderer* renderer : FindEffectRenderers(GetSceneObject(), isParticle)) renderer->sortingOrder = SortingOrder;
}

}  // namespace game
