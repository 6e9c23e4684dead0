#include "mining/portraits/LumoxJQMinerIconManager.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "mining/miners/JQMinerEquipmentController.h"
#include "mining/portraits/JQMinerIconCameraHelper.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LumoxJQMinerIconManager)

constexpr int kPortraitPixels = 192;
/// The timeout in frames for loading a model and for rendering an image.
constexpr int kMostFrames = 300;

void LumoxJQMinerIconManager::CreateIcon(int32_t minerId, const Action<Texture*>& callback) {
    rendering = StartTask(Render(minerId, callback));
}

Task LumoxJQMinerIconManager::Render(int32_t minerId, Action<Texture*> callback) {
    picture = nullptr;
    OpenLobby();
    if (mLobby) co_await CreateModel(minerId);
    if (mLobby && isModelBuilt) co_await TakePicture();
    CloseLobby();
    callback(picture.Get());
}

void LumoxJQMinerIconManager::OpenLobby() {
    if (mLobby) return mLobby->GetSceneObject().SetActive(true);

    // The lobby takes the size of its image from this widget.
    auto& canvas = SceneObject::Create("Canvas", &GetSceneObject()).Add<TextureWidget>();
    canvas.SetEnabled(false);
    canvas.SetWidth(kPortraitPixels);
    canvas.SetHeight(kPortraitPixels);
    mLobby = UI3DLobby::Create(canvas);
    if (!mLobby) return;
    mLobby->characterCreator->SyncLoad = true;
    mLobby->minerIconHelper = &mLobby->lobbyCamera->GetSceneObject().Add<JQMinerIconCameraHelper>();
    mLobby->CreateCallback = {this, [this] { isModelBuilt = true; }};
    mLobby->SetCameraPos(0, 1.66f, 0);
    mLobby->SetCameraSize(0.4f);
}

void LumoxJQMinerIconManager::CloseLobby() {
    if (!mLobby) return;
    mLobby->ReleaseCharacter();
    mLobby->GetSceneObject().SetActive(false);
}

Task LumoxJQMinerIconManager::CreateModel(int32_t minerId) {
    isModelBuilt = false;
    mLobby->MinerId = minerId;
    mLobby->SetVariantName(kMinerVariant);
    for (int frame = 0; frame < kMostFrames && !isModelBuilt; ++frame) co_await NextFrame();
    // The model gets its clothes and its pose in its first frames.
    co_await NextFrame();
    co_await NextFrame();
}

Task LumoxJQMinerIconManager::TakePicture() {
    mLobby->GetCameraRenderTexture({this, [this](Texture* taken) { picture = taken; }});
    for (int frame = 0; frame < kMostFrames && !picture; ++frame) co_await NextFrame();

    // An empty image would be saved, and remain the miner's portrait forever.
    const auto isClear = [](const Texture::Pixel& pixel) { return pixel.alpha == 0; };
    if (picture && std::ranges::all_of(picture->GetPixels(), isClear)) DestroyNow(picture.Get());
}

}  // namespace game
