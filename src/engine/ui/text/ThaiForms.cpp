/*
 * Swaps Thai characters for private-use forms that suit their neighbours. One pass reads the
 * unchanged input and writes into a copy of it, and remembers the last character that was neither
 * a tone nor a sign above or below. A form's code is the first one of its group plus the
 * character's distance from the start of its own range, so the groups must keep their order and
 * size.
 */
#include "engine/ui/text/ThaiForms.h"

namespace engine {

namespace {

constexpr char16_t kFirstTone = u'่';
constexpr char16_t kLastTone = u'์';
constexpr char16_t kFirstVowelAbove = u'ิ';
constexpr char16_t kLastVowelAbove = u'ื';
constexpr char16_t kFirstVowelBelow = u'ุ';
constexpr char16_t kLastVowelBelow = u'ฺ';
constexpr char16_t kMaiHanAkat = u'ั';
constexpr char16_t kMaiTaiKhu = u'็';
constexpr char16_t kNikhahit = u'ํ';
/// A ring above the consonant before it, and a letter behind that.
constexpr char16_t kSaraAm = u'ำ';

// The first form of a group, in the order of the characters.
constexpr char16_t kThoThanWithoutTail = 0xF700;
constexpr char16_t kLeftVowels = 0xF701;
// The five tones fill 0xF705 to 0xF709, right up to the next group.
constexpr char16_t kLowLeftTones = 0xF705;
constexpr char16_t kLowTones = 0xF70A;
constexpr char16_t kYoYingWithoutTail = 0xF70F;
constexpr char16_t kLeftMaiHanAkat = 0xF710;
constexpr char16_t kLeftNikhahit = 0xF711;
constexpr char16_t kLeftMaiTaiKhu = 0xF712;
constexpr char16_t kLeftTones = 0xF713;
constexpr char16_t kLoweredVowels = 0xF718;
constexpr char16_t kLastForm = 0xF71A;

bool IsTone(char16_t unit) {
    return unit >= kFirstTone && unit <= kLastTone;
}
bool IsVowelBelow(char16_t unit) {
    return unit >= kFirstVowelBelow && unit <= kLastVowelBelow;
}
bool IsAbove(char16_t unit) {
    return (unit >= kFirstVowelAbove && unit <= kLastVowelAbove) || unit == kMaiHanAkat || unit == kMaiTaiKhu ||
           unit == kNikhahit;
}
bool HasLongStem(char16_t consonant) {
    return consonant == u'ป' || consonant == u'ฝ' || consonant == u'ฟ';
}

char16_t MoveLeft(char16_t sign) {
    if (sign == kMaiHanAkat) return kLeftMaiHanAkat;
    if (sign == kMaiTaiKhu) return kLeftMaiTaiKhu;
    if (sign == kNikhahit) return kLeftNikhahit;
    // Only the run of vowels above is left here, so the caller must have checked IsAbove. The last
    // of them gives 0xF704.
    return kLeftVowels + (sign - kFirstVowelAbove);
}

char16_t ChooseTone(char16_t tone, bool isOnSign, bool isOnStem) {
    if (isOnSign && !isOnStem) return tone;
    const char16_t first = isOnSign ? kLeftTones : isOnStem ? kLowLeftTones : kLowTones;
    return first + (tone - kFirstTone);
}

}  // namespace

bool IsThaiSignForm(char16_t unit) {
    // The range holds forms of signs but for one consonant in its middle. The other consonant
    // form, 0xF700, lies just below it.
    return unit >= kLeftVowels && unit <= kLastForm && unit != kYoYingWithoutTail;
}

std::u16string ChooseThaiForms(std::u16string_view text) {
    std::u16string forms(text);
    char16_t consonant = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const char16_t unit = text[i];
        const char16_t next = i + 1 < text.size() ? text[i + 1] : 0;
        if (IsTone(unit)) {
            // This looks at the input, because IsAbove wouldn't know a sign that has already been
            // moved in forms. A following kSaraAm counts as a sign, since its ring goes under the
            // tone.
            const bool isOnSign = (i > 0 && IsAbove(text[i - 1])) || next == kSaraAm;
            forms[i] = ChooseTone(unit, isOnSign, HasLongStem(consonant));
        } else if (IsAbove(unit)) {
            if (HasLongStem(consonant)) forms[i] = MoveLeft(unit);
        } else if (IsVowelBelow(unit)) {
            if (consonant == u'ฎ' || consonant == u'ฏ') forms[i] = kLoweredVowels + (unit - kFirstVowelBelow);
        } else {
            // A blank or a Latin letter also ends up here, so a sign behind it isn't moved for an
            // earlier consonant.
            consonant = unit;
            if (unit == u'ญ' && IsVowelBelow(next)) forms[i] = kYoYingWithoutTail;
            if (unit == u'ฐ' && IsVowelBelow(next)) forms[i] = kThoThanWithoutTail;
        }
    }
    return forms;
}

}  // namespace engine
