/*
 * Builds the contents of a node map: the picture, node objects, dotted links and the walking hero.
 * Nodes have to exist before AddLink can join them, and ClearMap removes both nodes and dots
 * before another map is built. The hero lives in Lobby, which CreateBuddyModel has to fill before
 * StartWalking or StopWalking is called.
 */
#include "features/campaigns/maps/MapScreen.h"

#include "characters/moves/CombatantMoveState.h"
#include "characters/views/UI3DLobby.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/campaigns/maps/CampaignTextureCmp.h"
#include "features/campaigns/maps/DungeonMapTouchLogic.h"
#include "ui/common/util/Copies.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(MapScreen, MapTran, TouchLogic, OnChatBtnClick, OnFriendBtnClick)
DESCRIBE_MEMBERS(NodeMapScreen, ChapterNameLabel, MapTex, NodeContainerTran, NodeObjInstance, LobbyTexture,
                 RightRotation, LeftRotation)

void MapScreen::OnChatBtnClick() {
    GlobalMenuManager::Instance()->Open("ChatHudView");
}

void MapScreen::OnFriendBtnClick() {
    GlobalMenuManager::Instance()->Open("FriendHud");
}

Task MapScreen::OnRemoveFromStack() {
    // The base class finishes first, because DestroySelf ends the life of this screen.
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

Task NodeMapScreen::OnRemoveFromStack() {
    // Lobby is emptied before its object is destroyed. This has to precede the base call, which
    // destroys the screen itself.
    if (Lobby) Destroy(&std::exchange(Lobby, nullptr)->GetSceneObject());
    co_await Super::OnRemoveFromStack();
}

std::vector<Vec2> NodeMapScreen::GetDotPositions(const Vec2& start, const Vec2& end, float spacing) {
    // Limited because the nodes' positions in a challenge come from the server.
    constexpr float kMostSteps = 500;
    // A distance of 100 with a spacing of 30 gives 3 steps, so dots at one and two thirds of the
    // way. The loop leaves out both ends, where the nodes are.
    const float steps = RoundToEven(glm::distance(start, end) / spacing);
    // The negated test also rejects NaN, which results from equal points with zero spacing.
    if (!(steps <= kMostSteps)) return {};

    std::vector<Vec2> positions;
    for (int i = 1; i < int(steps); ++i) positions.push_back(start + (end - start) * float(i) / steps);
    return positions;
}

void NodeMapScreen::ShowMap(const std::string& mapName) {
    // The size and drag limits don't depend on the loaded picture, so they can be set before it
    // arrives.
    TouchLogic->InitMap(mapName);
    MapTex->SetSpriteName(mapName);
}

void NodeMapScreen::ClearMap() {
    DestroyAll(nodeObjList);
    DestroyAll(linkNodeObjList);
}

SceneObject& NodeMapScreen::AddNodeObject(const std::string& nodeId, const Vec2& position) {
    // The id is handed on as the copy's name, by which FindNodeObject later finds it.
    return *nodeObjList.emplace_back(&AddCopyAt(*NodeObjInstance, *NodeContainerTran, nodeId, position));
}

SceneObject* NodeMapScreen::FindNodeObject(const std::string& nodeId) const {
    for (const Ref<SceneObject>& object : nodeObjList) {
        if (object->GetName() == nodeId) return object.Get();
    }
    return nullptr;
}

std::vector<Ref<SceneObject>> NodeMapScreen::AddLink(const SceneObject& start, const SceneObject& end,
                                                     const SceneObject& dot, SceneObject& container, float spacing) {
    const Vec2 from = start.GetLocalPosition(), to = end.GetLocalPosition();
    const float angle = Angle(worldRight, Vec3(to - from, 0));

    std::vector<Ref<SceneObject>> dots;
    for (const Vec2& position : GetDotPositions(from, to, spacing)) {
        SceneObject& copy = AddCopyAt(dot, container, "Dot", position);
        // The angle has no sign, so a link that runs down to the right at 45 degrees would look
        // like one that runs up. 180 - 45 = 135 lies on the same line as -45.
        copy.SetLocalAngles({0, 0, to.y >= from.y ? angle : 180 - angle});
        dots.push_back(&copy);
        // Recorded here too, so that ClearMap can remove the dots whatever the caller does with
        // the returned list.
        linkNodeObjList.push_back(&copy);
    }
    return dots;
}

void NodeMapScreen::CreateBuddyModel() {
    // A second call reuses the existing model and only resets its pose.
    if (!Lobby) Lobby = UI3DLobby::Create(*LobbyTexture);
    if (!Lobby) return;
    Lobby->SetVariantName("P004-Variant");
    Turn(LeftRotation);
    StopWalking();
}

void NodeMapScreen::StartWalking(const Vec2& from, const Vec2& to) {
    Lobby->SetCharMoveState(CombatantMoveState::kLocomotion, false);
    Turn(from.x > to.x ? LeftRotation : RightRotation);
}

void NodeMapScreen::StopWalking() {
    Lobby->SetCharMoveState(CombatantMoveState::kIdle, false);
}

void NodeMapScreen::Turn(const Vec3& angles) {
    Lobby->SetCharRotation(angles.x, angles.y, angles.z);
}

}  // namespace game
