/*
 * Keeps one use of a named image counted in a dynamic atlas and draws it from the place the atlas
 * reports. A frame step turns a due request into a made one; a failure parks it until the image
 * arrives for somebody else, which makes it due again. The atlas answers through callbacks that
 * mark the widget as changed, and drawing then looks the record up anew. Name, atlas and request
 * state belong together, so the use is released before the name changes or the atlas is let go.
 */
#include "render/atlas/DynamicUISprite.h"

#include "engine/assets/Scaffold.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "render/atlas/DynamicAtlas.h"

namespace game {

DESCRIBE_MEMBERS(DynamicUISprite, spriteName, mDynamicAtlasType, mSpinningRender, mDefaultRender, mClipType,
                 mDynamicMaterial, mGrayFlag, mOrigionColor)

// The indicator and the placeholder are only there when a template asks for them.
static const ScaffoldRule icons([](DynamicUISprite& icon, std::string_view) { icon.SetSize(80, 80); });

// The old image is released first, because UnloadDynamicSprite finds the record to release by
// spriteName.
void DynamicUISprite::SetSpriteName(std::string name) {
    if (name == spriteName) return;
    UnloadDynamicSprite();
    spriteName = std::move(name);
    MarkAsChanged();
}

void DynamicUISprite::TryLoadDynamicSprite() {
    if (request != Request::Due || spriteName.empty()) return;
    DynamicAtlas* source = DynamicAtlasManager::FindAvailable(mDynamicAtlasType);
    if (!source) return;
    // Registered and marked as made before the load call, since OnTextureAsyncFailed ignores a
    // request that isn't Made.
    TryRegisterDACallbacks(*source);
    request = Request::Made;
    if (!source->GetSpirteData(spriteName)) ShowStandIns(true, true);
    source->LoadDynamicSprite(spriteName);
}

void DynamicUISprite::UnloadDynamicSprite() {
    // A failed request has counted no use, and releasing one would take it from another widget.
    if (request == Request::Made && atlas) atlas->RemoveSpriteReference(spriteName);
    request = Request::Due;
    if (mSpinningRender) mSpinningRender->SetActive(false);
    MarkAsChanged();
}

void DynamicUISprite::TryRegisterDACallbacks(DynamicAtlas& source) {
    if (atlas == &source) return;
    UnregisterDACallbacks();
    atlas = &source;
    source.onSpriteUVsUpdate.Add(this, &DynamicUISprite::OnUVUpdated);
    source.onTextureAsyncSucceeded.Add(this, &DynamicUISprite::OnTextureAsyncSucceeded);
    source.onTextureAsyncFailed.Add(this, &DynamicUISprite::OnTextureAsyncFailed);
}

void DynamicUISprite::UnregisterDACallbacks() {
    if (!atlas) return;
    atlas->onSpriteUVsUpdate.Remove(this, &DynamicUISprite::OnUVUpdated);
    atlas->onTextureAsyncSucceeded.Remove(this, &DynamicUISprite::OnTextureAsyncSucceeded);
    atlas->onTextureAsyncFailed.Remove(this, &DynamicUISprite::OnTextureAsyncFailed);
    atlas = nullptr;
}

void DynamicUISprite::OnUVUpdated() {
    MarkAsChanged();
}

// The callback gets no name, so it compares CurrentAsyncedTexture with its own. Going back to Due
// makes the next OnFrame request the image, and with that this widget holds a use of its own.
void DynamicUISprite::OnTextureAsyncSucceeded() {
    if (DynamicAtlas::CurrentAsyncedTexture() != spriteName) return;
    // Somebody else's request has brought the image after all.
    if (request == Request::Failed) request = Request::Due;
    ShowStandIns(false, false);
    MarkAsChanged();
}

void DynamicUISprite::OnTextureAsyncFailed() {
    if (request != Request::Made || DynamicAtlas::CurrentAsyncedTexture() != spriteName) return;
    request = Request::Failed;
    ShowStandIns(false, true);
}

void DynamicUISprite::ShowStandIns(bool indicator, bool placeholder) {
    if (mSpinningRender) mSpinningRender->SetActive(indicator);
    if (mDefaultRender) mDefaultRender->SetActive(placeholder);
}

void DynamicUISprite::SetGray(bool value) {
    // A repeated call must stop here: a second SetGray(true) would save magenta as the former
    // colour.
    if (value == mGrayFlag) return;
    mGrayFlag = value;
    if (value) mOrigionColor = GetColour();
    SetColour(value ? Colour::magenta : std::exchange(mOrigionColor, Colour::white));
}

// Looks the record up on each call, so a sprite the atlas has moved is drawn from its new place.
// The result points to mSprite, which the next call overwrites.
const SpriteData* DynamicUISprite::GetAtlasSprite() const {
    const DynamicSpriteData* record = atlas && request == Request::Made ? atlas->GetSpriteData(spriteName) : nullptr;
    if (!record) return nullptr;
    mSprite = ClipAtlasSprite(*record);
    return &mSprite;
}

/// Crops one axis of a sprite about its middle, or pads it on both sides, to the wanted length.
static void FitLength(float wanted, int& start, int& length, int& paddingBefore, int& paddingAfter) {
    // With a length of 101 and 50 wanted, excess is 51: start moves by 25, and the other 26 come
    // off the far end. A negative excess leaves the pixels alone and becomes padding, half on
    // either side.
    const int excess = length - int(RoundToEven(wanted));
    if (excess >= 0) {
        start += excess / 2;
        length -= excess;
    } else {
        paddingBefore = paddingAfter = -excess / 2;
    }
}

SpriteData DynamicUISprite::ClipAtlasSprite(const SpriteData& originSprite) const {
    SpriteData sprite = originSprite;
    if (mClipType == eClipType::None || GetType() != SpriteType::Simple) return sprite;
    const Vec2 size = GetSize();
    // Guards the divisions below; a widget without an area gets the sprite as it is.
    if (size.x <= 0 || size.y <= 0) return sprite;
    sprite.border = sprite.padding = {};
    Edges& padding = sprite.padding;
    if (mClipType == eClipType::Horizontally) {
        FitLength(size.x / size.y * float(sprite.height), sprite.x, sprite.width, padding.left, padding.right);
    } else {
        FitLength(size.y / size.x * float(sprite.width), sprite.y, sprite.height, padding.bottom, padding.top);
    }
    return sprite;
}

Texture* DynamicUISprite::GetTexture() const {
    return atlas ? atlas->GetTexture() : nullptr;
}

Material* DynamicUISprite::GetMaterial() const {
    if (!atlas) return nullptr;
    if (!mDynamicMaterial) return atlas->m_Material.Get();
    mDynamicMaterial->SetMainTexture(atlas->GetTexture());
    return mDynamicMaterial.Get();
}

void DynamicUISprite::OnStarted() {
    if (request == Request::Due) ShowStandIns(false, true);
    TryLoadDynamicSprite();
    Super::OnStarted();
}

void DynamicUISprite::OnFrame() {
    TryLoadDynamicSprite();
}

void DynamicUISprite::OnDisabled() {
    Super::OnDisabled();
    // Must come before UnregisterDACallbacks, which clears the atlas that the release goes
    // through.
    UnloadDynamicSprite();
    UnregisterDACallbacks();
}

void DynamicUISprite::OnDestroyed() {
    // A hidden widget may have been told to load.
    UnloadDynamicSprite();
    Super::OnDestroyed();
}

}  // namespace game
