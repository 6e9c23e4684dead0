#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

/// Shows one of its pictures after the other.
class GifAnimation : public Component {
    DESCRIBE(GifAnimation, Component)
public:
    std::vector<Ref<SceneObject>> pictureList;
    float perPictureTime = 1;
    /// Negative for no end.
    float totalTime = 5;
    Delegate<void()> OverFunc;

    void PlayAnimation();
    bool IsOver() const;
    /// Hides all pictures except the first.
    void DisableAllWithOutFirst();
    void DisableAll();

    void OnStarted() override { DisableAllWithOutFirst(); }
    void OnFrame() override;

private:
    bool isPlaying = false;
    size_t curPictureIndex = 0;
    double startTime = 0;
    /// The time of the last change of picture.
    double preTime = 0;
};

/// Celebrates an upgrade on the building. Nothing starts it yet.
class BuildingLevelUpAnimation : public Component {
    DESCRIBE(BuildingLevelUpAnimation, Component)
public:
    Ref<GifAnimation> gifAni;

    void BeginAnimation();
};

/// A figure that strolls from waypoint to waypoint for ever, and rests at each.
class CityAnimationController : public Component {
    DESCRIBE(CityAnimationController, Component)
public:
    struct PosDataStruct {
        DESCRIBE_RECORD(PosDataStruct)
        Ref<SceneObject> posObj;
        /// The indexes of the waypoints that can be reached from here.
        std::vector<int32_t> connectionList;
    };

    std::vector<PosDataStruct> posDataList;
    Ref<GifAnimation> moveAni;
    Ref<GifAnimation> idleAni;
    float moveSpeed = 1;
    float idleTime = 2;

    void OnStarted() override;
    void OnFrame() override;

private:
    Vec3 GetWaypoint(size_t index) const;
    void Show(GifAnimation& animation) const;
    void BeginWalk();
    void BeginPause();

    bool isWalking = false;
    size_t curPostionIndex = 0;
    size_t targetPositionIndex = 0;
};

/// Hides its object when it is created.
class CityMainMenuAniAwake : public Component {
    DESCRIBE(CityMainMenuAniAwake, Component)
public:
    void OnCreated() override;
};

}  // namespace game
