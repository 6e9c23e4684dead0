#pragma once

#include "characters/looks/AvatarComponent.h"

#include <optional>

namespace game {

class CharacterVariant;

/// Base of the components that show a close-up of a character from the object pool. They choose the character and load
/// its variant.
class CharacterSlot : public Component {
    DESCRIBE(CharacterSlot, Component)
public:
    /// The parent of the character, which gets its layer.
    Ref<SceneObject> m_CharacterContainer;

    SceneObject* character() const { return m_Character.Get(); }
    AvatarComponent* Avatar() const { return m_Character ? m_Character->Get<AvatarComponent>() : nullptr; }

    /// Puts an object and the objects of its renderers on a layer.
    static void SetObjLayer(SceneObject* object, int layer);
    /// Starts the lobby idles of a character that has lobby moves.
    static void SetNeedToTransitionToIdle(SceneObject* character, bool flag);
    void UpdateMipMapBias(float bias);

    void OnFrame() override;
    void OnDisabled() override { StopEffects(); }

protected:
    /// A negative bias keeps the textures sharp. It is set when all partitions have loaded.
    explicit CharacterSlot(float mipMapBias) : mipMapBias(mipMapBias) {}

    /// Takes over a variant and builds its character, with these partitions or with the variant's own. False if it has
    /// no body.
    bool TakeVariant(CharacterVariant& variant, const Vec3& scale, const std::optional<Table>& partitions);
    void ReturnVariant();
    void StopEffects();

private:
    float mipMapBias;
    bool m_ShouldSetMipMapBias = false;
    Ref<CharacterVariant> m_Variant;
    Ref<SceneObject> m_Character;
};

}  // namespace game
