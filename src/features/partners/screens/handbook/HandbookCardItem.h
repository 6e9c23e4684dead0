#pragma once

#include "engine/scene/Component.h"
#include "features/partners/handbook/HandbookData.h"
#include "ui/common/textures/ReferencedTextureManager.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}  // namespace engine

namespace game {

/// Shows a large picture by name while its object is active.
class HandbookCardTextureCmp : public Component {
    DESCRIBE(HandbookCardTextureCmp, Component)
public:
    std::string m_TextureName;
    bool m_UseObjectNameAsTexture = false;
    /// If off, the picture stays in the cache when the object is hidden.
    bool m_IsRelease = true;
    Ref<TextureWidget> target;

    void SetSpriteName(const std::string& name);
    void UpdateTexture();
    void ReleaseTexture() { picture.Release(); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void SetTextureAction(const std::string& name, Texture* texture, bool success);

    TextureReference picture;
};

/// A card of the handbook's detail screen: locked, empty, or with a partner.
class HandbookCardItem : public Component {
    DESCRIBE(HandbookCardItem, Component)
public:
    Ref<Sprite> BG;
    /// Only one of these three is shown.
    Ref<SceneObject> Lock, Empty, Filled;
    Ref<Label> UnLockPrice;
    Ref<Label> HandbookPartnerScore;
    Ref<HandbookCardTextureCmp> Portrait;
    std::vector<Ref<SceneObject>> Star;
    Ref<Label> Name;

    void Show(const HandbookData& handbook, int32_t position);
    void OnCardClick();

private:
    void ShowPartner(const HandbookCardData& card);
    void OfferUnlock();

    int32_t handbookId = 0;
    int32_t CardPosition = 0;
    HandbookCardState State = HandbookCardState::Lock;
};

}  // namespace game
