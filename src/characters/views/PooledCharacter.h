#pragma once

namespace engine {
class SceneObject;
}

namespace game {

class CharacterVariant;

/// Draws a model that stands in a screen above the screen's panel. To be called every frame: a character's parts arrive
/// one by one, and the screen stack reorders the panels.
void DrawAbovePanel(engine::SceneObject& model);

/// Returns a character from a screen to its pool, with its original scale, and visible to the scene's cameras.
void ReturnFromPanel(CharacterVariant& variant);

}  // namespace game
