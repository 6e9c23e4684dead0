#pragma once

#include "core/Names.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// A sprite that finds its pictures by itself. It takes the place of the plain one on its object.
class IDynamicSprite {
public:
    virtual ~IDynamicSprite() = default;
    virtual void SetSpriteName(std::string name) = 0;
};

/// Shows a picture by its name on the object's sprite, if it has one.
void ShowSprite(const SceneObject& object, const std::string& spriteName);

}  // namespace game
