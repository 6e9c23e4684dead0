/*
 * Puts arbitrary text through wrapping, measuring, printing, caret and link handling of one
 * SymbolText. Bytes 0 and 1 hold the settings and the text starts at byte 2, so shorter inputs are
 * skipped. A crash or a hang shows by itself; lost characters are found by the comparison at the
 * end.
 */
#include "engine/base/text/Utf16.h"
#include "engine/testing/FixedFont.h"
#include "engine/ui/text/SymbolText.h"

#include <cstdint>
#include <cstdlib>

using namespace engine;

/// Texts of other players come in with any markup: none may crash, hang or lose its characters. The first two bytes
/// choose the settings.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    if (size < 2) return 0;
    static FixedFont font;
    static const FontSymbol symbol{.sequence = u"#1", .width = 16, .height = 30, .advance = 16};
    SymbolText text;
    text.dynamicFont = &font;
    // Byte 0 is split by bits: 0 for the encoding, 1 and 2 for the alignment, 3 and 4 for
    // maxLines, 5 to 7 for the flags of WrapText. So 0x2D gives encoding on, alignment 2, maxLines
    // 1 and the first flag set.
    text.encoding = bytes[0] & 1;
    text.symbolStyle = SymbolStyle::Normal;
    text.fakeSymbolHandler = [](std::u16string_view words, int index, int) {
        return words.substr(index).starts_with(symbol.sequence) ? &symbol : nullptr;
    };
    text.alignment = Alignment(bytes[0] >> 1 & 3);
    text.maxLines = bytes[0] >> 3 & 3;
    text.regionWidth = text.rectWidth = bytes[1];
    text.Update();

    const std::u16string words = ToUtf16({reinterpret_cast<const char*>(bytes + 2), size - 2});
    const int middle = int(words.size() / 2);
    std::u16string wrapped;
    text.WrapText(words, wrapped, bytes[0] & 32, bytes[0] & 64, bytes[0] & 128);
    text.CalculatePrintedSize(wrapped);
    text.CalculateOffsetToFit(words);

    std::vector<Vec3> verts, highlight;
    std::vector<Vec2> places;
    std::vector<Colour> colours;
    std::vector<int> indices;
    text.Print(wrapped, verts, &places, &colours);
    verts.clear();
    text.PrintApproximateCharacterPositions(words, verts, indices);
    text.PrintCaretAndSelection(words, 0, middle, &verts, &highlight);

    int caret = middle;
    text.StripSymbol(words, caret, bytes[1]);
    text.GetCorrectSymbolIndex(words, middle, caret);
    std::u16string linked = words;
    SymbolText::ReplaceLinks(linked);
    const auto unchanged = [](std::u16string_view run) { return std::u16string(run); };
    // The filter gets a function that changes nothing, so a difference means that splitting and
    // joining the runs has lost or altered text.
    if (text.ProfanityFilter(words, unchanged) != words) std::abort();
    return 0;
}
