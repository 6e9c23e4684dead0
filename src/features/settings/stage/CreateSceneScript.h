#pragma once

#include "core/runtime/Action.h"
#include "engine/scene/Component.h"
#include "features/partners/TeamMemberData.h"

namespace game {

/// Stands two heroes face to face in the creation scene, and starts their conversation once both are there.
class CreateSceneScript : public Component {
    DESCRIBE(CreateSceneScript, Component)
public:
    /// The script that was created last. Null, and a log line, when there is none.
    static CreateSceneScript* Instance();

    Ref<SceneObject> Base;
    std::vector<TeamMemberData> TestData{{.HeroID = 1014648, .InfoID = 10010, .Pos = 0, .ModelName = "P001-Variant"},
                                         {.HeroID = 1014992, .InfoID = 10020, .Pos = 1, .ModelName = "P002-Variant"}};

    /// The models that stand, in the order of their arrival.
    const std::vector<Ref<SceneObject>>& Lobby() const { return modelList; }

    void CreateTeamModel();
    TaskHandle CreateModelAsync(const TeamMemberData& member);
    void ClearModelList();
    /// The first model walks, or idles.
    void ChangeState1();
    void ChangeState2();
    /// Walks the first model for five seconds.
    Task TestMove(QZ::Action<> callback);

    void OnCreated() override;
    void OnStarted() override { CreateTeamModel(); }
    void OnFrame() override { PlayAnim(); }
    void OnDestroyed() override { ClearModelList(); }

private:
    void InitModel(SceneObject& variantObj, const TeamMemberData& member);
    void PlayAnim();

    std::vector<Ref<SceneObject>> modelList;
    bool hasConversationBegun = false;
};

}  // namespace game
