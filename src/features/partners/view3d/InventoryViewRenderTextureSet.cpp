/*
 * Shows the 3D scene's camera picture in a widget of the screen's size and loads the stand for the
 * heroes. Both start in OnStarted, and the stand loads on its own, even if the camera or widget
 * isn't set.
 */
#include "features/partners/view3d/InventoryViewRenderTextureSet.h"

#include "content/bundles/AssetManager.h"
#include "engine/base/Describe.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/ui/widgets/UIRoot.h"

namespace game {

DESCRIBE_MEMBERS(InventoryViewRenderTextureSet, m_3dCamera, m_UiTexture, m_TaiziContainer)

void InventoryViewRenderTextureSet::OnStarted() {
    if (m_3dCamera && m_UiTexture) Connect();
    StartTask(LoadStand());
}

void InventoryViewRenderTextureSet::Connect() {
    // Keeps each side at 1 pixel or more, so a size of 0 x 720 becomes 1 x 720.
    const Vec2 size = glm::max(GetSceneObject().GetInParents<UIRoot>()->GetScreenSize(), Vec2(1));
    picture.Connect(*m_3dCamera, *m_UiTexture, size);
    m_3dCamera->GetSceneObject().SetActive(true);
    m_UiTexture->SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
}

Task InventoryViewRenderTextureSet::LoadStand() {
    VQ::AssetLoader<SceneObject> stand("Taizi", this, m_TaiziContainer.Get());
    co_await stand;
    // If loading fails, the scene simply stays without a stand.
    if (stand.Success()) stand.Instance()->SetLocalAngles(Vec3(0));
}

}  // namespace game
