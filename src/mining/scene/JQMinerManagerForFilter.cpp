/*
 * Turns miner ids into characters in the scene, with at most one miner handled per Update. An id
 * enters m_ManagerMiners and m_MinerQueue together; Update takes the front miner, preloads its
 * model, and on a later turn creates the character if m_Timer has reached kTimerLimit since the
 * last one. MinerOut leaves the queue alone, and Update drops the stale entry when it reaches it.
 * Miners can be added at any time, but characters are only created between BeginShowPlayer and
 * StopShowPlayer.
 */
#include "mining/scene/JQMinerManagerForFilter.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "content/bundles/AssetManager.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "mining/MineUtil.h"
#include "mining/scene/MineRoute.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/level/LocatorManager.h"
#include "shell/boot/GamePart.h"

namespace game {

namespace {

/// The milliseconds until a model that couldn't be loaded is tried again.
constexpr int kRetryDelay = 30'000;

Global<JQMinerManagerForFilter> instance;
const GamePart part(eGamePart::MinerFilter,
                    {.update = JQMinerManagerForFilter::Process, .exit = JQMinerManagerForFilter::Dispose});

PlayerController* FindCharacter(int32_t minerId) {
    for (const auto& character : PlayerManager::sPlayerControllers()) {
        // A player's user id may be equal to a miner's id. Only miners have an owner.
        const bool isMiner = character && character->UserId != 0;
        if (isMiner && character->playerUid() == minerId) return character.Get();
    }
    return nullptr;
}

}  // namespace

JQMinerManagerForFilter& JQMinerManagerForFilter::Instance() {
    return *instance;
}

// An instance that nobody has used yet isn't created just for an update.
void JQMinerManagerForFilter::Process() {
    if (instance.Exists()) instance->Update();
}

void JQMinerManagerForFilter::Dispose() {
    instance.Reset();
}

void JQMinerManagerForFilter::BeginShowPlayer() {
    CurUserId = MineUtil::GetLocalUserId();
    m_CurrentSceneLogic = &SceneLogicManager::CurrentSceneLogic();
    // Lets the first miner appear without waiting for the interval.
    m_Timer = kTimerLimit;
    for (const auto& [id, miner] : m_ManagerMiners) {
        // Miners that weren't created yet are still queued or loading, and queueing them again
        // would double them. Only those whose character is gone start over, beginning with the
        // preload.
        if (!miner->created || FindCharacter(id)) continue;
        miner->created = false;
        miner->preloaded = false;
        m_MinerQueue.push_back(miner);
    }
}

void JQMinerManagerForFilter::StopShowPlayer() {
    m_CurrentSceneLogic = nullptr;
}

bool JQMinerManagerForFilter::IsShowing() const {
    return bool(m_CurrentSceneLogic);
}

void JQMinerManagerForFilter::ProcessMinerCommInSync(const std::vector<int32_t>& minerList, int32_t roadNum) {
    // Update and Create use the route without a null check, and rely on this one.
    if (!MineRoute::Find(roadNum)) return;
    for (const int32_t id : minerList) {
        if (id < 1 || m_ManagerMiners.contains(id)) continue;
        const auto miner = std::make_shared<MinerDelegate>(MinerDelegate{.id = id, .roadNum = roadNum});
        m_ManagerMiners[id] = miner;
        m_MinerQueue.push_back(miner);
    }
}

void JQMinerManagerForFilter::ProcessMinerLeaveInSync(const std::vector<int32_t>& minerList) {
    for (const int32_t id : minerList) MinerOut(id);
}

void JQMinerManagerForFilter::MinerOut(int32_t minerId) {
    m_ManagerMiners.erase(minerId);
    PlayerController* character = FindCharacter(minerId);
    if (!character) return;
    PlayerManager::UnregisterPlayerController(*character);
    character->Destroy();
}

// Unlike Clear, this also destroys the characters.
void JQMinerManagerForFilter::ClearAllMiner() {
    while (!m_ManagerMiners.empty()) MinerOut(m_ManagerMiners.begin()->first);
}

void JQMinerManagerForFilter::Clear() {
    m_ManagerMiners.clear();
    m_MinerQueue.clear();
}

void JQMinerManagerForFilter::Update() {
    m_Timer += GetClock().delta;
    if (!IsShowing() || m_MinerQueue.empty() || !AssetManager::IsIdle()) return;
    const Miner miner = m_MinerQueue.front();
    m_MinerQueue.pop_front();
    const auto managed = m_ManagerMiners.find(miner->id);
    // The pointers are compared, not just the ids: a miner that left and came back has a new
    // delegate, and the old entry must not create a second character.
    if (managed == m_ManagerMiners.end() || managed->second != miner) return;

    // The level of a campaign has no mine. The miners wait until the player returns.
    const bool hasMine = LocatorManager::Instance().FindLocator(MineRoute::Find(miner->roadNum)->start) != nullptr;
    if (hasMine && !miner->preloaded) return Preload(miner);
    if (hasMine && m_Timer >= kTimerLimit) return Create(*miner);
    // Goes to the back unchanged, so that other miners can preload while this one waits.
    m_MinerQueue.push_back(miner);
}

void JQMinerManagerForFilter::Preload(const Miner& miner) {
    // While its model loads, the miner isn't in the queue, and only this callback puts it back. If
    // it has left meanwhile, Update drops it.
    const auto onLoaded = [this, miner](bool success) {
        miner->preloaded = success;
        if (success) return m_MinerQueue.push_back(miner);
        // A model that is missing must not log an error in every frame.
        QZ::Coroutines::SetTimeout({this, [this, miner] { m_MinerQueue.push_back(miner); }}, kRetryDelay);
    };
    SceneLogic::PreloadAsync(int64_t(miner->id), {this, onLoaded});
}

void JQMinerManagerForFilter::Create(MinerDelegate& miner) {
    m_Timer = 0;
    miner.created = true;
    const SceneObject* start = LocatorManager::Instance().GetLocator(MineRoute::Find(miner.roadNum)->start);
    m_CurrentSceneLogic->CreateOtherPlayer(start->GetPosition(), Quat(1, 0, 0, 0), miner.id, CurUserId);
}

}  // namespace game
