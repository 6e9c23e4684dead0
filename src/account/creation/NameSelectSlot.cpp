#include "account/creation/NameSelectSlot.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/layout/LayoutBox.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/Widget.h"

#include <cmath>

namespace game {

DESCRIBE_MEMBERS(NameSelectSlot, m_EffectObjectList, m_Dynamic, m_pos, m_state, UpdateDeltaTime, min, max, Play)

void NameSelectSlot::OnStarted() {
    // Tweens play as soon as their object is shown, which would unfold the slot.
    PlayTweens(!m_state);
}

void NameSelectSlot::Play() {
    PlayTweens(m_state);
    StartTask(m_state ? UpdateLabelWithDelta(min, max) : UpdateLabelWithDelta(max, min));
    m_state = !m_state;
}

void NameSelectSlot::PlayTweens(bool forward) {
    for (const auto& object : m_EffectObjectList) {
        for (Tween* tween : object->GetAll<Tween>()) tween->Play(forward);
    }
}

Task NameSelectSlot::UpdateLabelWithDelta(int previousNumber, int newNumber) {
    for (float time = 0; time < UpdateDeltaTime; time += GetClock().delta) {
        SetHeight(int(std::nearbyint(Mix(float(previousNumber), float(newNumber), time / UpdateDeltaTime))));
        co_await EndOfFrame();
    }
    // After a slow frame, the text would lie over the next slot.
    SetHeight(newNumber);
}

void NameSelectSlot::SetHeight(int height) const {
    m_Dynamic->SetHeight(height);
    auto* box = m_Dynamic->GetSceneObject().Get<LayoutBox>();
    if (!box) return;
    // Makes room among the other slots.
    box->height = height;
    box->LayOut();
}

}  // namespace game
