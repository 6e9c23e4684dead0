/*
 * Keeps a cache of drawn characters, keyed by code, size and style, whose pictures share one
 * texture. On a miss GetCharacter calls Add, which takes the picture from the subclass's Draw,
 * gets a spot from FindRoom and copies the pixels there. A full texture is replaced through
 * StartTexture, which also empties the cache, so earlier pointers and texture places no longer
 * hold.
 */
#include "engine/ui/text/DynamicFont.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(Font)
DESCRIBE_MEMBERS(DynamicFont)

namespace {

constexpr int kFirstSide = 512;
/// Every new character makes the window take the whole texture again, which would hold up frames if it were larger.
constexpr int kLargestSide = 2048;
/// Free pixels between characters, so that smooth drawing doesn't take in the neighbours.
constexpr int kGap = 1;

Global<Delegate<void(DynamicFont&)>> onTextureRebuilt;

}  // namespace

Delegate<void(DynamicFont&)>& DynamicFont::OnTextureRebuilt() {
    return *onTextureRebuilt;
}

const DynamicFont::Character* DynamicFont::GetCharacter(char16_t code, int size, FontStyle style) {
    const Key key{code, static_cast<int16_t>(size), style};
    auto present = characters.find(key);
    // Add may clear the map on its way, so the iterator is taken from emplace, which runs
    // afterwards. A character the font lacks is stored as empty, and Draw isn't asked for it again
    // until the cache is cleared.
    if (present == characters.end()) present = characters.emplace(key, Add(key)).first;
    return present->second ? &*present->second : nullptr;
}

void DynamicFont::Request(std::u16string_view text, int size, FontStyle style) {
    // A texture that is begun anew has lost the first characters of the text.
    for (int pass = 0; pass < 2; ++pass) {
        // A changed count means that the cache was emptied during this pass. Two passes are the
        // limit, so a text too large for the texture doesn't loop forever.
        const int before = rebuilds;
        for (char16_t code : text) GetCharacter(code, size, style);
        if (rebuilds == before) return;
    }
}

std::optional<DynamicFont::Character> DynamicFont::Add(const Key& key) {
    const auto drawing = Draw(key.code, key.size, key.style);
    if (!drawing) return {};

    Character character{.minX = float(drawing->left),
                        .maxX = float(drawing->left + drawing->width),
                        .minY = float(drawing->top - drawing->height),
                        .maxY = float(drawing->top),
                        .advance = drawing->advance};
    int x, y;
    // Without room the character still has its edges and advance, so it can be measured.
    if (!FindRoom(drawing->width, drawing->height, x, y)) return character;

    auto pixels = texture.EditPixels();
    for (int row = 0; row < drawing->height; ++row) {
        // Drawings run from the top down, the texture from the bottom up: with y = 10 and height
        // 3, row 0 goes to texture row 12.
        const int line = (y + drawing->height - 1 - row) * texture.GetWidth() + x;
        for (int column = 0; column < drawing->width; ++column)
            pixels[line + column] = {255, 255, 255, drawing->opacity[row * drawing->width + column]};
    }
    const float side = texture.GetWidth();
    character.place = {x / side, y / side, drawing->width / side, drawing->height / side};
    return character;
}

bool DynamicFont::FindRoom(int width, int height, int& x, int& y) {
    while (true) {
        const int side = texture.GetWidth();
        if (nextX + width > side) {
            nextX = 0;
            nextY += shelfHeight;
            shelfHeight = 0;
        }
        if (nextX + width <= side && nextY + height <= side) break;
        // An empty cache at the largest side means that a fresh texture wouldn't help, which ends
        // the loop. Otherwise the side goes from 0 to 512, 1024 and 2048, and after that the
        // texture is emptied at the same size.
        if (side == kLargestSide && characters.empty()) return false;
        StartTexture(std::clamp(side * 2, kFirstSide, kLargestSide));
    }
    x = nextX;
    y = nextY;
    nextX += width + kGap;
    shelfHeight = std::max(shelfHeight, height + kGap);
    return true;
}

void DynamicFont::StartTexture(int side) {
    const bool isFirst = texture.GetWidth() == 0;
    characters.clear();
    texture.Resize(side, side);
    nextX = nextY = shelfHeight = 0;
    ++rebuilds;
    // Handlers run before the character that needed the room is placed. The first texture isn't
    // announced, as nothing was printed from an earlier one.
    if (!isFirst) OnTextureRebuilt()(*this);
}

}  // namespace engine
