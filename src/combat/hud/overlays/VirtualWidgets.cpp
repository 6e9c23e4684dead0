/*
 * Plays a ghost effect: a second widget is put over the real one, drifts off by an offset and is
 * switched off when the move ends. A text change and the enabling of a sprite both start it
 * through StartGhost.
 */
#include "combat/hud/overlays/VirtualWidgets.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/Motion.h"

namespace game {

DESCRIBE_MEMBERS(VirtualWidget, virtualDuration, virtualDelay, virtualOffset, virtualCurve)
DESCRIBE_MEMBERS(VirtualUILabel, realityLabel, virtualLabel)
DESCRIBE_MEMBERS(VirtualUISprite, realitySprite, virtualSprite)

void VirtualWidget::StartGhost(const Widget& real, Widget& ghost) const {
    SceneObject& object = ghost.GetSceneObject();
    object.SetActive(true);
    // The start is taken in world space and the travel in the ghost's parent space, so the two
    // widgets may have different parents. Starting from the real widget also undoes the travel of
    // an earlier run.
    object.SetPosition(real.GetSceneObject().GetPosition());
    MoveTo(object, object.GetLocalPosition() + virtualOffset,
           {.seconds = virtualDuration,
            .delay = virtualDelay,
            .curve = virtualCurve,
            .local = true,
            .onFinished = {&object, [&object] { object.SetActive(false); }}});
}

void VirtualUILabel::SetText(const std::string& text) {
    realityLabel->SetText(text);
    if (!virtualLabel) return;
    virtualLabel->SetText(text);
    StartGhost(*realityLabel, *virtualLabel);
}

void VirtualUISprite::OnEnabled() {
    if (virtualSprite) StartGhost(*realitySprite, *virtualSprite);
}

}  // namespace game
