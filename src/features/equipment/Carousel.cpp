/*
 * Finds the selected child of a carousel: at rest it is the one that CenterOnChild reports, during
 * a drag the one nearest to the middle of the scroll view.
 */
#include "features/equipment/Carousel.h"

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/CenterOnChild.h"
#include "engine/ui/widgets/Panel.h"

#include <algorithm>

namespace game {

static const ScrollView* GetView(const CenterOnChild& centring) {
    return centring.GetSceneObject().GetInParents<ScrollView>();
}

bool Carousel::IsDragging(const CenterOnChild& centring) {
    const ScrollView* view = GetView(centring);
    return view && view->IsDragging();
}

SceneObject* Carousel::GetMiddle(const CenterOnChild& centring) {
    if (!IsDragging(centring)) return centring.GetCenteredObject();
    // The view can't be null here, because IsDragging is false without one.
    const auto corners = GetView(centring)->GetPanel().GetWorldCorners();
    // Corners 0 and 2 lie diagonally opposite, so their average is the centre: (0, 0) and (4, 2)
    // give (2, 1).
    const Vec3 middle = (corners[0] + corners[2]) / 2.0f;
    const auto children = centring.GetSceneObject().GetChildren();
    const auto nearest = std::ranges::min_element(
        children, {}, [&](const auto& child) { return glm::distance(child->GetPosition(), middle); });
    return nearest == children.end() ? nullptr : &**nearest;
}

}  // namespace game
