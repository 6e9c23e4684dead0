#pragma once

#include "ui/common/progress/LoadingBar.h"

namespace game {

/// The one bar that floats over a point of the world while the player does something that takes a while.
class UIActionProgressBarManager : public Component {
    DESCRIBE(UIActionProgressBarManager, Component)
public:
    Ref<LoadingBar> m_ProgressBar;

    /// The numbers are those of LoadingBar::SetProgress. Nothing happens when there is no such bar.
    static void StartActionProgress(SceneObject* locator, int current, int next_weight, float time,
                                    const QZ::Action<>& callback);
    /// Hides the bar; its callback doesn't run.
    static void StopActionProgress();

    void OnCreated() override;
    void OnFrame() override { FollowLocator(); }

private:
    void FollowLocator();
    void Finish();

    Ref<SceneObject> m_locator;
    QZ::Action<> m_FinishCallBack;
};

}  // namespace game
