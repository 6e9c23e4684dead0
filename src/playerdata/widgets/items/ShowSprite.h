#pragma once

#include "core/Names.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// A sprite that loads its pictures by name. It is used instead of a plain sprite on the same object.
class IDynamicSprite {
public:
    virtual ~IDynamicSprite() = default;
    virtual void SetSpriteName(std::string name) = 0;
};

/// Shows the picture with this name on the object's sprite, if it has one.
void ShowSprite(const SceneObject& object, const std::string& spriteName);

}  // namespace game
