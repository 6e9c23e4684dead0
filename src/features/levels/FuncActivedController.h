#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "gamedata/templates/progress/FuncActivedTemplateManager.h"
#include "platform/rewards/LevelRewardsStatus.h"
#include "scenes/SceneManager.h"
#include "ui/framework/stack/UIController.h"

#include <vector>

namespace engine {
class TextWidget;
class TweenTransform;
}  // namespace engine

namespace game {

/// Sorts features by the level that they require, then by id.
struct FuncActivedTemplateComparer {
    static int32_t Compare(const FuncActivedTemplate& x, const FuncActivedTemplate& y) {
        return x.level != y.level ? x.level - y.level : x.id - y.id;
    }
};

/// Shows on the main screen which feature the player will unlock next.
class FuncActivedController : public Component {
    DESCRIBE(FuncActivedController, Component)
public:
    Ref<SceneObject> mainTran;
    Ref<TextWidget> funcNameLabel;
    Ref<TextWidget> levelLabel;
    Ref<TweenTransform> tweenTran;
    Ref<SceneObject> funcActivedAnchors_LObj;
    Ref<SceneObject> funcActivedAnchors_RObj;
    float tweenTranDuration = 0.3f;

    /// The first feature that requires a higher level than this one, or null.
    const FuncActivedTemplate* GetCurShowFunc(int32_t level) const;
    /// Moves the widget to the other anchor, unless it is already moving. Nothing calls it yet: the HUD's layout has
    /// neither the tween nor the anchors.
    void OnStateChange();

    void OnClick() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    void OnLevelChange(const QZ::Lumox::LevelRewardsStatus& status);
    void Refresh();

    std::vector<FuncActivedTemplate> funcTemplateList;
    int32_t curLevel = 0;
    bool state = false;
};

/// "FuncActivedUI": describes a feature that isn't unlocked yet. The parameter is a FuncActivedTemplate.
class FuncActivedHudController : public UIController {
    DESCRIBE(FuncActivedHudController, UIController)
public:
    Ref<TextWidget> titleLabel;
    Ref<TextWidget> dialogueLabel;
    Ref<TextWidget> describeLabel;

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
};

}  // namespace game
