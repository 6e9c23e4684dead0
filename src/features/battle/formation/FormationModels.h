#pragma once

#include "engine/scene/Component.h"
#include "features/partners/TeamMemberData.h"

#include <optional>
#include <set>

namespace game {

class MoveController;

/// Shows the models of a team's members in a screen and lets the player drag them. The screen checks the rules and
/// sends the requests. Distances are in world units in the screen's plane.
class FormationModels : public Component {
    DESCRIBE(FormationModels, Component)
public:
    // One entry per position: where the model stands, the point from which the distance of a drop is measured, the
    // centre, and the highlight while a dragged model is above the position.
    std::vector<Ref<SceneObject>> modelPosList;
    std::vector<Ref<SceneObject>> judgePosList;
    std::vector<Ref<SceneObject>> modelCenterPosList;
    std::vector<Ref<SceneObject>> modelAddToFormationFXPosList;

    /// The z coordinate of a model while it is dragged.
    float DRAG_Z = 0;
    /// The maximum distance at which a touch picks up a model, and at which a model snaps to a position.
    float MIN_DRAG_DIST = 0.5f;
    float MIN_DRAG_IN_DIST = 0.5f;
    /// The distance by which a dragged model is below the touch.
    float DRAG_OFFSET_DIST = 0.2f;
    /// The offset from a model's feet to the point at which it is picked up.
    Vec3 modelDragOffset{0};
    /// The offset from a position to its model.
    Vec3 modelPos{0};
    // For the character inside each model
    Vec3 modelRotation{0};
    Vec3 modelScale{1};

    /// Replaces all models by those of the members, which are loaded asynchronously.
    void CreateTeamModel(const std::vector<TeamMemberData>& members);
    /// Loads the model synchronously. Null if it doesn't exist.
    SceneObject* CreateModel(const TeamMemberData& member);
    void RemoveModel(SceneObject& model);
    void ClearModelList();

    static TeamMemberData& GetMember(const SceneObject& model);
    /// The model at this position, or null.
    SceneObject* GetTargetModel(int32_t pos) const;
    /// Also stores the position in the model's TeamMemberData.
    void PlaceModel(SceneObject& model, int32_t pos) const;
    void PlayEntryAction(const SceneObject& model);

    /// The frontmost model near the touch, or null.
    SceneObject* PickModel(const Vec3& touch) const;
    /// Null ends the drag.
    void SetDragModel(SceneObject* model);
    SceneObject* GetDragModel() const { return curDragModel.Get(); }
    void DragTo(const Vec3& touch);
    /// The position to which the dragged model would snap.
    std::optional<int32_t> FindDropPosition() const;

    void OnFrame() override { DynamicSetTargetPosFX(); }
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    bool InitModel(SceneObject& model, const TeamMemberData& member);
    void DynamicSetTargetPosFX();
    static Task TransitionToIdleState(Ref<MoveController> moves);

    std::vector<Ref<SceneObject>> modelList;
    std::set<std::string> resourceList;
    Ref<SceneObject> curDragModel;
    Ref<SceneObject> curAddToFormationFXPos;
    /// Incremented with each new team, to recognise models that were loaded for an earlier one.
    int teamNumber = 0;
};

}  // namespace game
