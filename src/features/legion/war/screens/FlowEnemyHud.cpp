/*
 * Lets opponents drift across the screen as markers and reuses them. GetHUD hands out a marker,
 * Initialize fills and shows it, OnFrame moves it until it is out of view, and recycleCallback
 * then hides it and puts it back. The pool starts with MAX_NUM_TASK markers and grows when it is
 * empty.
 */
#include "features/legion/war/screens/FlowEnemyHud.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "features/legion/war/ZVLegionWarManager.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(FlowEnemyHud, PointLabel, Icon, heightStretch, StartChallenge)
DESCRIBE_MEMBERS(FlowEnemyHudController, HUDTemplate)

void FlowEnemyHud::Initialize(const FlowEnemyData& enemy) {
    constexpr float kFullSizeScore = 200;
    Uid = enemy.Uid;
    // A score of 200 gives scale 1 and a mean speed of 30; a score of 0 gives 0.33 and about 91.
    // Negative scores count as 0.
    Scale = float(std::max(enemy.Score, 0)) / kFullSizeScore * 0.67f + 0.33f;
    const float meanSpeed = 30 / Scale;
    // From a scale of 6 on, the mean is 5 or less, and the lower limit of 0.5 keeps the marker
    // moving left.
    Speed = GetRandom().Range(meanSpeed > 5 ? meanSpeed - 5 : 0.5f, meanSpeed + 5);

    SceneObject& marker = GetSceneObject();
    marker.SetActive(true);
    marker.SetLocalScale({Scale, Scale, 1});
    MoveTo({1500, enemy.YPosition});
    PointLabel->SetText(enemy.Score);
    Icon->SetTextureName(enemy.IconName);
}

void FlowEnemyHud::StartChallenge() {
    ZVLegionWarManager::Instance().StartChallenge(Uid);
}

void FlowEnemyHud::MoveTo(const Vec2& position) {
    place = position;
    GetSceneObject().SetLocalPosition({place.x, place.y * heightStretch, 0});
}

void FlowEnemyHud::OnFrame() {
    MoveTo(place - Vec2(1, 0.364f) * (Speed * Time::deltaTime()));
    // Compares the unstretched place, and the margin grows with the marker: at scale 1 it is gone
    // left of -2250 or below -968.
    const bool isGone = (-1365 - place.x) / Scale > 885 || (-768 - place.y) / Scale > 200;
    if (isGone) recycleCallback();
}

void FlowEnemyHudController::OnCreated() {
    for (int32_t i = 0; i < MAX_NUM_TASK; ++i) PutHUDInPool(CreateHUD());
}

FlowEnemyHud& FlowEnemyHudController::CreateHUD() {
    FlowEnemyHud& hud = GameUtils::InstantiateEx(*HUDTemplate, &GetSceneObject(), "Enemy");
    hud.recycleCallback = {this, [this, marker = Ref<FlowEnemyHud>(&hud)] {
                               PutHUDInPool(*marker);
                               --num;
                           }};
    return hud;
}

void FlowEnemyHudController::PutHUDInPool(FlowEnemyHud& hud) {
    hud.GetSceneObject().SetActive(false);
    hudsPool.push_back(&hud);
}

FlowEnemyHud& FlowEnemyHudController::GetHUD() {
    ++num;
    if (hudsPool.empty()) {
        Debug::Log("HUD pool length too small. GetHUDFromPool() called but pool is empty. New HUD instance created");
        return CreateHUD();
    }
    FlowEnemyHud& hud = *hudsPool.back();
    hudsPool.pop_back();
    return hud;
}

}  // namespace game
