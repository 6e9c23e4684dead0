/*
 * Places a variant's character below a parent, keeps it drawn above its panel and resets it for
 * the pool. ReturnCharacter sets scale, layer and sorting order back, so that the next user starts
 * from defaults. Position and angles are not reset, since PlaceCharacter sets them anew.
 */
#include "characters/views/PooledCharacter.h"

#include "characters/looks/CharacterVariant.h"
#include "core/util/ObjectTrees.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/ui/widgets/Panel.h"
#include "shell/boot/GameEngine.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using namespace QZ;

SceneObject* PlaceCharacter(CharacterVariant& variant, SceneObject& parent, const Stance& stance,
                            const std::optional<Table>& partitions) {
    // A table that is present but empty still counts as given; only a missing one selects the
    // variant's own partitions.
    if (partitions) variant.InstantiateCharacter(*partitions);
    else variant.InstantiateCharacter();
    SceneObject* character = variant.CharacterInstance();
    if (!character) return nullptr;
    character->SetParent(&parent);
    character->SetLocalScale(stance.scale);
    character->SetLocalAngles(stance.angles);
    character->SetLocalPosition(stance.position);
    return character;
}

void DrawAbovePanel(SceneObject& model) {
    const auto* panel = model.GetInParents<Panel>();
    // A screen that is covered by another one stays active, with an alpha of 0.
    const bool isVisible = !panel || panel->GetFinalAlpha() > 0;
    Util::SetLayerRecursive(&model, isVisible ? GameEngine::uiLayer() : GameEngine::transparentFXLayer());
    if (!panel) return;
    for (Renderer* renderer : model.GetAllBelow<Renderer>()) renderer->sortingOrder = panel->sortingOrder + 1;
}

void ReturnCharacter(CharacterVariant& variant) {
    SceneObject& pooled = variant.GetSceneObject();
    variant.Recycle();
    if (SceneObject* character = variant.CharacterInstance()) character->SetLocalScale(Vec3(1));
    Util::SetLayerRecursive(&pooled, GameEngine::defaultLayer());
    for (Renderer* renderer : pooled.GetAllBelow<Renderer>(Search::All)) renderer->sortingOrder = 0;
    // Comes last: after this the object belongs to the pool and may be handed out again.
    ObjectManager::DestroyManagedObject(&pooled);
}

}  // namespace game
