#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Widget;
}

namespace game {

/// A slot that expands or collapses each time it is pressed.
class NameSelectSlot : public Component {
    DESCRIBE(NameSelectSlot, Component)
public:
    std::vector<Ref<SceneObject>> m_EffectObjectList;
    Ref<Widget> m_Dynamic;
    int m_pos = 0;
    /// True if the next press expands the slot.
    bool m_state = false;
    float UpdateDeltaTime = 0.2f;
    /// The heights of the collapsed and the expanded slot.
    int min = 0;
    int max = 0;

    void Play();
    void PlayForward() { PlayTweens(true); }
    void PlayRevers() { PlayTweens(false); }

    void OnStarted() override;

private:
    void PlayTweens(bool forward);
    Task UpdateLabelWithDelta(int previousNumber, int newNumber);
    void SetHeight(int height) const;
};

}  // namespace game
