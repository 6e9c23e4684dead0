/*
 * Keeps a fixed set of children around the middle of a ScrollView by moving them whole lengths of
 * the list. PlaceChildren() lines them up at the start; while the component is enabled, a clip
 * move of the view's panel leads to Wrap(). Both work on items, which holds the children as they
 * were at the last reset or sort, so children added later take part only after another.
 */
#include "engine/ui/placement/WrapContent.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/WidgetBounds.h"

#include <algorithm>
#include <glm/matrix.hpp>

namespace engine {

DESCRIBE_MEMBERS(WrapContent, itemSize, minIndex, maxIndex)

void WrapContent::ResetChildPositions() {
    const auto children = GetSceneObject().GetChildren();
    items.assign(children.begin(), children.end());
    PlaceChildren();
}

void WrapContent::SortAlphabetically() {
    const auto children = GetSceneObject().GetChildren();
    items.assign(children.begin(), children.end());
    std::ranges::stable_sort(items, {}, [](const Ref<SceneObject>& item) { return item->GetName(); });
    PlaceChildren();
}

void WrapContent::PlaceChildren() {
    const ScrollView* view = GetScrollView();
    const bool isHorizontal = view && view->CanMoveHorizontally();
    for (size_t i = 0; i < items.size(); ++i) {
        // A missing child leaves its gap, so the others keep their numbers.
        if (!items[i]) continue;
        const float along = float(int(i) * itemSize);
        items[i]->SetLocalPosition(isHorizontal ? Vec3(along, 0, 0) : Vec3(0, -along, 0));
        onInitializeItem(*items[i], int(i), isHorizontal ? int(i) : -int(i));
    }
}

void WrapContent::Wrap() {
    ScrollView* view = GetScrollView();
    if (!view || items.empty()) return;
    const Panel& panel = view->GetPanel();
    const Vec4 middle(panel.GetFinalClipRegion().centre, 0, 1);
    const Vec2 centre(GetMatrixBetween(panel.GetSceneObject(), &GetSceneObject()) * middle);
    const auto axis = view->CanMoveHorizontally() ? &Vec3::x : &Vec3::y;
    const float from = view->CanMoveHorizontally() ? centre.x : centre.y;
    const float length = float(itemSize) * float(items.size());

    bool allHavePlaces = true;
    for (size_t i = 0; i < items.size(); ++i) {
        if (!items[i]) continue;
        Vec3 place = items[i]->GetLocalPosition();
        // How many list lengths the child is off. With 5 items of 100 and the middle at -300, the
        // child at 0 is off by -300 / 500 = -0.6, rounded to -1: it goes to -500, which is place
        // -5.
        const float rounds = std::round((from - place.*axis) / length);
        if (rounds == 0) continue;
        place.*axis += rounds * length;
        const int index = int(std::round(place.*axis / float(itemSize)));
        // Equal limits mean no range. A child without a place stays where it is and gets no call.
        if (minIndex != maxIndex && (index < minIndex || index > maxIndex)) {
            allHavePlaces = false;
            continue;
        }
        items[i]->SetLocalPosition(place);
        onInitializeItem(*items[i], int(i), index);
    }
    // The view ends only where the range does.
    view->restrictWithinPanel = !allHavePlaces;
}

void WrapContent::OnEnabled() {
    if (ScrollView* view = GetScrollView()) view->GetPanel().onClipMove.Add(this, &WrapContent::OnClipMove);
}

void WrapContent::OnDisabled() {
    if (ScrollView* view = GetScrollView()) view->GetPanel().onClipMove.Remove(this, &WrapContent::OnClipMove);
}

}  // namespace engine
