#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Path.h"
#include "engine/ui/Sprite.h"

namespace game {

/// Where the equipment screens put the effects that they spawn.
class ParticleFXContainer : public Component {
    DESCRIBE(ParticleFXContainer, Component)
public:
    static Ref<SceneObject>& instance();
    void OnStarted() override { instance() = &GetSceneObject(); }
};

namespace EquipmentEffects {

/// Shows the host anew. The instance is made from the template, if there is one, at the first call.
void Restart(SceneObject& host, const SceneObject* effect, Ref<SceneObject>& instance);
/// Shows or hides the mark "pos1", "pos2" … of an effect that has such marks.
void ShowMark(const SceneObject* instance, int number, bool isShown);
void MoveToUILayer(SceneObject& host);
/// A copy of an effect at a world position; null, with a warning, without a template.
SceneObject* Spawn(const SceneObject* effect, const Vec3& position);
/// A way that bends to the right of the straight line, or with a negative side to its left.
Path MakeCurve(const Vec3& from, const Vec3& to, float side = 1);
/// Fades a line in or out from the opacity that it has, and hides it when it is out.
void FadeLine(Sprite& line, bool fadesIn);
/// Destroys the copies of items that are dragged or in flight.
void ClearDragCopies();
void PostSound(const std::string& name);
/// The sound for a slot that was filled, emptied or given another item. Remembers the item in last.
void PostSelectionSound(std::string& last, const std::string& now, const std::string& select,
                        const std::string& unselect, const std::string& swap);

}  // namespace EquipmentEffects

}  // namespace game
