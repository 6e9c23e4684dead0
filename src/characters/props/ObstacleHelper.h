#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// The scale factor for the effect of the obstacle on the same object.
class SceneObstacleFxLength : public Component {
    DESCRIBE(SceneObstacleFxLength, Component)
public:
    float m_Length = 2.5f;
};

/// Shows the barriers that a campaign lists. They are the SquareObstacles below its object. The first child of each is
/// the anchor of its effect; obstacles without children are ignored.
class ObstacleHelper : public Component {
    DESCRIBE(ObstacleHelper, Component)
public:
    /// The template of the effect.
    Ref<SceneObject> m_FxOb;

    /// Logs an error if the scene has none.
    static ObstacleHelper* Instance();

    /// Shows the obstacles of these names, which are separated by commas.
    void InitObstacle(std::string_view obs);
    /// Shows each obstacle whose name occurs anywhere in the text.
    void ShowObstacle(std::string_view obs);
    /// Hides all obstacles and destroys their effects.
    void DispearObstacle();

    static float GetFxLength(const SceneObject* obstacle);
    /// A copy of the effect below the parent; it and each of its parts get the scale along x.
    static SceneObject* SpawnVFX(const SceneObject* effect, SceneObject& parentTransform, float scale);

    void OnCreated() override;

private:
    std::vector<SceneObject*> FindObstacles() const;
    void Show(SceneObject& obstacle) const;
};

}  // namespace game
