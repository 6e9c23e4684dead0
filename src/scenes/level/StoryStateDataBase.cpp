/*
 * Records the poses of the player and the main land's NPCs by name, and puts them back later.
 * SaveState merges the current poses into the list, and RecoverState applies them: the player
 * immediately, the NPCs in a task that waits, restores them, waits again and dismisses those that
 * have no saved state. The task works on its own copy of the list, so later saves don't affect a
 * recovery under way.
 */
#include "scenes/level/StoryStateDataBase.h"

#include "characters/control/EnemyController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/CharacterModel.h"
#include "content/JSON.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/npcs/NpcManager.h"

#include <algorithm>
#include <map>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(StoryStateDataBase::StoryHumanState, name, model, pos, rotation)
DESCRIBE_MEMBERS(StoryStateDataBase::StoryCameraState, camera_param, target_name)
DESCRIBE_MEMBERS(StoryStateDataBase, _HumanStates, _CameraState, SaveState, RecoverState)

using HumanState = StoryStateDataBase::StoryHumanState;

constexpr char kPlayer[] = "Player0";

static HumanState ReadPose(const std::string& name, const std::string& model, const SceneObject& object) {
    return {name, model, object.GetLocalPosition(), object.GetLocalAngles()};
}

static void ApplyPose(const HumanState& state, SceneObject& object) {
    object.SetLocalPosition(state.pos);
    object.SetLocalAngles(state.rotation);
}

void StoryStateDataBase::SetHumanData(const StoryHumanState& state) {
    // Names are unique in the list: a known name has its state replaced in place, a new one is
    // appended.
    if (std::ranges::count(_HumanStates, state.name, &HumanState::name) == 0) return _HumanStates.push_back(state);
    std::ranges::replace(_HumanStates, state.name, state, &HumanState::name);
}

void StoryStateDataBase::SaveState() {
    if (const SceneObject* player = PlayerManager::LocalPlayerGameObject())
        SetHumanData(ReadPose(kPlayer, "", *player));
    const auto& npcs = MainLandLogic::GetInstance().EnemyControllers();
    for (const auto& [key, npc] : npcs) {
        if (npc && npc->Model()) SetHumanData(ReadPose(key, npc->Model()->GetName(), npc->GetSceneObject()));
    }
    // Drops the states of NPCs that the land no longer lists. One that is listed but has no model
    // at the moment keeps the pose from an earlier save.
    std::erase_if(_HumanStates,
                  [&](const HumanState& state) { return state.name != kPlayer && !npcs.contains(state.name); });
}

// The states are taken by value because the task outlives the call; a reference could dangle after
// the first wait.
static Task RestoreNpcs(std::vector<HumanState> states) {
    // The land may be destroyed during a wait. The Ref then turns null, which is why it is tested
    // after each one.
    const Ref<MainLandLogic> land = &MainLandLogic::GetInstance();
    co_await Seconds(1);
    if (!land) co_return;
    for (const HumanState& state : states) {
        if (state.name == kPlayer) continue;
        // An NPC that has left is brought in again at its saved pose, while one still managed is
        // only moved, provided that the land has a controller for it.
        if (!NpcManager::Instance().IsNpcManaged(state.name)) {
            const std::string scene = std::string(SceneLogicManager::SCENE_MAINLAND_TYPE) + ToText(land->SceneId());
            NpcManager::Instance().NpcCommIn(
                NpcDelegate(state.name, state.pos, FromEuler(state.rotation), scene, state.model, "npc", false));
        } else if (const EnemyController* npc = land->GetEnemyController(state.name)) {
            ApplyPose(state, npc->GetSceneObject());
        }
    }
    co_await Seconds(2);
    if (!land) co_return;
    // Walks a copy of the map, so that the loop stays valid even if NpcLeave changes the land's
    // own.
    for (const auto& [key, npc] : std::map(land->EnemyControllers())) {
        if (std::ranges::count(states, key, &HumanState::name) == 0) NpcManager::Instance().NpcLeave(key, land.Get());
    }
}

Task StoryStateDataBase::RecoverNPC() const {
    return RestoreNpcs(_HumanStates);
}

void StoryStateDataBase::RecoverState() {
    const auto saved = std::ranges::find(_HumanStates, kPlayer, &HumanState::name);
    SceneObject* player = PlayerManager::LocalPlayerGameObject();
    // Without a saved state or a player this part is skipped, but the NPCs are still restored.
    if (saved != _HumanStates.end() && player) ApplyPose(*saved, *player);
    engine::StartTask(RecoverNPC());
}

}  // namespace game
