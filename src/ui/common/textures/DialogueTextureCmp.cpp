/*
 * Loads a picture and, for a widget with a material, its mask, each through its own reference and
 * callback. UpdateTexture empties the widget and the material's slots before it asks for both, so
 * nothing of the last picture stays while they load. The two results may come in either order, as
 * each callback fills only its own slot. Hiding empties everything again and forgets the name.
 */
#include "ui/common/textures/DialogueTextureCmp.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace game {

DESCRIBE_MEMBERS(DialogueTextureCmp, m_TextureName, m_UseObjectNameAsTexture, m_IsRelease, target)

void DialogueTextureCmp::OnEnabled() {
    if (m_UseObjectNameAsTexture) m_TextureName = GetName();
    if (!m_TextureName.empty()) UpdateTexture();
}

void DialogueTextureCmp::OnDisabled() {
    // The widget and material let go of the textures before these are released.
    Clear();
    if (m_IsRelease) ReleaseTexture();
    picture.Abandon();
    mask.Abandon();
    // Otherwise SetSpriteName would take the same name at the next showing for no change and skip
    // the load.
    m_TextureName.clear();
}

void DialogueTextureCmp::SetSpriteName(const std::string& name) {
    if (name == m_TextureName) return;
    m_TextureName = name;
    if (IsActiveAndEnabled()) UpdateTexture();
}

void DialogueTextureCmp::UpdateTexture() {
    Clear();
    // Only a material has a slot for the mask; for a picture "hero" its name is "hero_TongDao".
    const bool hasMask = !m_TextureName.empty() && target && target->GetMaterial();
    picture.Load(m_TextureName, {this, &DialogueTextureCmp::SetTextureAction});
    mask.Load(hasMask ? tongDaoName() : "", {this, &DialogueTextureCmp::SetTongDaoTextureAction});
}

void DialogueTextureCmp::ReleaseTexture() {
    picture.Release();
    mask.Release();
}

void DialogueTextureCmp::Clear() {
    SetSlot("_MainTex", nullptr);
    SetSlot("_MaskTex", nullptr);
    if (target) target->SetTexture(nullptr);
}

void DialogueTextureCmp::SetSlot(std::string_view slot, Texture* texture) {
    if (!target || !target->GetMaterial()) return;
    target->GetMaterial()->Set(slot, Ref<Texture>(texture));
    target->MarkAsChanged();
}

void DialogueTextureCmp::SetTextureAction(const std::string& name, Texture* texture, bool success) {
    Texture* shown = TextureOrDefault(name, texture, success);
    if (target) target->SetTexture(shown);
    // The material gets the same texture as the widget, including the default after a failure.
    SetSlot("_MainTex", shown);
}

void DialogueTextureCmp::SetTongDaoTextureAction(const std::string& name, Texture* texture, bool success) {
    // A mask has no default: after a failure its slot stays null, as Clear left it.
    if (success) SetSlot("_MaskTex", texture);
    else QZ::Debug::Log("The mask texture {0} could not be loaded; the picture is shown without it", name);
}

}  // namespace game
