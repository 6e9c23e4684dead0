/*
 * Centres a group of widgets on request: Center moves the object by the negative of its bounds'
 * centre, then tells onCenter.
 */
#include "ui/framework/lists/UICorvaneWidgetContainer.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/WidgetBounds.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(UICorvaneWidgetContainer, center, onCenter)

void UICorvaneWidgetContainer::Center() {
    SceneObject& object = GetSceneObject();
    const Vec3 centre = GetWidgetBounds(object).centre;
    object.SetLocalPosition({-centre.x, -centre.y, object.GetPosition().z});
    onCenter();
}

void UICorvaneWidgetContainer::OnFrame() {
    // The flag is cleared before Center runs, so an onCenter handler can set it again for another
    // frame.
    if (std::exchange(center, false)) Center();
}

}  // namespace game
