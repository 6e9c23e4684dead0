#include "characters/views/PanelModel.h"

#include "characters/looks/CharacterVariant.h"
#include "core/util/ObjectTrees.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/ui/widgets/Panel.h"
#include "shell/boot/GameEngine.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using namespace QZ;

void DrawAbovePanel(SceneObject& model) {
    Util::SetLayerRecursive(&model, GameEngine::uiLayer());
    const auto* panel = model.GetInParents<Panel>();
    if (!panel) return;
    for (Renderer* renderer : model.GetAllBelow<Renderer>()) renderer->sortingOrder = panel->sortingOrder + 1;
}

void ReturnFromPanel(CharacterVariant& variant) {
    if (SceneObject* model = variant.CharacterInstance()) {
        Util::SetLayerRecursive(model, GameEngine::defaultLayer());
        model->SetLocalScale(Vec3(1));
    }
    variant.Recycle();
    ObjectManager::DestroyManagedObject(&variant.GetSceneObject());
}

}  // namespace game
