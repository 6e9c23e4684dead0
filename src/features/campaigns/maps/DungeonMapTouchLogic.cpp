/*
 * Pans a map by moving MapTran, whose local position is the negative of the map point at the
 * centre of the view. InitMap sizes the picture and derives MaxPos from it, and SetOffset clamps
 * both drags and jumps to that limit, so InitMap should run before either.
 */
#include "features/campaigns/maps/DungeonMapTouchLogic.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/device/ScreenSize.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "features/campaigns/maps/DungeonHudConfig.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(DungeonMapTouchLogic, MapTran, MoveSpeed, StandardSize, sightOffset)

void DungeonMapTouchLogic::InitMap(const std::string& mapName) {
    if (mapName.empty()) return;
    const auto screen = GetScreenSize();
    // On a 1024 by 768 screen this is 2730 / 1024 * 768 / 1535, about 1.33, so the map is drawn a
    // third taller. The lower limit of 1 prevents a division by zero.
    const float stretch = StandardSize.x / float(std::max(screen.width, 1)) * float(screen.height) / StandardSize.y;
    MapTran->SetLocalScale({1, stretch, 1});
    const auto* root = MapTran->GetInParents<UIRoot>();
    auto* window = MapTran->GetInParents<Panel>();
    if (root && window) window->SetBaseClipRegion({.size = root->GetScreenSize()});

    auto* picture = MapTran->Get<TextureWidget>();
    if (!picture) return;
    if (const auto size = DungeonHudConfig::MapSizeDic.find(mapName); size != DungeonHudConfig::MapSizeDic.end())
        picture->SetSize(int(size->second.x), int(size->second.y));
    else Debug::LogWarning("The size of the map {0} is unknown; the widget keeps its own", mapName);
    // A picture of 5460 by 3072 with a stretch of 1 gives (1365, 768.5). A picture smaller than
    // the view gives 0 and can't move; a negative limit would swap the bounds of the clamp.
    MaxPos = glm::max((picture->GetSize() - StandardSize) * Vec2(0.5f, 0.5f * stretch), Vec2(0));
}

Vec2 DungeonMapTouchLogic::GetViewPos() const {
    return -Vec2(MapTran->GetLocalPosition());
}

bool DungeonMapTouchLogic::IsNodeInSight(const Vec3& nodePos) const {
    const auto* root = GetSceneObject().GetInParents<UIRoot>();
    if (!root) return true;
    const Vec2 distance = glm::abs(Vec2(nodePos) - GetViewPos());
    const Vec2 reach = Vec2(root->manualWidth, root->manualHeight) * 0.5f * sightOffset;
    return distance.x <= reach.x && distance.y <= reach.y;
}

void DungeonMapTouchLogic::OnDragStart() {
    lastTouchPos = UIEvents::LastPosition();
    lastMapPos = MapTran->GetLocalPosition();
}

void DungeonMapTouchLogic::OnDrag(Vec2) {
    // Each step starts from the clamped position, so after a drag past the edge the map follows at
    // once when the finger turns back.
    SetOffset(lastMapPos + (UIEvents::LastPosition() - lastTouchPos) * MoveSpeed);
    OnDragStart();
}

void DungeonMapTouchLogic::SetOffset(const Vec2& offset) {
    MapTran->SetLocalPosition(Vec3(glm::clamp(offset, -MaxPos, MaxPos), MapTran->GetLocalPosition().z));
}

}  // namespace game
