#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/Atlas.h"
#include "render/atlas/SquareAllocator.h"

namespace game {

/// Where a sprite's texture came from, which decides how it is released.
ENUM(eSpriteResTypes, Local_Resource = 0, Asset_Bundle = 1)

/// A sprite of a dynamic atlas: its rectangle, the texture drawn there, and how many clients use it.
class DynamicSpriteData : public SpriteData {
public:
    /// -1 until the first use. At 0 the sprite stays as a cache until its place is needed.
    int UsageReference = -1;
    eSpriteResTypes SpriteResourceType = eSpriteResTypes::Local_Resource;
    /// The record may be reused or evicted while nobody uses it.
    bool RuntimeFlag = true;
    /// False while the atlas has no room for the sprite; its rectangle means nothing then.
    bool isPlaced = false;
    /// The square that a DynamicSpriteManagerSquare has given it.
    SquareAllocator::Node* UserData = nullptr;

    Texture* GetTextureReference() const { return texture.Get(); }
    /// Also takes the texture's size.
    void SetTextureReference(Texture* value);
    /// Releases the texture and clears the name.
    void UnloadTexture();
    /// Releases the old texture and takes one from a bundle, keeping the name.
    void ReplaceTexture(Texture& value);
    /// Makes this the record of another sprite, releasing the texture it had.
    void Assign(const std::string& spriteName, Texture& value, eSpriteResTypes type, bool is_runtime);

    bool IsInUsage() const { return UsageReference != -1; }
    bool IsFree() const { return RuntimeFlag && UsageReference < 1; }
    void AddReference() { UsageReference = std::max(UsageReference, 0) + 1; }
    void RemoveReference() { UsageReference = std::max(UsageReference - 1, 0); }

private:
    Ref<Texture> texture;
};

}  // namespace game
