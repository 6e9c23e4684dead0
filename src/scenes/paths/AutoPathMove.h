#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// The indicator in the HUD that the hero walks automatically.
class AutoPathMove : public Component {
    DESCRIBE(AutoPathMove, Component)
public:
    static constexpr std::string_view AnimationPath =
        "UI/GlobalUI_Elements/PathFindingPrefabs/Dodurer_Jianying_Animation";

    /// Null while no HUD has an indicator.
    static AutoPathMove* Instance();
    /// Shows or hides the indicator, if there is one.
    static void ShowAutoPathMove(bool on);

    Ref<SceneObject> m_Container;
    Ref<SceneObject> m_AnimationContainer;

    bool IsMoving() const { return m_IsMoving; }
    void SetIsMoving(bool isMoving);
    void TestClick();
    void TestStopClick();

    void OnCreated() override;

private:
    void LoadAnimation();

    Ref<SceneObject> m_Animation;
    bool m_IsMoving = false;
};

}  // namespace game
