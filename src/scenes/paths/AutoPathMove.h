#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// The part of the HUD that shows that the hero is finding the way alone.
class AutoPathMove : public Component {
    DESCRIBE(AutoPathMove, Component)
public:
    static constexpr std::string_view AnimationPath =
        "UI/GlobalUI_Elements/PathFindingPrefabs/Dodurer_Jianying_Animation";

    /// Null while no HUD has one.
    static AutoPathMove* Instance();
    /// Does nothing without one.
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
