/*
 * Loads, places and drags the character models of a team. A model enters modelList only after
 * InitModel has attached its member data, and that data's Pos decides where OnLateFrame puts it.
 * During a drag, curDragModel is exempt from this and follows DragTo, while OnFrame highlights the
 * position on which it would land. The screen picks a model, sets it as the drag model, moves it
 * and asks for the drop position before it ends the drag.
 */
#include "features/battle/formation/FormationModels.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/moves/MoveController.h"
#include "characters/views/PooledCharacter.h"
#include "engine/base/Describe.h"
#include "features/partners/SmallPartnerModelData.h"
#include "shell/pools/ObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(FormationModels, modelPosList, judgePosList, modelCenterPosList, modelAddToFormationFXPosList, DRAG_Z,
                 MIN_DRAG_DIST, MIN_DRAG_IN_DIST, DRAG_OFFSET_DIST, modelDragOffset, modelPos, modelRotation,
                 modelScale)

static constexpr float kBlendTime = 0.2f;

// A member with the model name "abc" uses the variant "abc-I". Loading and resourceList share this
// path, so OnDestroyed releases what was requested.
static std::string GetModelPath(const TeamMemberData& member) {
    return CharacterVariant::PathOf(member.ModelName + "-I");
}

// Ignores z, which holds the drawing order here and not a place on the screen. The points (0, 0,
// 5) and (3, 4, 0) are 5 apart.
static float GetFlatDistance(const Vec3& a, const Vec3& b) {
    return glm::distance(Vec2(a), Vec2(b));
}

static MoveController* GetMoves(const SceneObject& model) {
    return model.GetBelow<MoveController>(Search::All);
}

// Loading

void FormationModels::CreateTeamModel(const std::vector<TeamMemberData>& members) {
    // Has to come before the loop, because it increments teamNumber, which the callbacks below
    // capture.
    ClearModelList();
    for (const TeamMemberData& member : members) {
        const auto onLoaded = [this, member, team = teamNumber](SceneObject* model) {
            if (!model) return;
            // If team 4 is still loading when team 5 is created, the late model carries 4, doesn't
            // match and is destroyed instead of joining the new team.
            if (team != teamNumber) return ObjectManager::DestroyManagedObject(model);
            if (InitModel(*model, member)) PlaceModel(*model, member.Pos);
        };
        resourceList.insert(GetModelPath(member));
        ObjectManager::GetNextAsync(GetModelPath(member), Vec3(0), Quat(), {this, onLoaded});
    }
}

SceneObject* FormationModels::CreateModel(const TeamMemberData& member) {
    resourceList.insert(GetModelPath(member));
    // The model isn't moved to its position here. OnLateFrame does that, unless it is being
    // dragged.
    SceneObject* model = ObjectManager::GetNext(GetModelPath(member), GetSceneObject().GetPosition());
    return model && InitModel(*model, member) ? model : nullptr;
}

bool FormationModels::InitModel(SceneObject& model, const TeamMemberData& member) {
    model.SetParent(&GetSceneObject());
    model.SetLocalScale(Vec3(1));
    model.SetLocalAngles(Vec3(0));
    auto* variant = model.Get<CharacterVariant>();
    // On failure the model is given up before it gets member data or a place in modelList, so
    // callers must not use it after false.
    if (!variant || !PlaceCharacter(*variant, model, {.angles = modelRotation, .scale = modelScale})) {
        ObjectManager::DestroyManagedObject(&model);
        return false;
    }
    // Attached before the model is listed, because GetMember dereferences this component for the
    // models in modelList.
    model.Add<SmallPartnerModelData>().modelData = member;
    if (MoveController* moves = GetMoves(model)) {
        moves->Initialize();
        moves->TransitionTo(CombatantMoveState::kIdle);
    }
    modelList.push_back(&model);
    return true;
}

void FormationModels::RemoveModel(SceneObject& model) {
    // Taken off the list first, because the member data is destroyed below and GetMember would
    // then find none.
    std::erase(modelList, &model);
    if (curDragModel == &model) curDragModel = nullptr;
    Destroy(model.Get<SmallPartnerModelData>());
    ReturnCharacter(*model.Get<CharacterVariant>());
}

void FormationModels::ClearModelList() {
    ++teamNumber;
    // RemoveModel erases from modelList, which would invalidate a loop over the list itself. The
    // loop therefore runs over the old contents while the member is already empty.
    for (const Ref<SceneObject>& model : std::exchange(modelList, {})) {
        if (model) RemoveModel(*model);
    }
}

void FormationModels::OnDestroyed() {
    for (const std::string& path : resourceList) ObjectManager::RemoveResource(path, false);
}

// Positions

TeamMemberData& FormationModels::GetMember(const SceneObject& model) {
    return model.Get<SmallPartnerModelData>()->modelData;
}

SceneObject* FormationModels::GetTargetModel(int32_t pos) const {
    for (const Ref<SceneObject>& model : modelList) {
        if (model && GetMember(*model).Pos == pos) return model.Get();
    }
    return nullptr;
}

void FormationModels::PlaceModel(SceneObject& model, int32_t pos) const {
    GetMember(model).Pos = pos;
    // Positions outside the list put the model at the world's origin, but the number is still
    // stored in its member data.
    if (pos < 0 || pos >= std::ssize(modelPosList)) return model.SetPosition(Vec3(0));
    // The y coordinate is added to z below: of two models with equal z, the one at y = -1 ends up
    // 1 nearer than the one at y = 0.
    Vec3 place = modelPosList[pos]->GetPosition() + modelPos;
    // Models that are lower on the screen are drawn in front.
    place.z += place.y;
    model.SetPosition(place);
}

void FormationModels::OnLateFrame() {
    for (const Ref<SceneObject>& model : modelList) {
        if (!model) continue;
        // The positions depend on the window's size.
        if (model != curDragModel) PlaceModel(*model, GetMember(*model).Pos);
        DrawAbovePanel(*model);
    }
}

void FormationModels::PlayEntryAction(const SceneObject& model) {
    MoveController* moves = GetMoves(model);
    if (!moves) return;
    moves->TransitionTo(CombatantMoveState::kEntry);
    moves->CrossFade(MoveController::m_entry_hash, kBlendTime, 0, 0);
    // The task belongs to the character, so it ends when the model is returned to the pool.
    moves->StartTask(TransitionToIdleState(moves));
}

Task FormationModels::TransitionToIdleState(Ref<MoveController> moves) {
    // Wait for the animator to start the entry; until then, the time is that of the idle animation.
    co_await NextFrame();
    // A normalized time of 1 means that the entry has played once, so at 0.4 the loop goes on
    // waiting.
    co_await NextFrame();
    while (moves->GetCurrentStateInfo().normalizedTime < 1) co_await NextFrame();
    moves->TransitionTo(CombatantMoveState::kIdle);
    moves->CrossFade(MoveController::m_idle_hash, kBlendTime, 0, 0);
}

// Dragging

SceneObject* FormationModels::PickModel(const Vec3& touch) const {
    SceneObject* picked = nullptr;
    float nearest = 100;
    for (const Ref<SceneObject>& model : modelList) {
        if (!model) continue;
        const Vec3 place = model->GetPosition();
        // Smaller z is nearer. If models at z = 0.5 and z = -0.2 are both within reach, the second
        // is picked, whichever is listed first.
        if (GetFlatDistance(place + modelDragOffset, touch) > MIN_DRAG_DIST || place.z >= nearest) continue;
        picked = model.Get();
        nearest = place.z;
    }
    return picked;
}

void FormationModels::SetDragModel(SceneObject* model) {
    curDragModel = model;
    if (model) model->SetPosition({Vec2(model->GetPosition()), DRAG_Z});
}

void FormationModels::DragTo(const Vec3& touch) {
    // A touch at y = 2 with the default offset of 0.2 puts the model at y = 1.8. FindDropPosition
    // measures from there and not from the touch.
    if (curDragModel) curDragModel->SetPosition({touch.x, touch.y - DRAG_OFFSET_DIST, DRAG_Z});
}

std::optional<int32_t> FormationModels::FindDropPosition() const {
    if (!curDragModel) return std::nullopt;
    // Searches from the last position down and takes the first within reach, not the nearest: if 1
    // and 4 both qualify, 4 is returned. An empty list starts at -1 and skips the loop.
    for (auto pos = static_cast<int32_t>(judgePosList.size()) - 1; pos >= 0; --pos) {
        if (GetFlatDistance(judgePosList[pos]->GetPosition(), curDragModel->GetPosition()) <= MIN_DRAG_IN_DIST)
            return pos;
    }
    return std::nullopt;
}

void FormationModels::DynamicSetTargetPosFX() {
    const auto pos = FindDropPosition();
    // There has to be a highlight for each entry of judgePosList, because at() throws for a
    // missing index. Without a drag there is no position, which turns off the last highlight.
    SceneObject* highlight = pos ? modelAddToFormationFXPosList.at(*pos).Get() : nullptr;
    if (curAddToFormationFXPos == highlight) return;
    if (curAddToFormationFXPos) curAddToFormationFXPos->SetActive(false);
    curAddToFormationFXPos = highlight;
    if (highlight) highlight->SetActive(true);
}

}  // namespace game
