/*
 * Draws characters with FreeType for the cache in DynamicFont. The constructor opens the faces it
 * can read and logs the rest; Draw picks the first face that has the character, loads its outline,
 * slants or thickens it, and renders it to opacities. Faces and library live as long as the font.
 */
#include "engine/ui/text/FreeTypeFont.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/system/Log.h"
#include "engine/device/Folders.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(FreeTypeFont)

namespace {

/// FreeType counts pixels in 64 parts.
constexpr float kParts = 64;

struct Default {
    // The order matters: a character that both files have is drawn from the first.
    FreeTypeFont font{{FindFontFile("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc"),
                       FindFontFile("/usr/share/fonts/truetype/tlwg/Waree.ttf")}};
};
Global<Default> defaultFont;

void Slant(FT_Outline& outline) {
    // The matrix is in 16.16 fixed point, so 0x3000 is 0.1875: a point 16 pixels above the base
    // line moves 3 to the right, and points on it stay.
    const FT_Matrix matrix{.xx = 0x10000, .xy = 0x3000, .yx = 0, .yy = 0x10000};
    FT_Outline_Transform(&outline, &matrix);
}

}  // namespace

std::string FindFontFile(const std::string& systemPath) {
    namespace fs = std::filesystem;
    const fs::path copy = GetFolders().packaged.parent_path() / "fonts" / fs::path(systemPath).filename();
    // With an error code, a folder that can't be looked into counts as having no copy instead of
    // throwing.
    std::error_code ignored;
    return fs::exists(copy, ignored) ? copy.string() : systemPath;
}

DynamicFont& DefaultFont() {
    return defaultFont->font;
}

FreeTypeFont::FreeTypeFont(const std::vector<std::string>& paths) {
    // If the library can't start, each path is logged as unreadable and the font stays without
    // faces.
    const bool isReady = FT_Init_FreeType(&library) == 0;
    for (const std::string& path : paths) {
        FT_Face face = nullptr;
        if (isReady && FT_New_Face(library, path.c_str(), 0, &face) == 0) faces.push_back(face);
        else LogError("Font " + path + " can't be read: its texts stay empty");
    }
    if (!paths.empty()) SetName(paths[0]);
}

FreeTypeFont::~FreeTypeFont() {
    // Faces go first, because closing the library frees those still open and would leave these
    // pointers dangling.
    for (FT_Face face : faces) FT_Done_Face(face);
    FT_Done_FreeType(library);
}

std::optional<DynamicFont::Drawing> FreeTypeFont::Draw(char16_t code, int size, FontStyle style) {
    // FreeType gives index 0 for a character that a face doesn't have.
    const auto found = std::ranges::find_if(faces, [code](FT_Face each) { return FT_Get_Char_Index(each, code) != 0; });
    if (found == faces.end() || size <= 0) return {};
    FT_Face face = *found;
    const FT_UInt index = FT_Get_Char_Index(face, code);
    if (FT_Set_Pixel_Sizes(face, 0, size) != 0) return {};
    // Bitmaps inside the font have no outline to make bold or slanted; hints put thin lines on whole pixels.
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP | FT_LOAD_FORCE_AUTOHINT) != 0) return {};

    // The slot belongs to the face and is overwritten by the next load, so the pixels are copied
    // out below. Slanting and thickening change the outline and have to come before rendering.
    FT_GlyphSlot slot = face->glyph;
    float advance = slot->advance.x / kParts;
    if (style == FontStyle::Italic || style == FontStyle::BoldAndItalic) Slant(slot->outline);
    if (style == FontStyle::Bold || style == FontStyle::BoldAndItalic) {
        // At size 48 the strokes gain 2 pixels, passed to FreeType as 128 parts.
        const float strength = size / 24.f;
        FT_Outline_Embolden(&slot->outline, FT_Pos(strength * kParts));
        // A sign above or below another character stays on it.
        if (advance > 0) advance += strength;
    }
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return {};

    Drawing drawing{.left = slot->bitmap_left,
                    .top = slot->bitmap_top,
                    .width = int(slot->bitmap.width),
                    .height = int(slot->bitmap.rows),
                    .advance = RoundToEven(advance)};
    drawing.opacity.reserve(drawing.width * drawing.height);
    for (int row = 0; row < drawing.height; ++row) {
        // Rows start pitch bytes apart, which can be more than the width, so they are copied one
        // by one.
        const unsigned char* line = slot->bitmap.buffer + row * slot->bitmap.pitch;
        drawing.opacity.insert(drawing.opacity.end(), line, line + drawing.width);
    }
    return drawing;
}

}  // namespace engine
