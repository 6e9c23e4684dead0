/*
 * Draws the current land's map with icons that follow world objects, and fills the list beside it.
 * Init() picks the scale, size and offset for the scene; Create() then clones an icon and adds a
 * list row for NPCs and transfer points, while the player gets an icon alone. OnFrame() moves the
 * icons through TranslatePosToMap(), and a click goes the other way through TranslateMapToPos() to
 * become a walking target. Both directions share the same three values, so they must be changed
 * together.
 */
#include "scenes/maps/MiniMapController.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Text.h"
#include "engine/base/text/Utf16.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/level/LocatorManager.h"
#include "scenes/maps/MiniMapIntactItem.h"
#include "shell/util/geometry/GeometryUtils.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/common/textures/DialogueTextureCmp.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MiniMapConfig, m_Scene, m_Scale, m_Size, m_Offset)
DESCRIBE_MEMBERS(MiniMapController, m_MiniMapTexture, m_PlayerTemplate, m_NpcTemplate, m_TransferTemplate, m_SceneName,
                 m_GridScroll, mAniamtionTarget, m_MiniMapConfigs, m_Scale, m_Size, m_Offset, m_FrameDelta, OnMapClick,
                 OnMapLoadingOver)

/// Other roles come last.
constexpr std::string_view NpcRoleOrder[] = {"func",    "w_boss", "guard",  "transfer",
                                             "c_enemy", "ghost",  "hanted", "m_enemy"};

// A role that isn't named here is shown, both as an icon and in the list.
static bool IsShowInMiniMap(const std::string& role) {
    return role != "ghost" && role != "guard" && role != "hanted" && role != "m_enemy";
}

/// By role, then the longest name first.
static auto GetSortKey(const MiniMapIntactItemData& row) {
    // An unknown role is not found and gets rank 8, after "m_enemy" with 7; the role itself comes
    // next in the key, so that unknown roles stay grouped. The length is negated to put long names
    // first: -5 sorts before -3.
    const auto rank = std::ranges::find(NpcRoleOrder, row.RoleType) - NpcRoleOrder;
    return std::tuple(rank, row.RoleType, -int64_t(Utf16Length(row.IntactName)));
}

void MiniMapController::OnStarted() {
    Super::OnStarted();
    // Init() must come first, since Create() looks up NPC names and transfer points by m_Scene and
    // places icons with the chosen scale.
    Init();
    Create();
    OnMapLoadingOver();
}

Task MiniMapController::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

void MiniMapController::Init() {
    m_Scene = SceneLogicManager::CurrentSceneLogic().CurrentSceneName;
    // If several configurations name the scene, the last one wins. If none does, the values set on
    // the component stay.
    for (const MiniMapConfig& config : m_MiniMapConfigs) {
        if (config.m_Scene != m_Scene) continue;
        m_Scale = config.m_Scale;
        m_Size = config.m_Size;
        m_Offset = config.m_Offset;
    }
    if (const auto land = SceneTemplateManager::Instance().GetMainLand(m_Scene))
        m_SceneName->SetText(land->display_name);
    m_MiniMapTexture->SetSpriteName(m_Scene + "_MiniMap");
}

void MiniMapController::Create() {
    AddNpcs();
    AddTransferPoints();
    if (SceneObject* player = PlayerManager::LocalPlayerGameObject()) AddIcon(*m_PlayerTemplate, *player);
    else if (SceneLogic::IsInScene()) Debug::LogError("Did not Get Player");
    // Icons are placed at once, so they don't wait at the template's position for the first move
    // in OnFrame(). The rows are sorted before the list receives them, and rows with equal keys
    // keep the order in which they were added.
    PlaceIcons();
    std::ranges::stable_sort(m_IntactDatas, {}, GetSortKey);
    m_GridScroll->SetDataItems(m_IntactDatas);
}

void MiniMapController::AddIcon(const SceneObject& original, SceneObject& followed) {
    // The clone shares the template's parent, so its local position is in the same space as the
    // template's.
    SceneObject& icon = Clone(original, original.GetParent());
    icon.SetLocalScale(Vec3(1));
    icon.SetActive(true);
    icons.push_back({&icon, &followed});
}

void MiniMapController::AddNpcs() {
    for (const auto& [id, npc] : SceneLogicManager::CurrentSceneLogic().EnemyControllers()) {
        if (!npc || !IsShowInMiniMap(npc->Role())) continue;
        AddIcon(*m_NpcTemplate, npc->GetSceneObject());
        const std::string name = Replace(SceneTemplateManager::GetNPCName(m_Scene, npc->Role(), id), "/n", "");
        // An NPC's row has no position, because a click looks the NPC up by its id.
        m_IntactDatas.push_back({id, name, Vec3(0), eMiniMapIntactType::Npc, npc->Role()});
    }
}

void MiniMapController::AddTransferPoints() {
    for (const auto& point :
         SceneTemplateManager::GetSceneTransferPoints(m_Scene, SceneLogicManager::getMultyPlayerSceneType())) {
        SceneObject* locator = LocatorManager::Instance().GetLocator(point.locator);
        // A point without a locator has no position, so it gets neither icon nor row.
        if (!locator) {
            Debug::LogError("No Transfer Locator for {0}", point.locator);
            continue;
        }
        AddIcon(*m_TransferTemplate, *locator);
        const auto land = SceneTemplateManager::Instance().GetMainLand(point.name);
        const std::string name = Localizer::Format("ID_MINI_MAP_PORTAL", land ? land->display_name : point.name);
        m_IntactDatas.push_back({point.name, name, locator->GetPosition(), eMiniMapIntactType::Transfer, "transfer"});
    }
}

void MiniMapController::OnFrame() {
    // With m_FrameDelta 2, two frames are skipped and the third moves the icons; with 0, they move
    // every frame.
    if (index++ < m_FrameDelta) return;
    index = 0;
    PlaceIcons();
}

void MiniMapController::PlaceIcons() const {
    for (const MiniMapObject& icon : icons) {
        if (icon.m_WorldObject)
            icon.m_MinimapObject->SetLocalPosition(TranslatePosToMap(icon.m_WorldObject->GetPosition()));
    }
}

// Map x and y fall as world x and z grow, and height is dropped. With scale 2, size (100, 100) and
// offset (10, 0, 20), the world point x 30, z 40 lands at (150, 140).
Vec3 MiniMapController::TranslatePosToMap(const Vec3& world) const {
    return {(m_Size.x - world.x) * m_Scale + m_Offset.x, m_Offset.z + m_Scale * (m_Size.y - world.z), 0};
}

// The inverse of TranslatePosToMap(): (150, 140) from that example gives x 30, z 40 again. The
// height is unknown and comes back as 0. The scale must not be zero, which OnMapClick() checks
// beforehand.
Vec3 MiniMapController::TranslateMapToPos(const Vec3& map) const {
    return {m_Size.x - (map.x - m_Offset.x) / m_Scale, 0, m_Size.y - (map.y - m_Offset.z) / m_Scale};
}

void MiniMapController::OnMapClick() {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    if (!player || m_Scale == 0) return;
    const SceneObject& map = *m_MiniMapTexture->GetSceneObject().GetParent();
    Vec3 goal = TranslateMapToPos(map.ToLocal(UIRoot::ToWorld(UIEvents::LastPosition())));
    // The ground height replaces the 0 before the point is tested against the navigation mesh; a
    // click on a place outside the mesh is ignored.
    goal.y = GameUtils::CalculateGroundHeight(goal);
    if (AStarPathfindingUtils::IsPointOnNavMeshOptimized(goal))
        player->TargetingComponent()->SetMovementTargetNoRPC(goal, true);
}

void MiniMapController::OnMapLoadingOver() {
    if (mAniamtionTarget) RestartTweens(*mAniamtionTarget);
}

}  // namespace game
