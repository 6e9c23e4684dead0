#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Takes the models below an object to this object's layer, and sharpens their textures for the interface. No screen
/// has it yet.
class MipMapSet : public Component {
    DESCRIBE(MipMapSet, Component)
public:
    Ref<SceneObject> m_Obj;

    void SetMipMapValue();
    void OnStarted() override { SetMipMapValue(); }
};

}  // namespace game
