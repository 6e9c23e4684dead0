/*
 * Fills a stage with the models listed in TestData and starts a conversation once they have
 * arrived. Starting the component requests the loads, and each one ends later in InitModel, which
 * places the model and adds it to modelList. The frame update compares the size of that list with
 * TestData, and clearing the list gives the models back.
 */
#include "features/settings/stage/CreateSceneScript.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/moves/MoveController.h"
#include "characters/views/PooledCharacter.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/stage/Conversation.h"
#include "features/partners/SmallPartnerModelData.h"
#include "features/settings/stage/StagedModel.h"
#include "shell/pools/ObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(CreateSceneScript, Base, CreateTeamModel, ChangeState1, ChangeState2)

static constexpr float LobbyPosition[] = {-10, 10};
static constexpr float LobbyRotation[] = {-90, 90};
static Global<Ref<CreateSceneScript>> instance;

CreateSceneScript* CreateSceneScript::Instance() {
    if (!*instance) QZ::Debug::LogError("createSceneErr");
    return instance->Get();
}

void CreateSceneScript::OnCreated() {
    *instance = this;
}

void CreateSceneScript::CreateTeamModel() {
    ClearModelList();
    for (const TeamMemberData& member : TestData) CreateModelAsync(member);
}

TaskHandle CreateSceneScript::CreateModelAsync(const TeamMemberData& member) {
    // The member is captured by copy, since the load can end after the caller's reference is gone.
    const auto onLoaded = [this, member](SceneObject* variant) {
        if (variant) InitModel(*variant, member);
    };
    return ObjectManager::GetNextAsync(CharacterVariant::PathOf(member.ModelName + "-I"), Vec3(0), Quat(),
                                       {this, onLoaded});
}

void CreateSceneScript::InitModel(SceneObject& variantObj, const TeamMemberData& member) {
    // Keeps the index inside both tables: a Pos of 1 gives x 10 and yaw 90, and so would a Pos of
    // 5.
    const int place = std::clamp(member.Pos, 0, int(std::size(LobbyPosition)) - 1);
    StageModel(variantObj, *Base, LobbyPosition[place], LobbyRotation[place]);
    variantObj.Add<SmallPartnerModelData>().modelData = member;
    modelList.push_back(&variantObj);
}

void CreateSceneScript::PlayAnim() {
    // Runs every frame, so the flag keeps the conversation from starting twice. If a load fails,
    // the sizes differ and nothing starts.
    if (hasConversationBegun || modelList.size() != TestData.size()) return;
    hasConversationBegun = true;
    StartConversation({.name = "TestAnim"});
}

void CreateSceneScript::ChangeState1() {
    if (auto* moves = GetSceneObject().GetBelow<MoveController>()) moves->TransitionTo(CombatantMoveState::kLocomotion);
}

void CreateSceneScript::ChangeState2() {
    if (auto* moves = GetSceneObject().GetBelow<MoveController>()) moves->TransitionTo(CombatantMoveState::kIdle);
}

Task CreateSceneScript::TestMove(QZ::Action<> callback) {
    constexpr float kSeconds = 5, kSpeed = 3;
    ChangeState1();
    // Steps by the frame's time, so the model covers about 3 * 5 = 15 units at any frame rate. The
    // list is checked again after each wait, because it may have been cleared meanwhile.
    for (float time = 0; time < kSeconds && !modelList.empty(); time += GetClock().delta) {
        SceneObject& model = *modelList.front();
        model.SetLocalPosition(model.GetLocalPosition() + Vec3(kSpeed * GetClock().delta, 0, 0));
        co_await NextFrame();
    }
    ChangeState2();
    callback();
}

void CreateSceneScript::ClearModelList() {
    // The member is emptied before the first model is released, so code that runs during the
    // release finds no stale entries.
    for (const Ref<SceneObject>& model : std::exchange(modelList, {})) {
        if (!model) continue;
        Destroy(model->Get<SmallPartnerModelData>());
        if (auto* variant = model->Get<CharacterVariant>()) ReturnCharacter(*variant);
        else ObjectManager::DestroyManagedObject(model.Get());
    }
}

}  // namespace game
