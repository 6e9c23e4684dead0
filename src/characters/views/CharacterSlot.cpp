/*
 * Builds a pooled variant's character inside a container and hands it back later. TakeVariant
 * places the model and marks its mipmap bias as due, and OnFrame applies the bias once the avatar
 * is ready. ReturnVariant resets the bias and stops the effects before the model goes back to the
 * pool. The slot remembers one variant at a time.
 */
#include "characters/views/CharacterSlot.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/looks/lookups/PlayerEquipmentDataLookup.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/views/PooledCharacter.h"
#include "engine/base/Describe.h"
#include "render/particles/PSPoolManager.h"

namespace game {

DESCRIBE_MEMBERS(CharacterSlot, m_CharacterContainer)

bool CharacterSlot::TakeVariant(CharacterVariant& variant, const Vec3& scale, const std::optional<Table>& partitions) {
    // Stored before the build, so that ReturnVariant also gives back a variant that turned out to
    // have no body.
    m_Variant = &variant;
    variant.GetSceneObject().SetParent(m_CharacterContainer.Get());
    m_Character = PlaceCharacter(variant, *m_CharacterContainer, {.scale = scale}, partitions);
    if (!m_Character) return false;
    SetObjLayer(m_Character.Get(), m_CharacterContainer->GetLayer());
    SetNeedToTransitionToIdle(m_Character.Get(), true);
    m_ShouldSetMipMapBias = true;
    return true;
}

void CharacterSlot::ReturnVariant() {
    // A cleared flag means that OnFrame has applied the bias. This and StopEffects must run while
    // m_Character is still set, since both reach the model through it.
    if (!m_ShouldSetMipMapBias) UpdateMipMapBias(0);
    StopEffects();
    if (m_Variant) ReturnCharacter(*m_Variant);
    m_Variant = nullptr;
    m_Character = nullptr;
}

void CharacterSlot::OnFrame() {
    if (!m_ShouldSetMipMapBias || !Avatar() || !Avatar()->Ready()) return;
    UpdateMipMapBias(mipMapBias);
    m_ShouldSetMipMapBias = false;
}

void CharacterSlot::UpdateMipMapBias(float bias) {
    if (!Avatar()) return;
    for (const auto& partition : Avatar()->Partitions()) partition->UpdateMipMapBias(bias);
}

void CharacterSlot::StopEffects() {
    auto* effects = m_Character ? m_Character->Get<MoveEditor::FXHelper>() : nullptr;
    if (!effects) return;
    effects->StopAll(true);
    if (auto* pools = PSPoolManager::Instance()) pools->Update();
}

void CharacterSlot::SetObjLayer(SceneObject* object, int layer) {
    if (!object) return;
    object->SetLayer(layer);
    for (Renderer* renderer : object->GetAllBelow<Renderer>(Search::All)) renderer->GetSceneObject().SetLayer(layer);
}

void CharacterSlot::SetNeedToTransitionToIdle(SceneObject* character, bool flag) {
    if (!character) return;
    auto* lookup = character->Get<PlayerEquipmentDataLookup>();
    auto* moves = character->Get<MoveController>();
    // The lookup is only added to a character that has a lobby move; others without one are left
    // unchanged, whatever the flag.
    if (!lookup && moves && moves->GetMoveByState(CombatantMoveState::kLobby)) {
        moves->Initialize();
        lookup = &character->Add<PlayerEquipmentDataLookup>();
    }
    if (lookup) lookup->needToTransitionToIdle = flag;
}

}  // namespace game
