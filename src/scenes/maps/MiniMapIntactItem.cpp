/*
 * Shows one row of the minimap's list and acts on a click on it. Fill() keeps a copy of the row,
 * which OnIntactClick() turns into an attack target for an NPC or a movement target for a transfer
 * point; before Fill() and after Clean(), a click does nothing.
 */
#include "scenes/maps/MiniMapIntactItem.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/widgets/TextWidget.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/paths/AutoPathMove.h"
#include "ui/framework/stack/UIController.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MiniMapIntactItem, m_IntactName, OnIntactClick)
DESCRIBE_MEMBERS(MiniMapIntactGridScroll)

void MiniMapIntactItem::Fill(const MiniMapIntactItemData& item) {
    Data = item;
    m_IntactName->SetText(item.IntactName);
}

void MiniMapIntactItem::OnIntactClick() {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    if (!Data || !player) return;
    if (Data->Type == eMiniMapIntactType::Npc) {
        // The NPC is looked up at the click, as it may have gone since the list was built. In that
        // case the map stays open.
        const EnemyController* npc = SceneLogicManager::CurrentSceneLogic().GetEnemyController(Data->Id);
        if (!npc) return;
        player->TargetingComponent()->SetAttackTarget(&npc->GetSceneObject());
    } else if (Data->Type == eMiniMapIntactType::Transfer) {
        player->TargetingComponent()->SetMovementTargetNoRPC(Data->Pos, true);
    } else {
        return Debug::LogWarning("No support for eMiniMapIntactType {0}", ToText(Data->Type));
    }
    // Reached just when a target was set, so the map doesn't close on an unsupported type.
    AutoPathMove::ShowAutoPathMove(true);
    // Figures don't answer behind an open screen.
    if (auto* map = GetSceneObject().GetInParents<UIController>()) map->Close();
}

}  // namespace game
