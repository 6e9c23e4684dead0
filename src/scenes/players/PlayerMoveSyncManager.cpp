/*
 * Keeps only the newest destination given to Move, and passes it on from OnLateUpdate once the
 * interval has elapsed.
 */
#include "scenes/players/PlayerMoveSyncManager.h"

#include "core/runtime/Time.h"
#include "engine/base/Global.h"
#include "scenes/SceneManager.h"
#include "shell/boot/GamePart.h"

namespace game {

using namespace QZ;

static Global<PlayerMoveSyncManager> instance;
static const GamePart part(eGamePart::PlayerMoves, {.exit = PlayerMoveSyncManager::Dispose});

PlayerMoveSyncManager& PlayerMoveSyncManager::Instance() {
    return *instance;
}

void PlayerMoveSyncManager::Dispose() {
    instance.Reset();
}

void PlayerMoveSyncManager::SendToRemote(int32_t sceneId, const Vec3& position) {
    Lumox::SceneManager::Instance().UpdateMoveDestination(sceneId, position);
}

void PlayerMoveSyncManager::OnLateUpdate() {
    const double now = Time::realtimeSinceStartup();
    // After a send at 10.0 s, a destination set at 11.5 s waits for the first call later than 12.0
    // s. Idle frames don't touch the time, so the first move after a long pause goes out at once.
    if (!pending || now - m_LastSendTime <= kMovementUpdateInterval) return;
    m_LastSendTime = now;
    SendToRemote(pending->sceneid, pending->pos);
    Clear();
}

}  // namespace game
