/*
 * Hands out sorting orders, render queues and panel depths so that each new screen or effect lies
 * over the earlier ones. Push and PushEffect read the end of the top item's range, shift the new
 * item's panels, renderers or materials to begin there, and append it to the list. Pop gives the
 * range back, so screens must leave from the top, or through Remove if others lie above them.
 */
#include "ui/framework/stack/StackLayers.h"

#include "core/runtime/Debug.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/ui/widgets/DrawCall.h"
#include "engine/ui/widgets/Panel.h"
#include "ui/framework/view3d/SetSortingOrder.h"

#include <algorithm>

namespace game {

using namespace QZ;

static constexpr int kLowestSortingOrder = 10;
static constexpr int kLowestRenderQueue = 3010;
/// Between two panels of one screen, for each step of their sorting orders.
static constexpr int kDepthStride = 100;

// One past the top item's range, and never below 10: after an item that ends at 12 the next begins
// at 13.
int StackLayers::GetHighestSortingOrder() const {
    return items.empty() ? kLowestSortingOrder : std::max(items.back()->lastSortingOrder + 1, kLowestSortingOrder);
}

int StackLayers::GetHighestRenderQueue(const Panel* panel) const {
    int highest = 0;
    // Only effects record a last render queue. Over a screen the result comes from the given
    // panel's last draw call, or is 3010 if there is none.
    if (!items.empty() && items.back()->isEffect) {
        highest = items.back()->lastRenderQueue;
    } else if (panel) {
        const auto calls = GetDrawCalls(*panel);
        if (!calls.empty()) highest = calls.back().renderQueue;
    }
    return std::max(highest, kLowestRenderQueue);
}

/// A SetSortingOrder component overrides the renderer's own order.
static int GetSortingOrder(const Renderer& renderer) {
    const auto* keeper = renderer.GetSceneObject().Get<SetSortingOrder>();
    return keeper ? keeper->SortingOrder : renderer.sortingOrder;
}

static void ChangeSortingOrder(Renderer& renderer, int order) {
    auto* keeper = renderer.GetSceneObject().Get<SetSortingOrder>();
    (keeper ? keeper->SortingOrder : renderer.sortingOrder) = order;
}

/// All panels of a screen, the lowest first.
static std::vector<Panel*> FindPanels(const StackedScreen& screen, const Component& component) {
    SceneObject& object = component.GetSceneObject();
    auto panels = object.GetAllBelow<Panel>(Search::All);
    std::ranges::stable_sort(panels, {}, [](Panel* panel) { return std::pair(panel->sortingOrder, panel->depth); });

    Panel* blocker = screen.inputBlocker ? screen.inputBlocker->Get<Panel>() : nullptr;
    if (!blocker) return panels;
    if (panels.empty()) {
        Debug::LogWarning("AssignDepths: need panel above blocker on {0}", component.GetLogName());
        panels.push_back(&object.Add<Panel>());
    }
    // The blocker goes directly below the screen's lowest panel, in the same sorting order, and
    // becomes the first panel to be placed.
    blocker->depth = panels.front()->depth - 1;
    blocker->sortingOrder = panels.front()->sortingOrder;
    panels.insert(panels.begin(), blocker);
    return panels;
}

// Moves the panels to the screen's range but keeps their sequence. With depth 10 and first order
// 10, panels of (order, depth) (0,0), (0,5) and (2,1) become (10,10), (10,15) and (12,215): equal
// orders keep their distance in depth, and each step in order adds 100. Without panels, depth and
// lowestSortingOrder stay as they were.
int StackLayers::PlacePanels(StackedScreen& screen, int depth, int& lowestSortingOrder) const {
    const auto panels = FindPanels(screen, dynamic_cast<Component&>(*screen.stackable));
    if (panels.empty()) return depth;

    Panel& lowest = *panels.front();
    lowest.renderQueueMode = RenderQueueMode::StartAt;
    lowest.startingRenderQueue = screen.firstRenderQueue;
    lowestSortingOrder = lowest.sortingOrder;

    int sortingOrder = screen.firstSortingOrder;
    int formerOrder = lowest.sortingOrder;
    int formerDepth = lowest.depth;
    for (Panel* panel : panels) {
        const int steps = panel->sortingOrder - formerOrder;
        depth += steps > 0 ? kDepthStride * steps : panel->depth - formerDepth;
        sortingOrder += steps;
        // The exchange keeps the panel's old values, since the next panel's distance is measured
        // between old values, not new ones.
        formerOrder = std::exchange(panel->sortingOrder, sortingOrder);
        formerDepth = std::exchange(panel->depth, depth);
    }
    screen.lastSortingOrder = sortingOrder;
    lowest.Redraw();
    return depth;
}

void StackLayers::Push(const std::shared_ptr<StackedScreen>& screen, std::optional<int> depth) {
    // Both ranges are read before the screen joins items, or it would be measured against itself.
    screen->firstRenderQueue = GetHighestRenderQueue() + 1;
    screen->firstSortingOrder = screen->lastSortingOrder = GetHighestSortingOrder();

    const int first = depth.value_or(nextStackDepth);
    int last = first;
    if (const auto* component = dynamic_cast<Component*>(screen->stackable.Get())) {
        int lowestSortingOrder = screen->firstSortingOrder;
        last = PlacePanels(*screen, first, lowestSortingOrder);
        for (Renderer* renderer : component->GetSceneObject().GetAllBelow<Renderer>(Search::All)) {
            // Renderers move by the same distance as the lowest panel: if that went from 3 to 10,
            // a renderer at 5 goes to 12.
            const int order = screen->firstSortingOrder + GetSortingOrder(*renderer) - lowestSortingOrder;
            ChangeSortingOrder(*renderer, order);
            screen->lastSortingOrder = std::max(screen->lastSortingOrder, order);
        }
    }
    // A screen with a depth of its own takes nothing from the shared count, and so has nothing to
    // give back in Pop.
    if (!depth) {
        screen->firstStackDepth = first;
        nextStackDepth = last + 1;
    }
    items.push_back(screen);
}

// Reads the panel's order and depth as relative to the screen and overwrites them, so it may run
// only once for a panel. In a screen that spans 10 to 12, order 1 becomes 11 and order 5 is
// clamped to 12.
void StackLayers::Lift(Panel& panel, const StackedScreen& screen) {
    const Panel* root = dynamic_cast<const Component&>(*screen.stackable).GetSceneObject().Get<Panel>();
    if (root) panel.depth += root->depth;
    panel.sortingOrder =
        std::clamp(screen.firstSortingOrder + panel.sortingOrder, screen.firstSortingOrder, screen.lastSortingOrder);
}

void StackLayers::PushEffect(SceneObject& effect) {
    auto item = std::make_shared<StackedItem>();
    item->isEffect = true;
    item->firstRenderQueue = GetHighestRenderQueue(effect.GetInParents<Panel>()) + 1;
    item->firstSortingOrder = item->lastSortingOrder = GetHighestSortingOrder();

    int order = item->firstSortingOrder;
    std::optional<int> former;
    std::vector<Material*> materials;
    for (Renderer* renderer : effect.GetAllBelow<Renderer>(Search::All)) {
        const int own = GetSortingOrder(*renderer);
        // A renderer with a negative order was meant to lie behind the screen, so the distance to it doesn't count.
        if (former && *former >= 0) order += own - *former;
        former = own;
        ChangeSortingOrder(*renderer, order);
        item->lastSortingOrder = std::max(item->lastSortingOrder, order);
        for (Material* material : renderer->GetMaterials()) {
            if (material) materials.push_back(material);
        }
    }
    if (materials.empty()) return;

    std::ranges::stable_sort(materials, {}, &Material::renderQueue);
    int queue = item->firstRenderQueue;
    // Numbers the materials without gaps in their former sequence: three of them from 3011 get
    // 3011, 3012 and 3013.
    for (Material* material : materials) material->renderQueue = queue++;
    item->lastRenderQueue = queue - 1;
    items.push_back(std::move(item));
}

void StackLayers::Pop(const StackedScreen& screen) {
    const auto place = std::ranges::find(items, &screen, [](auto& item) { return item.get(); });
    items.erase(place, items.end());
    // Goes back to where this screen's panels began, or keeps the count if it had a depth of its
    // own.
    nextStackDepth = screen.firstStackDepth.value_or(nextStackDepth);
}

void StackLayers::Remove(const StackedScreen& screen) {
    std::erase_if(items, [&](auto& item) { return item.get() == &screen; });
}

}  // namespace game
