/*
 * Shows a model in a texture widget by connecting LobbyCamera's picture to it. OnCreated numbers
 * the instance, then OnEnabled places it by that number, connects the picture and starts loading
 * the model. OnDisabled undoes the last two.
 */
#include "features/common/UI3DModel.h"

#include "content/bundles/AssetManager.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UI3DModel, LobbyCamera, ModelContainer, FxContainer, mConnectorTexture)

/// Large enough that no camera sees the model of another UI3DModel.
constexpr float kStageDistance = 100;

void UI3DModel::OnCreated() {
    static Global<int> offsetCounter;
    offset = (*offsetCounter)++;
}

void UI3DModel::OnEnabled() {
    // Instance number 2 stands at x = 200, 100 units from its neighbours.
    GetSceneObject().SetPosition({offset * kStageDistance, 0, 0});
    Connect();
    StartTask(CreateModel());
}

void UI3DModel::OnDisabled() {
    ReleaseModel();
    Disconnect();
}

void UI3DModel::SetConnectTexture(TextureWidget* widget) {
    mConnectorTexture = widget;
    Connect();
}

void UI3DModel::Connect() {
    // The widget may still be unset when OnEnabled runs; SetConnectTexture then connects later.
    if (!mConnectorTexture) return;
    picture.Disconnect();
    picture.Connect(*LobbyCamera, *mConnectorTexture,
                    Vec2(mConnectorTexture->GetWidth(), mConnectorTexture->GetHeight()));
}

Task UI3DModel::CreateModel() {
    AssetLoader<SceneObject> loader("Taizi", &GetSceneObject());
    co_await loader;
    // After a failed load Model stays unset, and the picture remains connected.
    if (!loader.Success()) co_return;
    Model = loader.Instance();
    Model->SetParent(ModelContainer.Get(), false);
    Model->SetAngles(Vec3(0));
}

void UI3DModel::ReleaseModel() {
    Destroy(Model.Get());
    Model = nullptr;
}

}  // namespace game
