#pragma once

#include "scenes/SceneLogic.h"

namespace game {

class DataLookup;

/// The scene logic of the open main land, which also moves the player from land to land.
class MainLandLogic : public SceneLogic {
    DESCRIBE(MainLandLogic, SceneLogic)
public:
    /// Created by the first call.
    static MainLandLogic& GetInstance();
    /// Null before that, and after Dispose.
    static MainLandLogic* Find();
    static void Dispose();
    /// Removes the NPCs and players of the last land from the player's data.
    static void CleanMainLandData();

    /// Follows "tasks" while the NPCs are there.
    Ref<DataLookup> m_TaskManager;

    bool IsTransfering() const { return isTransfering; }
    /// One at a time: a second one is refused at once. See SceneLogic::Transfer.
    void RequestTransfer(const std::string& fromScene, const Vec3& fromPosition, float fromDir,
                         const std::string& toScene, const Vec3& toPosition, float toDir,
                         const QZ::Action<bool>& callback = {});
    void RequestTransfer_Rob(const std::string& fromScene, const Vec3& fromPosition, float fromDir,
                             const std::string& toScene, const Vec3& toPosition, float toDir, int64_t uid,
                             const std::string& dartId);
    /// Starts the robbery that the last transfer was for, if any.
    void RobDartFight();
    /// The map's name comes from the scene's template, so there is nothing to refresh.
    void FreshMapName() {}

    void RegisterDataID() override;
    void UnRegisterDataID() override;
    void GoToSceneViewInFSM() override { SendGameFlowEvent("GoToMainLandView"); }

private:
    void OnTransfer(Response& response, eSceneState former, const QZ::Action<bool>& callback);

    bool isTransfering = false;
    bool IsRobDart = false;
    int64_t RobUid = 0;
    std::string RobDartId;
};

}  // namespace game
