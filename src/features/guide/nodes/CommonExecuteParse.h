#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "features/guide/nodes/NodeMessageManager.h"

#include <optional>

namespace game {

class GuideNodeManager;

/// Executes the node guide's commands until Dispose is called. Positions in parameters are in design units from the top
/// left corner of the screen.
class CommonExecuteParse : public Tracked {
public:
    explicit CommonExecuteParse(GuideNodeManager& guide);

    /// Stops listening, and removes the mask and the pause, which otherwise would never end.
    void Dispose();
    /// Ends the node guide permanently.
    static void CloseGuideNode();
    /// Aborts the running command.
    void JumpStep(eExecuteMessage em);

private:
    void OpenView(const std::string& viewName);
    void CloseView(const std::string& viewName);
    /// The control's path, below the focused screen.
    void ViewForbidOther(const std::string& path);
    /// The control's path in the whole scene.
    void ForbidOther(const std::string& path);
    /// "x,y,width,height" and, optionally, "anchor,tip".
    void TouchMengBan(const std::string& parameter);
    /// "text,x,y,width" and, optionally, the speaker's x. The text may also be the id of a dialogue.
    void Monolog(const std::string& parameter);
    void WaitTime(const std::string& seconds) { Wait(seconds, false); }
    void WaitProgress(const std::string& seconds) { Wait(seconds, true); }
    void GamePause(const std::string& isPaused);
    void ForceForbid(const std::string& isForbidden);
    void TestDorin(const std::string&);
    void SetGuideBuyMiner(const std::string& flag);
    void SetNodeCompleted(const std::string& stepId);
    void SetNodeOnceUndone(const std::string& stepId);

    void AwaitPress(SceneObject& target, eExecuteMessage cmd);
    void DetachFromTarget();
    void OnForbidOtherFinish();
    void OnClickForbidOtherFinish(SceneObject&) { OnForbidOtherFinish(); }
    void OnTouchMengBanFinish();
    void OnMonologHide();
    void ClickForceForbid();
    void Wait(const std::string& seconds, bool isShowProgress);
    Task WaitToEnd(float seconds, bool isShowProgress);
    void Resume();
    void OnExecuteTimeOut(eExecuteMessage em);

    GuideNodeManager& guide;
    Ref<SceneObject> viewForbidOtherTarget;
    TaskHandle _cWaitToEnd;
    /// The time scale before the pause.
    float _memoryTimeScale = 1;
    bool isPausing = false;
    int32_t _clickForceForbidNum = 0;
};

}  // namespace game
