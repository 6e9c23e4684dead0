#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class BasicSprite;
class TextWidget;
}  // namespace engine

namespace game {

/// Locks and greys out a function's button until the player has reached the function's level.
class FuncOpenConditionComponent : public Component {
    DESCRIBE(FuncOpenConditionComponent, Component)
public:
    int32_t m_FuncId = 0;
    /// The sprite on the button, or inside it.
    Ref<BasicSprite> m_Sprite;
    /// Optional; shown while the function is unlocked.
    Ref<TextWidget> m_Label;
    /// Shown while the function is locked, with the required level.
    Ref<SceneObject> m_OpenConditionObj;
    Ref<TextWidget> m_OpenTipLabel;
    /// This colour makes sprites grey.
    Colour m_GrayColor{1, 0, 1, 1};
    Colour m_NormalColor = Colour::white;

    void OnLevelChange(int32_t playerLevel);
    virtual void DoCondition(int32_t neededLevel, int32_t playerLevel);
    void OnLocalize();

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;

private:
    bool hasStarted = false;
};

}  // namespace game
