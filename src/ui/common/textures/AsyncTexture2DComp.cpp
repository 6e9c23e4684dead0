/*
 * Clears the widget and loads the picture at each showing, then sets the result or a default when
 * the load reports back; hiding releases it.
 */
#include "ui/common/textures/AsyncTexture2DComp.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace game {

DESCRIBE_MEMBERS(AsyncTexture2DComp, textureName, target)

void AsyncTexture2DComp::OnCreated() {
    if (!target) target = GetSceneObject().Get<TextureWidget>();
}

void AsyncTexture2DComp::OnEnabled() {
    if (textureName.empty() || !target) return;
    target->SetTexture(nullptr);
    picture.Load(textureName, {this, &AsyncTexture2DComp::SetTextureAction});
}

void AsyncTexture2DComp::SetTextureAction(const std::string& name, Texture* texture, bool success) {
    // Checked again, as the widget may be gone when the load ends.
    if (target) target->SetTexture(TextureOrDefault(name, texture, success));
}

}  // namespace game
