#pragma once

namespace engine {
class SceneObject;
}

namespace game {

class CharacterVariant;

/// Draws a model that stands in a screen above the screen's panel. To be called every frame: a character's parts arrive
/// one by one, and the screen stack reorders the panels.
void DrawAbovePanel(engine::SceneObject& model);

/// Gives a character that stood in a screen back to its pool, as large as it was and visible to the scene's cameras.
void ReturnFromPanel(CharacterVariant& variant);

}  // namespace game
