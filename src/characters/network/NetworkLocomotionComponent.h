#pragma once

#include "realtime/Replication.h"

#include <deque>

namespace game {

class LocomotionComponentAPP;
class RVOController;

/// One update of a character's movement from its owner, and how far it is blended in. Heights are 0.
struct NetworkTransform {
    static constexpr float DistanceUnlimited = -10;
    static bool IsDistanceUnlimited(float distance) { return std::abs(distance - DistanceUnlimited) < 0.1f; }
    static bool IsMovement(const Vec3& velocity) { return glm::dot(velocity, velocity) > 0.001f * 0.001f; }

    /// The game time of its arrival.
    double time = -1;
    /// The sender's second within the minute.
    double networkTime = 0;

    Vec3 position{0};
    Vec3 extrapolatedPosition{0};
    /// As it was received, and corrected towards the next update.
    Vec3 predictedVelocity{0};
    Vec3 correctVelocity{0};
    /// The limit of the extrapolation.
    float predictedDistToDestination = DistanceUnlimited;
    float correctedDistToDestination = DistanceUnlimited;
    /// The facing that was received, the direction of the walk, and that direction corrected towards the next update.
    Quat rotation{1, 0, 0, 0};
    Quat predictedRotation{1, 0, 0, 0};
    Quat correctedRotation{1, 0, 0, 0};

    // In seconds
    float rotationPeriod = 0.5f;
    float rotationBlendInTime = 0.5f;
    float positionBlendInTime = 0.5f;

    bool isFirstUsage = true;
    bool hasDestinationBeenReached = false;
    bool hasTransformBeenFullyBlendedIn = false;
    bool havePredictionsBeenFullyCorrected = false;
    /// The next update has taken over.
    bool isTransitionToNextReady = false;
};

/// Synchronises a character's movement in a real-time session. The owner sends position, velocity and facing; the
/// others extrapolate each update, and blend the updates into one another.
class NetworkLocomotionComponent : public BaseComponent, public IReplicatedState {
    DESCRIBE(NetworkLocomotionComponent, BaseComponent)
public:
    /// Updates are ignored unless the first is set and the second isn't.
    bool allowNetworkUpdates = true;
    bool loopMode = false;
    /// Added to the current time to give the time that is displayed.
    float networkDisplayTime = 0;
    /// Blend times in update intervals; 0 or less stands for half a second.
    float velocityBlendMult = -1;
    float positionBlendMult = -1;
    float rotationBlendMult = -1;

    /// The value from the last frame; AmILocal checks it now.
    bool IsCurrentlyLocal() const { return _isCurrentlyLocal; }
    bool AmILocal() const { return _networkLocomotionComponentViewRPC->isMine(); }
    void EnableNetworkSynchronization(bool enable);
    float GetNetworkUpdateInterval() const;

    /// The data that the owner sends, on the ground plane.
    struct Movement {
        Vec2 position{0};
        Vec2 velocity{0};
        float distToDestination = NetworkTransform::DistanceUnlimited;
    };
    Movement CalculatePositionAndVelocityToSend() const;
    void OnSerializeView(QZ::BitStream& stream) override;
    /// Stores an update. Drops it if it is older than the newest one or has a value that isn't finite.
    void SetTransformInterpolated(Vec2 position, Vec2 velocity, Quat rotation, float distToDestination,
                                  double networkTime);

    /// For a character that another client moves: calculates its position and facing for this frame, and turns it.
    void NetworkUpdate();
    Vec3 GetHostPosition() const;
    Vec3 CalculateHostVelocity() const;
    /// Keeps the character at its current position until the next update.
    void Reset();
    void OnTransferedOwnership();

    void ClearNetworkTransforms() { _networkTransforms.clear(); }
    /// Both are null while the history is empty.
    const NetworkTransform* GetMostRecentUpdate() const;
    const NetworkTransform* GetOldestUpdate() const;
    /// True if, from the index on, there is a due update in which the character stands or has arrived.
    bool IsStopAhead(size_t index, double displayTime) const;
    double CalculateLoopModeTime() const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    struct BlendTimes {
        float velocity;
        float position;
        float rotation;
    };
    BlendTimes CalculateBlendTimes() const;
    void RefreshOwner();
    void RestartAtObject();
    bool IsOutdated(double networkTime) const;
    void NetworkInterpolationAndExtrapolation();
    void Correct(NetworkTransform& update, const NetworkTransform& next, double displayTime) const;
    void BlendIn(size_t index, double displayTime);
    void Extrapolate(size_t index, double displayTime);

    Ref<ReplicationView> _networkLocomotionComponentViewRPC;
    Ref<LocomotionComponentAPP> _locomotion;
    Ref<RVOController> _rvoController;
    Vec3 _previousHostPosition{0};
    Vec3 _hostPosition{0};
    Quat _hostRotation{1, 0, 0, 0};
    /// The oldest first.
    std::deque<NetworkTransform> _networkTransforms;
    size_t _numNetworkTransformHistory = 8;
    bool _isCurrentlyLocal = true;
    uint32_t _currentOwnerId = 0;
};

}  // namespace game
