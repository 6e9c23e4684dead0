#pragma once

#include "engine/scene/Component.h"
#include "features/partners/TeamMemberData.h"

#include <optional>
#include <set>

namespace game {

class MoveController;

/// The members of a team as figures on the positions of a formation, inside a screen. It only places the figures;
/// its screen knows the rules and tells the server. Distances are world units in the screen's plane.
class FormationModels : public Component {
    DESCRIBE(FormationModels, Component)
public:
    // One entry for each position: where its model stands, what a drop is measured against, its middle, and the
    // highlight that shows while a dragged model is over it.
    std::vector<Ref<SceneObject>> modelPosList;
    std::vector<Ref<SceneObject>> judgePosList;
    std::vector<Ref<SceneObject>> modelCenterPosList;
    std::vector<Ref<SceneObject>> modelAddToFormationFXPosList;

    /// The depth of a model while it is dragged.
    float DRAG_Z = 0;
    /// How near a touch must be to pick a model up, and a model to snap to a position.
    float MIN_DRAG_DIST = 0.5f;
    float MIN_DRAG_IN_DIST = 0.5f;
    /// A dragged model is held this far below the touch.
    float DRAG_OFFSET_DIST = 0.2f;
    /// From a model's feet to where it is picked up.
    Vec3 modelDragOffset{0};
    /// From a position to its model.
    Vec3 modelPos{0};
    // Of the character inside each model
    Vec3 modelRotation{0};
    Vec3 modelScale{1};

    /// Loads the members' models in place of those that are there or still loading.
    void CreateTeamModel(const std::vector<TeamMemberData>& members);
    /// Loads within the call. Null when there is no such model.
    SceneObject* CreateModel(const TeamMemberData& member);
    void RemoveModel(SceneObject& model);
    void ClearModelList();

    static TeamMemberData& GetMember(const SceneObject& model);
    /// The model at a position, or null.
    SceneObject* GetTargetModel(int32_t pos) const;
    /// Also notes the position in the model's member record.
    void PlaceModel(SceneObject& model, int32_t pos) const;
    void PlayEntryAction(const SceneObject& model);

    /// The nearest to the viewer of the models around a point, or null.
    SceneObject* PickModel(const Vec3& touch) const;
    /// Null lets go of the dragged model.
    void SetDragModel(SceneObject* model);
    SceneObject* GetDragModel() const { return curDragModel.Get(); }
    void DragTo(const Vec3& touch);
    /// The position that the dragged model would snap to.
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
    /// Counts the teams that were asked for, so that a late model of an earlier one is noticed.
    int teamNumber = 0;
};

}  // namespace game
