/*
 * Shows one miner's model in a 3D lobby that the first Show creates and later ones reuse. Show
 * sets the background, then hands the lobby the miner's data and id; the gesture and the moves act
 * on that lobby and do nothing without it.
 */
#include "mining/miners/screens/MinerStage.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "mining/miners/JQMinerDataManager.h"
#include "mining/miners/JQMinerEquipmentController.h"

namespace game {

DESCRIBE_MEMBERS(MinerStage, LobbyTexture, backgrounds)

void MinerStage::Show(const JQMinerData& miner) {
    ShowBackground(miner.Title);
    // Showing the same miner again only refreshes the background, so the lobby isn't set up twice.
    if (std::exchange(MinerId, miner.MinerId) == miner.MinerId) return;
    if (!Lobby) Lobby = UI3DLobby::Create(*LobbyTexture);
    if (!Lobby) return;

    const bool isOwn = JQMinerDataManager::GetMinerDataById(MinerId).has_value();
    // For an own miner the shared slot is emptied, so another miner's data can't remain in it.
    JQMinerEquipmentController::TempMinerDataForShowInfo() = isOwn ? std::nullopt : std::optional(miner);
    Lobby->PlayerId = isOwn ? 0 : miner.Owner;
    Lobby->MinerId = MinerId;
    Lobby->SetVariantName(kMinerVariant);
    Lobby->SetCameraPos(-0.05f, 1.45f, 0);
    Lobby->SetCameraSize(0.8f);
}

void MinerStage::ShowBackground(int32_t title) {
    if (title < 1 || title > std::ssize(backgrounds)) return QZ::Debug::Log("没得到数据！");
    for (int32_t i = 0; i < std::ssize(backgrounds); ++i) backgrounds[i]->SetActive(i == title - 1);
}

Task MinerStage::CheerWhenLoaded() {
    co_await NextFrame();
    while (Lobby && !Lobby->CurrentCharacter()) co_await NextFrame();
    if (Lobby) Lobby->ForceTransitionToAlternateIdle();
}

void MinerStage::PlayMove(std::string_view name) {
    if (Lobby) Lobby->TransitionToTargetMove(name);
}

void MinerStage::OnDestroyed() {
    // Resets the miner here if its model was never created.
    auto& handedOver = JQMinerEquipmentController::TempMinerDataForShowInfo();
    // The slot is shared, so an entry for another miner is left alone.
    if (handedOver && handedOver->MinerId == MinerId) handedOver.reset();
}

}  // namespace game
