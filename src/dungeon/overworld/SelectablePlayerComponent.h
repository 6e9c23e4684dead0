#pragma once

#include "shell/events/TouchEvents.h"
#include "shell/util/objects/BaseComponent.h"

namespace game {

/// Makes a player selectable by touch: outlines the character and opens the hero bar. A touch elsewhere undoes both.
class SelectablePlayerComponent : public BaseComponent {
    DESCRIBE(SelectablePlayerComponent, BaseComponent)
public:
    void OnCreated() override;
    void OnDisabled() override;

private:
    void OnTouchStart(const TouchStartEvent& event) { Select(event.target.Get()); }
    void OnTap(const TapEvent& event) { Select(event.target.Get()); }
    void Select(const SceneObject* touched);
    void OpenBar();

    Ref<SceneObject> _playerInfoBar;
};

}  // namespace game
