/*
 * Keeps parts of the HUD over points of the scene. Events about a miner go through Mark, which
 * creates or reuses the miner's bar and stores the position. The bar hides itself when its time is
 * up, and OnLateFrame places those still active. LocatorMarker uses the same projection for a
 * locator.
 */
#include "mining/menu/JQMinerHeadBarController.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/UIRoot.h"
#include "mining/MineEvents.h"
#include "scenes/level/LocatorManager.h"
#include "shell/events/EventManager.h"

namespace game {

using enum JQMinerHeadBarTemplate::HeadBarState;

DESCRIBE_MEMBERS(JQMinerHeadBarTemplate, LazyObj, ScareObj)
DESCRIBE_MEMBERS(JQMinerHeadBarController, ItemObj, offset)
DESCRIBE_MEMBERS(LocatorMarker, locator)

static void PlaceOver(SceneObject& part, const Vec3& worldPosition, const Vec3& offset) {
    const Camera* camera = Camera::GetMain();
    // Without a main camera, the part stays where it was.
    if (!camera) return;
    const Vec3 pixels = camera->WorldToScreen(worldPosition);
    // A point behind the camera would be mirrored onto the screen.
    part.SetPosition(UIRoot::ToWorld(pixels.z > 0 ? Vec2(pixels) : Vec2(-10000)));
    // Added after the projection and in local coordinates, so the distance on screen doesn't
    // depend on how far away the point is.
    part.SetLocalPosition(part.GetLocalPosition() + offset);
}

void JQMinerHeadBarTemplate::SetItemState(HeadBarState state, float seconds) {
    LazyObj->SetActive(state == Lazy);
    ScareObj->SetActive(state == Scare);
    GetSceneObject().SetActive(state != Normal);
    // A new state replaces the old end time. A bar set to Lazy at 10 seconds would end at 15, but
    // a scare at 12 ends it at 13.
    endTime = GetClock().time + seconds;
}

void JQMinerHeadBarTemplate::OnFrame() {
    if (GetClock().time >= endTime) SetItemState(Normal, 0);
}

void JQMinerHeadBarController::OnCreated() {
    EventManager::AddListener<OnMovePauseEvent>(
        {this, [this](auto& event) { Mark(event.MinerId, event.Pos, Lazy, 5); }});
    EventManager::AddListener<OnMinerScareEvent>(
        {this, [this](auto& event) { Mark(event.MinerId, event.Pos, Scare, 1); }});
}

void JQMinerHeadBarController::Mark(int32_t minerId, const Vec3& position, JQMinerHeadBarTemplate::HeadBarState state,
                                    float seconds) {
    // The first event for a miner adds an empty item, and its bar is cloned once. Later events
    // reuse it.
    Item& item = ItemDic[minerId];
    if (!item.bar) item.bar = Clone(ItemObj->GetSceneObject(), &GetSceneObject()).Get<JQMinerHeadBarTemplate>();
    item.worldPosition = position;
    item.bar->SetItemState(state, seconds);
}

void JQMinerHeadBarController::OnLateFrame() {
    for (const auto& [id, item] : ItemDic) {
        // Projected again each frame from the position in the last event, so the bar keeps its
        // place when the camera moves.
        if (item.bar->IsActiveAndEnabled()) PlaceOver(item.bar->GetSceneObject(), item.worldPosition, offset);
    }
}

void LocatorMarker::OnLateFrame() {
    if (const auto* place = LocatorManager::Instance().FindLocator(locator))
        PlaceOver(GetSceneObject(), place->GetPosition(), Vec3(0));
}

}  // namespace game
