/*
 * Passes on only real changes of visibility: the object is switched before the delegate hears the
 * new value.
 */
#include "ui/framework/lists/SmartScroll.h"

#include "engine/base/Describe.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(SmartScroll, isVisible, OnSetVisible)

void SmartScroll::SetVisible(bool value) {
    if (std::exchange(isVisible, value) == value) return;
    GetSceneObject().SetActive(value);
    OnSetVisible(value);
}

}  // namespace game
