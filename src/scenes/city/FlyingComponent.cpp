/*
 * Launches a burst of cloned icons from a start object to a target and can hold a counter's text
 * back meanwhile. StartFlying creates a group, fills it through LaunchIcon and leaves its removal
 * to DestroyCoinGroup, which calls CallBack at the end. The hold is separate: PrepareFlying begins
 * it, and EndFlying or the time limit in OnFrame ends it. The manager gives access to three such
 * components through a static reference.
 */
#include "scenes/city/FlyingComponent.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/base/maths/Random.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/events/EventListener.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/motion/Path.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/SpriteAnimation.h"
#include "engine/ui/widgets/UIRoot.h"
#include "playerdata/widgets/labels/UILabelDeltaTimeDataLookup.h"
#include "ui/framework/view3d/SetSortingOrder.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(FlyingComponent, startItem, targetItem, ItemPrefab, m_PanelContainer, DeltTimeLabel, CallBack, ItemNum,
                 randDirRatio, flyingTimer, delayTimerStar, delayTimerEnd, outTimerMax, fadingStartRatio, EndFlying)
DESCRIBE_MEMBERS(CurrencyFlyingManager, m_Gold, m_Grain, m_Ore)
DESCRIBE_MEMBERS(FlyingCoinTest)

constexpr int kMostIcons = 20;
/// The seconds for which the icons are kept after the flight.
constexpr float kAfterglow = 0.5f;

static Global<Ref<CurrencyFlyingManager>> currencies;

void FlyingComponent::OnEnabled() {
    // Groups still listed belong to flights that have not been cleaned up. The list is emptied
    // before the first Destroy.
    for (const Ref<SceneObject>& leftover : std::exchange(groups, {})) Destroy(leftover.Get());
}

void FlyingComponent::PrepareFlying() {
    outTimer = 0;
    isWaiting = true;
    if (DeltTimeLabel) DeltTimeLabel->TriggerByEvent = true;
}

void FlyingComponent::EndFlying() {
    isWaiting = false;
    if (!DeltTimeLabel) return;
    DeltTimeLabel->TriggerByEvent = false;
    DeltTimeLabel->TriggerDataText();
}

void FlyingComponent::OnFrame() {
    if (!isWaiting) return;
    outTimer += GetClock().delta;
    if (outTimer >= outTimerMax) EndFlying();
}

void FlyingComponent::FlyTo(SceneObject& target) {
    targetItem = &target;
    StartFlying(true);
}

// Returns without a flight, and so without CallBack, if an end is missing, the component is
// inactive or a world start has no camera.
void FlyingComponent::StartFlying(bool StartIsUI) {
    const Camera* camera = Camera::GetMain();
    if (!startItem || !targetItem || !IsActiveAndEnabled() || (!StartIsUI && !camera)) return;
    if (auto* animation = startItem->Get<SpriteAnimation>()) animation->Play();
    const Vec3 start =
        StartIsUI ? startItem->GetPosition() : UIRoot::ToWorld(Vec2(camera->WorldToScreen(startItem->GetPosition())));
    SceneObject& group = SceneObject::Create("FlyingGroup", &GetSceneObject());
    group.SetPosition(start);
    groups.push_back(&group);
    // An ItemNum of 50 launches 20 icons. With 0, the empty group still runs its course and
    // CallBack follows.
    for (int i = 0; i < std::min(ItemNum, kMostIcons); ++i) LaunchIcon(group, start);
    StartTask(DestroyCoinGroup(&group, flyingTimer + kAfterglow));
}

void FlyingComponent::LaunchIcon(SceneObject& group, const Vec3& start) {
    SceneObject& icon = Clone(*ItemPrefab, &group);
    icon.SetLocalPosition(Vec3(0));
    icon.SetLocalScale(Vec3(1));
    icon.SetActive(true);
    auto* order = icon.Get<SetSortingOrder>();
    if (order && m_PanelContainer) order->SetLayer(m_PanelContainer->sortingOrder);
    if (auto* animation = icon.Get<SpriteAnimation>()) animation->framesPerSecond = GetRandom().Range(5, 20);

    const Vec3 end = targetItem->GetPosition();
    // The middle point lies randDirRatio of the way to the end, shifted by a random vector that is
    // scaled likewise. With the ratio 0.7, a start at (0, 0), an end at (2, 0) and the random
    // vector (0, 1), it is (1.4, 0.7).
    const Vec3 middle = start + randDirRatio * (Vec3(GetRandom().InsideUnitCircle(), 0) + end - start);
    const float delay = GetRandom().Range(delayTimerStar, delayTimerEnd);
    MoveAlong(icon, Path({start, middle, end}),
              {.seconds = flyingTimer,
               .delay = delay,
               .ease = Ease::InSine,
               .onFinished = {this, &FlyingComponent::OnMoveComplete}});
    TweenAlpha& fade = TweenAlpha::Begin(icon, 0.2f, 0.3f);
    fade.ease = Ease::OutQuad;
    // Includes the icon's own delay: with a delay of 0.1, the fade waits 0.1 + 0.8 * 1.5 = 1.3
    // seconds.
    fade.delay = delay + fadingStartRatio * flyingTimer;
}

// Runs for each icon that arrives, so an animation still playing from the previous one is rewound
// first.
void FlyingComponent::OnMoveComplete() {
    auto* animation = targetItem ? targetItem->Get<SpriteAnimation>() : nullptr;
    if (!animation) return;
    if (animation->IsPlaying()) animation->ResetToBeginning();
    animation->Play();
}

// The group is passed by value because this task outlives the call that started it. It leaves the
// list before it is destroyed, so that OnEnabled doesn't meet it again.
Task FlyingComponent::DestroyCoinGroup(Ref<SceneObject> group, float timer) {
    co_await Seconds(timer);
    std::erase(groups, group);
    Destroy(group.Get());
    CallBack();
}

CurrencyFlyingManager* CurrencyFlyingManager::Instance() {
    return currencies->Get();
}

void CurrencyFlyingManager::OnEnabled() {
    *currencies = this;
}

void CurrencyFlyingManager::OnDisabled() {
    // Another manager may have been enabled meanwhile; its entry has to stay.
    if (currencies->Get() == this) *currencies = nullptr;
}

void FlyingCoinTest::OnStarted() {
    EventListener::Get(*startItem).onClick.Add({this, [this](auto&&...) { StartTask(PlayFlight()); }});
}

Task FlyingCoinTest::PlayFlight() {
    StartFlying(true);
    startItem->SetActive(false);
    co_await Seconds(flyingTimer + kAfterglow);
    startItem->SetActive(true);
}

}  // namespace game
