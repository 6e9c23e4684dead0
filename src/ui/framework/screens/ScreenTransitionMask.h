#pragma once

#include "core/runtime/Action.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class TweenAlpha;
}

namespace game {

/// Hides how a screen changes its content. Nobody can press anything meanwhile.
///
///     ScreenTransitionMask::Instance()->ShowMask({this, &TabView::ShowNextTab});
class ScreenTransitionMask : public Component {
    DESCRIBE(ScreenTransitionMask, Component)
public:
    /// Null when the scene has none.
    static ScreenTransitionMask* Instance();

    Ref<engine::TweenAlpha> TweenAlpha;

    /// Calls back when the mask covers everything. Then it goes, at once or when HideMask is called. Nothing happens
    /// while it is on its way.
    void ShowMask(const QZ::Action<>& onShowMaskTransitionComplete = {}, bool autoPlayHideMaskTranstion = true);
    void HideMask();

    void OnStarted() override;
    void OnDisabled() override;

private:
    Task Play(QZ::Action<> onCovered, bool hidesItself);

    bool hideFlag = false;
};

}  // namespace game
