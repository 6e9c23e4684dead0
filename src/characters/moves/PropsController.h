#pragma once

#include "characters/moves/MoveEditor.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/animation/ClipPlayer.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

/// Shows and hides the props that a character only holds sometimes. The events of its clips name them.
class PropsController : public Component {
    DESCRIBE(PropsController, Component)
public:
    struct Prop {
        DESCRIBE_RECORD(Prop)
        std::string _name = "prop";
        bool _enabledByDefault = false;
        Ref<SceneObject> _propRoot;
        std::string _propRootPath;
        bool _attachToBone = false;
        MoveEditor::BodyPart _attachment = MoveEditor::BodyPart::Root;
        /// Restarts each time the prop is shown.
        Ref<AnimationClip> _animClip;
        /// Found by Init.
        std::vector<Ref<Renderer>> _renderers;
        Ref<ClipPlayer> _animation;

        void Init(SceneObject& character);
        void Toggle(bool enable) const;
    };

    std::vector<Prop> _props;

    void Init();
    void ResetPropsToDefault();
    void EnableProp(const std::string& name) { ToggleProp(name, true); }
    void DisableProp(const std::string& name) { ToggleProp(name, false); }
    /// Switches the first prop of this name, if there is one.
    void ToggleProp(const std::string& name, bool enable);

    void OnCreated() override { Init(); }
};

}  // namespace game
