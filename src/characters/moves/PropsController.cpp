/*
 * Shows and hides props by switching renderers that Init has collected, leaving the objects
 * themselves in place. All props are initialized before the defaults are applied, since Toggle
 * works only on what Init found.
 */
#include "characters/moves/PropsController.h"

#include "characters/moves/effects/MoveUtils.h"
#include "engine/base/Describe.h"

#include <algorithm>

namespace game {

using Prop = PropsController::Prop;

DESCRIBE_MEMBERS(Prop, _name, _enabledByDefault, _propRoot, _propRootPath, _attachToBone, _attachment, _animClip)
DESCRIBE_MEMBERS(PropsController, _props, ResetPropsToDefault, EnableProp, DisableProp, ToggleProp)

void Prop::Init(SceneObject& character) {
    if (!_propRoot) return;
    const auto renderers = _propRoot->GetAllBelow<Renderer>(Search::All);
    _renderers.assign(renderers.begin(), renderers.end());
    if (_animClip) {
        _animation = &_propRoot->GetOrAdd<ClipPlayer>();
        // Toggle plays the clip by name, so the player must have one of that name; an existing one
        // is kept.
        if (!_animation->FindClip(_animClip->GetName())) _animation->clips.push_back(_animClip);
    }
    if (!_attachToBone) return;
    SceneObject& bone = MoveEditor::MoveUtils::GetBodyPartOrRoot(character, _attachment, "");
    // Puts the prop in the bone's pose first, so that the attachment begins with no offset between
    // them.
    _propRoot->SetPosition(bone.GetPosition());
    _propRoot->SetRotation(bone.GetRotation());
    AttachTransform::Attach(*_propRoot, bone);
}

void Prop::Toggle(bool enable) const {
    for (const Ref<Renderer>& renderer : _renderers) {
        // A renderer may have gone since Init collected it.
        if (renderer) renderer->SetEnabled(enable);
    }
    if (!enable || !_animation || !_animClip) return;
    // Stopping first lets a prop that is shown twice in a row start its clip over.
    _animation->Stop();
    _animation->Play(_animClip->GetName());
}

void PropsController::Init() {
    for (Prop& prop : _props) prop.Init(GetSceneObject());
    ResetPropsToDefault();
}

void PropsController::ResetPropsToDefault() {
    for (const Prop& prop : _props) prop.Toggle(prop._enabledByDefault);
}

void PropsController::ToggleProp(const std::string& name, bool enable) {
    const auto found = std::ranges::find(_props, name, &Prop::_name);
    if (found != _props.end()) found->Toggle(enable);
}

}  // namespace game
