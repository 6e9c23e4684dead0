#include "features/nation/screens/NationBattleModelHelper.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/moves/MoveController.h"
#include "core/runtime/Time.h"
#include "core/util/Util.h"
#include "engine/base/Describe.h"
#include "features/nation/NationManager.h"
#include "shell/boot/GameEngine.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationBattleModelHelper, ModelScale, ModelRotation)

void NationBattleModelHelper::SetData(std::shared_ptr<BattleCellData> data, const PathEntry& pathEntry) {
    cellData = std::move(data);
    path = pathEntry;
    secondsMarched = cellData->moveTime();
    cellData->modelTrans = &GetSceneObject();
    Place();
    if (cellData)
        ObjectManager::GetNextAsync(CharacterVariant::PathOf(cellData->model + "-I"), Vec3(0), Quat(),
                                    {this, &Self::InitModel});
}

void NationBattleModelHelper::InitModel(SceneObject* variantObj) {
    if (!variantObj) return;
    if (!cellData || !variantObj->Get<CharacterVariant>()) return ObjectManager::DestroyManagedObject(variantObj);
    variant = variantObj->Get<CharacterVariant>();
    variantObj->SetParent(&GetSceneObject(), false);
    variant->InstantiateCharacter();
    SceneObject* hero = variant->CharacterInstance();
    if (!hero) return;

    hero->SetParent(&GetSceneObject(), false);
    hero->SetLocalPosition(Vec3(0));
    hero->SetLocalScale(ModelScale);
    hero->SetLocalAngles(ModelRotation + Vec3(0, cellData->IsAttacker() ? 0 : 180, 0));
    Util::SetLayerRecursive(hero, GameEngine::uiLayer());
    if (auto* moves = hero->Get<MoveController>()) {
        moves->Initialize();
        moves->TransitionTo(CombatantMoveState::kLocomotion);
    }
}

void NationBattleModelHelper::OnLateFrame() {
    if (!cellData) return;
    secondsMarched += Time::deltaTime();
    Place();
}

void NationBattleModelHelper::Place() {
    if (const auto position = path.GetPosition(secondsMarched, cellData->IsAttacker()))
        return GetSceneObject().SetLocalPosition(*position);
    NationManager::Instance().BattleSyncData->Remove(cellData);
    Dismiss();
}

void NationBattleModelHelper::Dismiss() {
    if (!cellData) return;
    std::exchange(cellData, nullptr)->modelTrans = nullptr;
    if (variant) {
        variant->Recycle();
        ObjectManager::DestroyManagedObject(&variant->GetSceneObject());
    }
    Destroy(&GetSceneObject());
}

}  // namespace game
