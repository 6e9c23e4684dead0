/*
 * Loads a picture by name, draws it into a borrowed render texture and shows that copy on the
 * target. A name set before the start is only remembered, and OnStarted loads it. The loaded
 * picture is held by reference count, the copy by this component until another replaces it or the
 * component is destroyed.
 */
#include "ui/common/textures/ZVIconMaskHelper.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/stage/looks/Material.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace game {

DESCRIBE_MEMBERS(ZVIconMaskHelper, onLoadingOver, textureName, target, Mat)

void ZVIconMaskHelper::OnStarted() {
    hasStarted = true;
    UpdateTexture();
}

void ZVIconMaskHelper::OnDestroyed() {
    ReleaseTexture();
    GiveBackMixed();
}

void ZVIconMaskHelper::SetTextureName(const std::string& name) {
    if (name == textureName && !EnableUpdate()) return;
    if (name != textureName) ReleaseTexture();
    textureName = name;
    if (hasStarted) UpdateTexture();
}

void ZVIconMaskHelper::UpdateTexture() {
    // Cleared before the request, since a cached picture is answered within Load and would be
    // wiped out again afterwards.
    if (target) target->SetTexture(nullptr);
    picture.Load(textureName, {this, &ZVIconMaskHelper::SetTextureAction});
}

void ZVIconMaskHelper::SetTextureAction(const std::string& name, Texture* texture, bool success) {
    if (!target) return;
    if (success) return MixTex(*texture, {this, &ZVIconMaskHelper::ShowMixed});
    // A failed load shows the default texture directly, without a copy, and doesn't run
    // onLoadingOver.
    QZ::Debug::LogError("SetTextureAction: failed to load texture {0}, use default texture instead", name);
    target->SetTexture(VQ::TextureManager::DefaultTexture2D());
}

void ZVIconMaskHelper::MixTex(Texture& source, const Delegate<void(RenderTexture&)>& callback) {
    if (Mat) Mat->SetMainTexture(&source);
    RenderTexture& result = RenderTexture::Borrow(source.GetWidth(), source.GetHeight());
    result.isSmooth = true;
    result.Draw(source);
    callback(result);
}

void ZVIconMaskHelper::ShowMixed(RenderTexture& texture) {
    GiveBackMixed();
    mixed = &texture;
    if (target) target->SetTexture(&texture);
    onLoadingOver();
}

void ZVIconMaskHelper::GiveBackMixed() {
    // The field is emptied first, so each borrowed texture is given back once.
    if (const Ref former = std::exchange(mixed, nullptr)) former->GiveBack();
}

}  // namespace game
