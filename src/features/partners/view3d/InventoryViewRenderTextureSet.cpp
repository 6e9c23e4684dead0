#include "features/partners/view3d/InventoryViewRenderTextureSet.h"

#include "content/bundles/AssetManager.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/ui/widgets/UIRoot.h"

namespace game {

DESCRIBE_MEMBERS(InventoryViewRenderTextureSet, m_3dCamera, m_UiTexture, m_TaiziContainer)

void InventoryViewRenderTextureSet::OnStarted() {
    if (m_3dCamera && m_UiTexture) Connect();
    StartTask(LoadStand());
}

void InventoryViewRenderTextureSet::Connect() {
    const Vec2 size = glm::max(GetSceneObject().GetInParents<UIRoot>()->GetScreenSize(), Vec2(1));
    picture = &NewAsset<RenderTexture>(GetName(), static_cast<int>(size.x), static_cast<int>(size.y));
    m_3dCamera->target = picture;
    m_3dCamera->GetSceneObject().SetActive(true);
    m_UiTexture->SetTexture(picture.Get());
    m_UiTexture->SetSize(picture->GetWidth(), picture->GetHeight());
}

Task InventoryViewRenderTextureSet::LoadStand() {
    VQ::AssetLoader<SceneObject> stand("Taizi", this, m_TaiziContainer.Get());
    co_await stand;
    if (stand.Success()) stand.Instance()->SetLocalAngles(Vec3(0));
}

void InventoryViewRenderTextureSet::OnDestroyed() {
    if (m_3dCamera) m_3dCamera->target = nullptr;
    if (m_UiTexture) m_UiTexture->SetTexture(nullptr);
    if (picture) DestroyNow(picture.Get());
}

}  // namespace game
