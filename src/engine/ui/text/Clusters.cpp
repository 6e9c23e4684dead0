/*
 * Finds the places where UTF-16 text can be cut without tearing a character apart or splitting a
 * word of a script without blanks. JoinsPrevious judges a single boundary; GetClusterLength walks
 * forward over such joins, and CutText walks back. FindWordBreaks leaves the search for words to
 * ICU's line breaker and filters its results.
 */
#include "engine/ui/text/Clusters.h"

#include "engine/base/system/Log.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/text/ThaiForms.h"

#include <algorithm>
#include <memory>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>

namespace engine {

namespace {

/// The first unit that can join another one; most texts lie below it.
constexpr char16_t kFirstSign = 0x300;

struct Close {
    void operator()(UBreakIterator* iterator) const { ubrk_close(iterator); }
};

}  // namespace

bool JoinsPrevious(std::u16string_view text, size_t index) {
    // The end of the text counts as a boundary, which stops the loop in GetClusterLength. A sign
    // after a control character, such as a line feed, stands alone.
    if (index == 0 || index >= text.size() || text[index] < kFirstSign || text[index - 1] < u' ') return false;
    if (U16_IS_TRAIL(text[index])) return U16_IS_LEAD(text[index - 1]);
    const int kind = u_getIntPropertyValue(text[index], UCHAR_GRAPHEME_CLUSTER_BREAK);
    return kind == U_GCB_EXTEND || kind == U_GCB_SPACING_MARK || IsThaiSignForm(text[index]);
}

int GetClusterLength(std::u16string_view text, size_t index) {
    int length = 1;
    while (JoinsPrevious(text, index + length)) ++length;
    return length;
}

std::string CutText(std::string_view text, size_t mostUnits) {
    const std::u16string units = ToUtf16(text);
    // A letter and an emoji of two units, cut at 2, would lose half the emoji; the loop steps back
    // to 1.
    size_t end = std::min(mostUnits, units.size());
    while (JoinsPrevious(units, end)) --end;
    return ToUtf8(units.substr(0, end));
}

bool IsWrittenWithoutBlanks(char16_t unit) {
    return unit >= kFirstSign && u_getIntPropertyValue(unit, UCHAR_LINE_BREAK) == U_LB_COMPLEX_CONTEXT;
}

std::vector<int> FindWordBreaks(std::u16string_view text) {
    if (std::ranges::none_of(text, IsWrittenWithoutBlanks)) return {};
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<UBreakIterator, Close> iterator(
        ubrk_open(UBRK_LINE, "th", text.data(), static_cast<int32_t>(text.size()), &error));
    if (U_FAILURE(error)) {
        LogError(std::string("Thai texts can't be broken into lines: ") + u_errorName(error));
        return {};
    }
    std::vector<int> breaks;
    for (int at = ubrk_next(iterator.get()); at != UBRK_DONE; at = ubrk_next(iterator.get())) {
        // ubrk_next starts behind position 0, so at - 1 is a valid index. The end of the text is
        // reported too if its last unit passes.
        if (IsWrittenWithoutBlanks(text[at - 1])) breaks.push_back(at);
    }
    return breaks;
}

}  // namespace engine
