/*
 * Plays sequences of pictures by switching scene objects on and off, and uses two of them for a
 * figure that walks between waypoints and rests. OnFrame moves the figure until it arrives and
 * then calls BeginPause, and the end of the resting sequence calls BeginWalk through OverFunc. The
 * current index changes only on arrival, so during a walk it names the waypoint the figure left.
 */
#include "scenes/city/CityAnimations.h"

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/maths/Random.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(GifAnimation, pictureList, perPictureTime, totalTime, PlayAnimation)
DESCRIBE_MEMBERS(BuildingLevelUpAnimation, gifAni)
DESCRIBE_MEMBERS(CityAnimationController::PosDataStruct, posObj, connectionList)
DESCRIBE_MEMBERS(CityAnimationController, posDataList, moveAni, idleAni, moveSpeed, idleTime)
DESCRIBE_MEMBERS(CityMainMenuAniAwake)

/// The distance at which a waypoint counts as reached.
constexpr float MIN_DISTANCE = 0.1f;

void GifAnimation::PlayAnimation() {
    // An empty list never starts playing, which keeps OnFrame from a remainder by 0.
    if (pictureList.empty()) return;
    DisableAllWithOutFirst();
    pictureList[0]->SetActive(true);
    curPictureIndex = 0;
    startTime = preTime = GetClock().time;
    isPlaying = true;
}

bool GifAnimation::IsOver() const {
    return totalTime >= 0 && GetClock().time - startTime >= totalTime;
}

void GifAnimation::DisableAllWithOutFirst() {
    for (size_t i = 1; i < pictureList.size(); ++i) pictureList[i]->SetActive(false);
}

void GifAnimation::DisableAll() {
    for (const auto& picture : pictureList) picture->SetActive(false);
}

void GifAnimation::OnFrame() {
    if (!isPlaying) return;
    if (IsOver()) {
        // Must be cleared before OverFunc, which may start this same animation again, as BeginWalk
        // does at a waypoint with no way out. Clearing it afterwards would stop the new run.
        isPlaying = false;
        OverFunc();
        return DisableAllWithOutFirst();
    }
    if (GetClock().time - preTime < perPictureTime) return;
    // Counts from now and not from when the change was due. At 1 second a picture, a frame that
    // took 3 seconds still moves on by only one picture.
    preTime = GetClock().time;
    pictureList[curPictureIndex]->SetActive(false);
    curPictureIndex = (curPictureIndex + 1) % pictureList.size();
    pictureList[curPictureIndex]->SetActive(true);
}

void BuildingLevelUpAnimation::BeginAnimation() {
    GetSceneObject().SetActive(true);
    gifAni->PlayAnimation();
}

Vec3 CityAnimationController::GetWaypoint(size_t index) const {
    return posDataList[index].posObj->GetPosition();
}

void CityAnimationController::OnStarted() {
    moveAni->GetSceneObject().SetActive(false);
    idleAni->GetSceneObject().SetActive(false);
    if (!posDataList.empty()) BeginWalk();
}

void CityAnimationController::Show(GifAnimation& animation) const {
    moveAni->GetSceneObject().SetActive(&animation == moveAni.Get());
    idleAni->GetSceneObject().SetActive(&animation == idleAni.Get());
    SceneObject& figure = animation.GetSceneObject();
    // The mirroring adds up: an x scale of 1 becomes -1 at one showing and 1 again at the next.
    figure.SetLocalScale(figure.GetLocalScale() * Vec3(-1, 1, 1));
    figure.SetPosition(GetWaypoint(curPostionIndex));
    animation.PlayAnimation();
}

void CityAnimationController::BeginWalk() {
    const std::vector<int32_t>& ways = posDataList[curPostionIndex].connectionList;
    const int32_t next = ways.empty() ? -1 : ways[GetRandom().Range(0, int(ways.size()))];
    // With no connection, or with an index outside the list, the figure rests where it is and
    // tries again after the pause.
    if (next < 0 || next >= std::ssize(posDataList)) return BeginPause();
    targetPositionIndex = next;
    isWalking = true;
    Show(*moveAni);
}

void CityAnimationController::BeginPause() {
    isWalking = false;
    // Time and callback are set before Show starts the animation. A negative idleTime would make
    // the rest endless.
    idleAni->totalTime = idleTime;
    idleAni->OverFunc = {this, &CityAnimationController::BeginWalk};
    Show(*idleAni);
}

void CityAnimationController::OnFrame() {
    if (!isWalking) return;
    SceneObject& figure = moveAni->GetSceneObject();
    const Vec3 start = GetWaypoint(curPostionIndex);
    const Vec3 way = GetWaypoint(targetPositionIndex) - start;
    figure.SetPosition(figure.GetPosition() + Normalize(way) * moveSpeed * GetClock().delta);
    // Measuring from the start also catches a figure that overshoots. On a way of length 5 it has
    // arrived at 4.9 or anything beyond, and is then put exactly on the waypoint.
    if (glm::distance(figure.GetPosition(), start) < glm::length(way) - MIN_DISTANCE) return;
    figure.SetPosition(start + way);
    // Has to precede BeginPause, because Show places the resting figure at the current waypoint.
    curPostionIndex = targetPositionIndex;
    BeginPause();
}

void CityMainMenuAniAwake::OnCreated() {
    GetSceneObject().SetActive(false);
}

}  // namespace game
