#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/Path.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

/// The parent of the effects that the equipment screens create.
class ParticleFXContainer : public Component {
    DESCRIBE(ParticleFXContainer, Component)
public:
    static Ref<SceneObject>& instance();
    void OnStarted() override { instance() = &GetSceneObject(); }
};

namespace EquipmentEffects {

/// Plays the effect again. If `instance` is null, first creates it from the template, if there is one.
void Restart(SceneObject& host, const SceneObject* effect, Ref<SceneObject>& instance);
/// Shows or hides a child of the effect called "pos1", "pos2" and so on, if it exists.
void ShowMark(const SceneObject* instance, int number, bool isShown);
void MoveToUILayer(SceneObject& host);
/// Creates a copy of the effect at a world position. Logs a warning and returns null if the effect is null.
SceneObject* Spawn(const SceneObject* effect, const Vec3& position);
/// A path that curves to the right of the straight line or, if `side` is negative, to the left.
Path MakeCurve(const Vec3& from, const Vec3& to, float side = 1);
/// Fades a line in or out, starting from its current opacity, and hides it after fading out.
void FadeLine(Sprite& line, bool fadesIn);
/// Destroys the copies of items that are being dragged or moved by an animation.
void ClearDragCopies();
void PostSound(const std::string& name);
/// Plays the sound for a slot that was filled, emptied or given another item. `last` stores the item for the next call.
void PostSelectionSound(std::string& last, const std::string& now, const std::string& select,
                        const std::string& unselect, const std::string& swap);

}  // namespace EquipmentEffects

}  // namespace game
