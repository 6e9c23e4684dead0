#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/maths/Rect.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/text/Font.h"

#include <cstdint>
#include <optional>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

/// A font that draws each character into its texture when it is first needed in a size and style.
class DynamicFont : public Font {
    DESCRIBE(DynamicFont, Font)
public:
    struct Character {
        /// The edges of its picture, counted from the pen on the base line, y up.
        float minX = 0;
        float maxX = 0;
        float minY = 0;
        float maxY = 0;
        float advance = 0;
        /// Its place in the texture, from (0, 0) at the bottom left to (1, 1).
        Rect place;
    };

    /// The character, drawn if need be; null when the font hasn't got it. Good until the next call.
    const Character* GetCharacter(char16_t code, int size, FontStyle style = FontStyle::Normal);
    /// Draws the characters of a whole text, so that they are all in the texture at once.
    void Request(std::u16string_view text, int size, FontStyle style = FontStyle::Normal);

    Texture* GetTexture() const override { return const_cast<Texture*>(&texture); }

    /// Called when a font ran out of room and began its texture anew: what was printed with it must be printed again. A
    /// text may just be printed, so handlers only mark what they have to renew.
    static Delegate<void(DynamicFont&)>& OnTextureRebuilt();

protected:
    /// A character as a subclass draws it: the opacity of its pixels, row by row from the top.
    struct Drawing {
        int left = 0;
        int top = 0;
        int width = 0;
        int height = 0;
        float advance = 0;
        std::vector<uint8_t> opacity;
    };
    virtual std::optional<Drawing> Draw(char16_t code, int size, FontStyle style) = 0;

private:
    struct Key {
        char16_t code;
        int16_t size;
        FontStyle style;
        friend bool operator==(const Key&, const Key&) = default;
    };
    struct KeyHash {
        size_t operator()(const Key& key) const {
            return (size_t(key.style) << 32 | size_t(key.size) << 16 | key.code) * 0x9E3779B97F4A7C15u;
        }
    };

    std::optional<Character> Add(const Key& key);
    /// Finds room in the texture, if need be in a new one; false when it could never hold the picture.
    bool FindRoom(int width, int height, int& x, int& y);
    void StartTexture(int side);

    Texture texture;
    std::unordered_map<Key, std::optional<Character>, KeyHash> characters;
    /// The texture is filled in shelves from the bottom up: the next free place, and the height of the present shelf.
    int nextX = 0;
    int nextY = 0;
    int shelfHeight = 0;
    int rebuilds = 0;
};

}  // namespace engine
