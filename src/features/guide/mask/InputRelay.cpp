#include "features/guide/mask/InputRelay.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/DragScrollView.h"

namespace game {

DESCRIBE_MEMBERS(InputRelay, target)

std::vector<Ref<Component>> InputRelay::GetReceivers() const {
    std::vector<Ref<Component>> receivers;
    if (!target) return receivers;
    for (const auto& component : target->GetComponents()) {
        // Scrolling could move the target out of its list's visible part.
        if (component->GetClass().Is(DragScrollView::StaticClass())) continue;
        if (component->IsEnabled()) receivers.push_back(component.get());
    }
    return receivers;
}

}  // namespace game
