#include "content/texts/ProfanityFilter.h"

#include "content/texts/Localizer.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "engine/base/Utf16.h"
#include "engine/scene/SceneObject.h"
#include "service/Hooks.h"

#include <algorithm>
#include <vector>

namespace QZ::ProfanityFilter {

namespace {

/// In lower case.
struct Word {
    std::string text;
    std::string withoutBlanks;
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

void Cover(std::string& text, const std::string& word) {
    const std::string stars(Utf16Length(word), '*');
    std::string lower = ToLower(text);
    for (size_t start = 0; (start = lower.find(word, start)) != lower.npos; start += stars.size()) {
        text.replace(start, word.size(), stars);
        lower.replace(start, word.size(), stars);
    }
}

}  // namespace

void Init(std::string_view words) {
    for (const std::string& line : Split(Replace(words, "\r", "\n"), '\n')) {
        const std::string word = ToLower(line);
        const std::string withoutBlanks = Replace(word, " ", "");
        // Every text holds an empty word.
        if (!withoutBlanks.empty()) naughtyList->push_back({word, withoutBlanks});
    }
}

bool Test(std::string_view text) {
    const std::string lower = ToLower(text);
    return std::ranges::none_of(*naughtyList, [&](const Word& word) {
        return lower.find(word.text) != lower.npos || lower.find(word.withoutBlanks) != lower.npos;
    });
}

std::string Filter(std::string_view text) {
    std::string filtered(text);
    for (const Word& word : *naughtyList) Cover(filtered, word.text);
    return FilterContinueFigure(filtered, 5);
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
