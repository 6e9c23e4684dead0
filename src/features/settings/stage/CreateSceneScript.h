#pragma once

#include "core/runtime/Action.h"
#include "engine/scene/Component.h"
#include "features/partners/TeamMemberData.h"

namespace game {

/// Places two heroes in the creation scene, facing each other. When both are loaded, starts their conversation. Nothing
/// has it yet: a product has to add the scene.
class CreateSceneScript : public Component {
    DESCRIBE(CreateSceneScript, Component)
public:
    /// The last script that was created. Logs an error and returns null if there is none.
    static CreateSceneScript* Instance();

    Ref<SceneObject> Base;
    std::vector<TeamMemberData> TestData{{.HeroID = 1014648, .InfoID = 10010, .Pos = 0, .ModelName = "P001-Variant"},
                                         {.HeroID = 1014992, .InfoID = 10020, .Pos = 1, .ModelName = "P002-Variant"}};

    /// The loaded models, in the order in which they were loaded.
    const std::vector<Ref<SceneObject>>& Lobby() const { return modelList; }

    void CreateTeamModel();
    TaskHandle CreateModelAsync(const TeamMemberData& member);
    void ClearModelList();
    /// These let the first model walk, or stand idle.
    void ChangeState1();
    void ChangeState2();
    /// Moves the first model for five seconds.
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
