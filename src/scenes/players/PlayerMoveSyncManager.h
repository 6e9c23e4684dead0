#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"

#include <optional>

namespace game {

/// Hands the local player's latest destination to the SceneManager, at most every two seconds. That sends nothing yet.
class PlayerMoveSyncManager {
public:
    /// Seconds of real time.
    static constexpr double kMovementUpdateInterval = 2;

    static PlayerMoveSyncManager& Instance();
    static void Dispose();
    static void SendToRemote(int32_t sceneId, const Vec3& position);

    void Move(int32_t sceneId, const Vec3& position) { pending = {position, sceneId}; }
    void OnLateUpdate();
    void Clear() { pending.reset(); }

private:
    struct MoveSyncStruct {
        Vec3 pos;
        int32_t sceneid;
    };

    std::optional<MoveSyncStruct> pending;
    double m_LastSendTime = 0;
};

}  // namespace game
