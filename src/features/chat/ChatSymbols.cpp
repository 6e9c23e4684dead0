#include "engine/assets/AssetRule.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/Atlas.h"
#include "engine/ui/widgets/NamedSprites.h"
#include "features/chat/ChatUIMessage.h"

namespace game {

namespace {

constexpr int kEmoticonCount = 12;
constexpr int kEmoticonSize = 48;
constexpr int kDigitSize = 24;
/// Includes a gap, so that texture filtering doesn't mix neighbouring pictures.
constexpr int kCellSize = kEmoticonSize + 2;

/// Copies a sprite into the atlas's next cell.
void AddSymbol(Atlas& atlas, const std::string& symbol, const std::string& spriteName, int size) {
    const Texture* picture = FindSpriteTexture(spriteName);
    if (!picture) return;
    const int left = static_cast<int>(atlas.sprites.size()) * kCellSize;
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x)
            atlas.texture->SetPixel(left + x, y, picture->Sample((x + 0.5f) / size, (y + 0.5f) / size));
    }
    atlas.sprites.push_back({symbol, left, kCellSize - size, size, size});
}

/// The atlas with the emoticons and VIP digits for chat texts. Only created from single sprites if the game's assets
/// don't contain it.
const AssetRule chatSymbols("UI/ChatSymbols", [](const std::string& path) {
    auto atlas = std::make_unique<Atlas>();
    atlas->texture = &NewAsset<Texture>(path, (kEmoticonCount + 10) * kCellSize, kCellSize);
    for (int number = 1; number <= kEmoticonCount; ++number)
        AddSymbol(*atlas, ToText(number) + "_0", "Chat_Emoticon_" + ToText(number), kEmoticonSize);
    for (int digit = 0; digit < 10; ++digit) {
        const std::string name = ChatUIMessage::GetDigitSprite(digit);
        AddSymbol(*atlas, name, name, kDigitSize);
    }
    return atlas;
});

}  // namespace

}  // namespace game
