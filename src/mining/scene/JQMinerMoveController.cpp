/*
 * Ties a work cycle to the body of a miner character. SetMiner removes what is left of the
 * previous miner and starts Init, which creates MoveLogic one frame later. From then on frames,
 * arrivals and taps are passed on to it. Until then, or if Init finds no route, they are ignored.
 */
#include "mining/scene/JQMinerMoveController.h"

#include "characters/control/ControlEvents.h"
#include "characters/control/PlayerController.h"
#include "characters/moves/MoveController.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/standins/StandInCharacter.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/Describe.h"
#include "mining/MineUtil.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "mining/miners/JQMinerEquipmentController.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(JQMinerMoveController)

static const StandInComponent minerParts([](SceneObject& body) {
    if (body.GetName() != kMinerVariant) return;
    body.Add<JQMinerEquipmentController>();
    body.Get<MoveEditor::FXHelper>()->m_MinerMoveController = &body.Add<JQMinerMoveController>();
});

bool JQMinerMoveController::NeedsEngine() const {
    // The id is 0 between OnMinerDestroy and the next SetMiner.
    return minerId > 0 && JQMinerDataManager::IfNeedEngine(static_cast<int32_t>(minerId));
}

void JQMinerMoveController::SetMiner(int64_t owner, int64_t miner) {
    // Must come before the assignments, because it sets minerId to 0.
    OnMinerDestroy();
    playerId = owner;
    minerId = miner;
    initializing = QZ::Coroutines::Run(Init());
}

Task JQMinerMoveController::Init() {
    // The character's other components also start in this frame.
    co_await NextFrame();
    const auto& roads = JQMineRoadDataManager::Instance();
    const auto id = static_cast<int32_t>(minerId);
    // Roads of the player's own miners and of those in a visited mine come from separate lookups.
    const bool isOwn = playerId == MineUtil::GetLocalUserId();
    const MineRoute* route =
        MineRoute::Find(isOwn ? roads.GetRoadNumByMinerId(id) : roads.GetVisitRoadNumByMinerId(id));
    auto* character = GetSceneObject().GetInParents<PlayerController>();
    auto* moves = GetSceneObject().Get<MoveController>();
    // Leaves before the listener is added, so it is registered only while MoveLogic exists.
    // OnMinerDestroy relies on this.
    if (!route || !character || !moves) co_return;
    MoveLogic = std::make_unique<JQMinerMoveBaseLogic>(*route, *character, *moves, playerId);
    MoveLogic->Init();
    EventManager::AddListener(this, &JQMinerMoveController::OnImmediatelyIntactFunc);
}

void JQMinerMoveController::OnFrame() {
    if (MoveLogic) MoveLogic->Update();
}

void JQMinerMoveController::OnMinerMoveToTarget() {
    if (MoveLogic) MoveLogic->OnMinerMoveToTarget();
}

void JQMinerMoveController::OnImmediatelyIntactFunc(const OnImmediatelyInteractEvent& event) {
    const auto* tapped = event.interactable ? event.interactable->Get<PlayerController>() : nullptr;
    // Each miner's controller receives the event, so the id decides whose miner was tapped.
    if (MoveLogic && tapped && tapped->playerUid() == minerId) MoveLogic->OnResumeMove(true);
}

void JQMinerMoveController::OnMinerDestroy() {
    // Init may still be waiting for its frame and would otherwise go on with the id 0.
    initializing.Stop();
    minerId = 0;
    if (!MoveLogic) return;
    EventManager::RemoveListener(this, &JQMinerMoveController::OnImmediatelyIntactFunc);
    MoveLogic->OnDestory();
    MoveLogic.reset();
}

}  // namespace game
