/*
 * Switches barriers on and off together with their effects. InitObstacle and ShowObstacle differ
 * in how they match names, but both pick from FindObstacles and pass the matches to Show;
 * DispearObstacle reverses this. OnCreated must have run before Instance can return a helper.
 */
#include "characters/props/ObstacleHelper.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"
#include "engine/navigation/SquareObstacle.h"

namespace game {

DESCRIBE_MEMBERS(SceneObstacleFxLength, m_Length)
DESCRIBE_MEMBERS(ObstacleHelper, m_FxOb)

static Global<Ref<ObstacleHelper>> m_Instance;

ObstacleHelper* ObstacleHelper::Instance() {
    if (!*m_Instance) LogError("ObstacleHelper is not awake now");
    return m_Instance->Get();
}

void ObstacleHelper::OnCreated() {
    *m_Instance = this;
}

// Needs at least one child, which FindObstacles ensures for the objects it returns.
static SceneObject& AnchorOf(const SceneObject& obstacle) {
    return **obstacle.GetChildren().begin();
}

std::vector<SceneObject*> ObstacleHelper::FindObstacles() const {
    std::vector<SceneObject*> obstacles;
    // Hidden obstacles are inactive, so a search without Search::All would miss those that are to
    // be shown.
    for (const auto* square : GetSceneObject().GetAllBelow<SquareObstacle>(Search::All)) {
        if (!square->GetSceneObject().GetChildren().empty()) obstacles.push_back(&square->GetSceneObject());
    }
    return obstacles;
}

void ObstacleHelper::Show(SceneObject& obstacle) const {
    SpawnVFX(m_FxOb.Get(), AnchorOf(obstacle), GetFxLength(&obstacle));
    obstacle.SetActive(true);
}

void ObstacleHelper::InitObstacle(std::string_view obs) {
    if (obs.empty()) return;
    const std::vector<SceneObject*> obstacles = FindObstacles();
    for (const auto& name : Split(obs, ',')) {
        // Takes the first obstacle whose whole name matches; unknown names are skipped.
        const auto found = std::ranges::find(obstacles, name, &SceneObject::GetName);
        if (found != obstacles.end()) Show(**found);
    }
}

void ObstacleHelper::ShowObstacle(std::string_view obs) {
    if (obs.empty()) return;
    for (SceneObject* obstacle : FindObstacles()) {
        // The obstacle's name is sought in the text, not the reverse: "ab,c" shows a, b and ab.
        if (obs.find(obstacle->GetName()) != std::string_view::npos) Show(*obstacle);
    }
}

void ObstacleHelper::DispearObstacle() {
    for (SceneObject* obstacle : FindObstacles()) {
        // Clears everything below the anchor, so nothing permanent may be placed there.
        for (SceneObject* effect : AnchorOf(*obstacle).GetChildren()) Destroy(effect);
        obstacle->SetActive(false);
    }
}

// Without the component the factor is 1, not the component's own default of 2.5.
float ObstacleHelper::GetFxLength(const SceneObject* obstacle) {
    const auto* length = obstacle ? obstacle->Get<SceneObstacleFxLength>() : nullptr;
    return length ? length->m_Length : 1;
}

// Replaces x instead of multiplying it: with scale 3, a child at (2, 2, 2) becomes (3, 2, 2).
// Inactive children are skipped along with all below them.
static void Stretch(SceneObject& object, float scale) {
    object.SetLocalScale({scale, object.GetLocalScale().y, object.GetLocalScale().z});
    for (SceneObject* child : object.GetChildren()) {
        if (child->IsActive()) Stretch(*child, scale);
    }
}

SceneObject* ObstacleHelper::SpawnVFX(const SceneObject* effect, SceneObject& parentTransform, float scale) {
    if (!effect) {
        LogWarning("[UIBindableItemDataLookupDragVFX]SpawnVFX: Can't spawn the given VFX, cause it's not defined!");
        return nullptr;
    }
    SceneObject& instance = Clone(*effect, &parentTransform);
    // Resets y and z as well, since Stretch leaves them as they are.
    instance.SetLocalScale(Vec3(1));
    instance.SetLocalPosition(Vec3(0));
    instance.SetLocalRotation(Quat());
    Stretch(instance, scale);
    return &instance;
}

}  // namespace game
