#include "content/texts/ProfanityFilter.h"

#include "content/texts/Localizer.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/base/text/Utf16.h"
#include "engine/scene/SceneObject.h"
#include "service/Hooks.h"

#include <algorithm>
#include <unicode/uchar.h>
#include <vector>

namespace QZ::ProfanityFilter {

namespace {

/// With letters of one case.
struct Word {
    std::u16string text;
    std::u16string withoutBlanks;
};
Global<std::vector<Word>> naughtyList;

const Lumox::HubStart start("ProfanityFilter", [](const Lumox::Config&) {
    auto* words = LoadAsset<TextAsset>("profanity");
    if (!words) return;
    Init(words->text);
    DestroyNow(words);
});

/// The digits, first in the player's language, then 0 to 9.
std::vector<std::string> GetFigures() {
    std::vector<std::string> figures;
    for (int i = 0; i < 10; ++i) figures.push_back(Localizer::GetString("ID_" + ToText(i)));
    for (int i = 0; i < 10; ++i) figures.push_back(ToText(i));
    return figures;
}

/// Gives all letters the same case, also those beyond A to Z. The text keeps its length, so that what is found in it
/// stands at the same place in the original.
std::u16string FoldCase(std::u16string text) {
    for (char16_t& unit : text) unit = static_cast<char16_t>(u_foldCase(unit, U_FOLD_CASE_DEFAULT));
    return text;
}

}  // namespace

void Init(std::string_view words) {
    for (const std::string& line : Split(Replace(words, "\r", "\n"), '\n')) {
        const std::string withoutBlanks = Replace(line, " ", "");
        // Every text holds an empty word.
        if (!withoutBlanks.empty()) naughtyList->push_back({FoldCase(ToUtf16(line)), FoldCase(ToUtf16(withoutBlanks))});
    }
}

bool Test(std::string_view text) {
    const std::u16string folded = FoldCase(ToUtf16(text));
    return std::ranges::none_of(*naughtyList, [&](const Word& word) {
        return folded.find(word.text) != folded.npos || folded.find(word.withoutBlanks) != folded.npos;
    });
}

std::string Filter(std::string_view text) {
    std::u16string covered = ToUtf16(text);
    std::u16string folded = FoldCase(covered);
    for (const auto& [word, withoutBlanks] : *naughtyList) {
        const std::u16string stars(word.size(), u'*');
        for (size_t start = 0; (start = folded.find(word, start)) != folded.npos; start += stars.size()) {
            covered.replace(start, stars.size(), stars);
            folded.replace(start, stars.size(), stars);
        }
    }
    return FilterContinueFigure(ToUtf8(covered), 5);
}

std::string FilterContinueFigure(std::string_view text, int continueNumber) {
    const std::vector<std::string> figures = GetFigures();
    std::string filtered;
    int run = 0;
    bool wasCovered = false;
    const CodePoints characters(text);
    for (auto character = characters.begin(); character != characters.end(); ++character) {
        const bool isFigure = std::ranges::find(figures, character.Bytes()) != figures.end();
        run = isFigure ? run + 1 : 0;
        if (isFigure && run >= continueNumber) {
            filtered += '*';
            wasCovered = true;
            continue;
        }
        filtered += character.Bytes();
        // The first digit after a masked run doesn't count for the next one.
        if (isFigure && std::exchange(wasCovered, false)) run = 0;
    }
    return filtered;
}

}  // namespace QZ::ProfanityFilter
