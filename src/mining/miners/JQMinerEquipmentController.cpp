/*
 * Dresses a model according to a miner's part ids. ShowMiner stores the ids of owner and miner,
 * then takes the parts from a record handed over in advance or from FindMiner, which searches the
 * player's own data or the visited mine. UpdatePart looks up the asset for each part and passes it
 * to the model's AvatarComponent, which loads it. After a lookup through FindMiner, a coroutine
 * waits for the loading to end and then replaces the materials.
 */
#include "mining/miners/JQMinerEquipmentController.h"

#include "characters/looks/AvatarComponent.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "gamedata/templates/economy/MinersTemplateManager.h"
#include "mining/MineUtil.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/miners/JQMinerDataManager.h"

namespace game {

DESCRIBE_MEMBERS(JQMinerEquipmentController, MinerCombineMat, PartitionCombineMat)

/// The partitions that a body doesn't have by default.
constexpr std::array kPendants{"anchor_0", "anchor_1"};

std::optional<JQMinerData>& JQMinerEquipmentController::TempMinerDataForShowInfo() {
    static Global<std::optional<JQMinerData>> miner(Lifetime::Account);
    return *miner;
}

void JQMinerEquipmentController::ShowMiner(int64_t owner, int64_t miner) {
    playerId = owner;
    minerId = miner;
    // The record is taken out as it is used, so it dresses one model only. If the ids differ, it
    // stays in place for the model it was meant for.
    if (auto& handedOver = TempMinerDataForShowInfo(); handedOver && handedOver->MinerId == minerId)
        return UpdatePart(std::exchange(handedOver, std::nullopt)->MinerPart);

    const auto record = FindMiner();
    if (!record) {
        // It may be a player, whose body the pool has lent to a miner before.
        for (const char* pendant : kPendants) RemoveEquipment(pendant);
        return;
    }
    UpdatePart(record->MinerPart);
    // A model can be given another miner while the previous parts still load, and only the latest
    // run may continue. The new one starts after UpdatePart, because it waits for the parts
    // requested there.
    m_CallbackCor.Stop();
    m_CallbackCor = QZ::Coroutines::Run(OnModelLoaded());
}

std::optional<JQMinerData> JQMinerEquipmentController::FindMiner() const {
    const auto id = static_cast<int32_t>(minerId);
    // Players on the main land have no owner, and their ids may be equal to those of visited miners.
    if (id == 0 || playerId == 0) return std::nullopt;
    if (playerId == MineUtil::GetLocalUserId()) return JQMinerDataManager::GetMinerDataById(id);
    const VisitMinerData* visited = JQMineRoadDataManager::Instance().GetVistMinerDataById(id);
    if (!visited) return std::nullopt;
    // Only the parts and the title are known for a visited miner. MinerId and all other fields
    // keep their defaults, so callers must not use them.
    JQMinerData record;
    record.MinerPart = *visited;
    record.Title = visited->Title;
    return record;
}

std::optional<int> JQMinerEquipmentController::GetMinerTitle() const {
    const auto record = FindMiner();
    return record ? std::optional(record->Title) : std::nullopt;
}

void JQMinerEquipmentController::UpdatePart(const minerPart& parts) {
    // Returns whether the table has a row for the part. Only the pendants need the answer: a
    // reused model would otherwise still wear those of its previous miner.
    const auto wear = [this](const char* partition, PartitionType type, int32_t id) {
        const auto row = MinersTemplateManager::Instance().GetMinerPartition(type, id);
        if (row) UpdateEquipment(partition, row->PartitionAsset);
        return row != nullptr;
    };
    wear("Armor", PartitionType::Body, parts.Body);
    wear("Weapon", PartitionType::Weapon, parts.Weapon);
    wear("Head", PartitionType::Face, parts.Face);
    wear("Hat", PartitionType::Hat, parts.Hat);
    if (!wear(kPendants[0], PartitionType::Pendant_1, parts.Pendant_1)) RemoveEquipment(kPendants[0]);
    if (!wear(kPendants[1], PartitionType::Pendant_2, parts.Pendant_2)) RemoveEquipment(kPendants[1]);
}

void JQMinerEquipmentController::UpdateEquipment(const std::string& type, const std::string& assetName) {
    if (auto* avatar = GetSceneObject().Get<AvatarComponent>()) avatar->LoadEquipment(type, assetName);
}

void JQMinerEquipmentController::RemoveEquipment(const std::string& type) {
    if (auto* avatar = GetSceneObject().Get<AvatarComponent>()) avatar->RemovePartition(type);
}

Task JQMinerEquipmentController::OnModelLoaded() {
    // The avatar can disappear while this waits, so the reference is tested after each frame and
    // once more before the renderers are touched.
    const Ref<AvatarComponent> avatar = GetSceneObject().Get<AvatarComponent>();
    while (avatar && avatar->GetToLoadCount() > 0) co_await NextFrame();
    if (!avatar) co_return;
    for (auto* renderer : GetSceneObject().GetAllBelow<SkinnedMeshRenderer>()) {
        const bool isBody = renderer->GetSceneObject().GetParent() == &GetSceneObject();
        // Replaces the whole list, so a mesh that had several materials ends up with this one.
        if (const auto& material = isBody ? MinerCombineMat : PartitionCombineMat)
            renderer->sharedMaterials = {material};
    }
}

}  // namespace game
