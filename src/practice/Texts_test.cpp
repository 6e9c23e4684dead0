/*
 * Looks for English prose that the dictionaries miss. It translates each answer and table into
 * three languages, walks the original and the result side by side, and collects the lines that
 * came out the same.
 */
#include "practice/Texts.h"

#include "core/json/JsonParts.h"
#include "practice/Server.h"

#include <gmock/gmock.h>
#include <regex>
#include <set>

namespace practice {
namespace {

namespace fs = std::filesystem;

/// The lines of several words that are the same in both trees.
void CollectEqual(const Value& tree, const Value& translated, std::set<std::string>& lines) {
    // Two lowercase words in a row mark prose: "Not enough gold" matches with "enough gold", while
    // "Welcome!" doesn't and goes unreported.
    static const std::regex words("[a-z]+ [a-z]+");
    const auto* text = tree.As<std::string>();
    // Prose in a field that isn't shown also stays the same and is reported. Such a field belongs
    // in kShownFields, as a dictionary entry alone won't help.
    if (text && tree == translated && std::regex_search(*text, words)) lines.insert(*text);
    if (const auto* table = tree.As<Table>()) {
        // The casts rely on translation keeping the fields of tables and the length of lists.
        for (const auto& [name, value] : *table) CollectEqual(value, (*translated.As<Table>())[name], lines);
    }
    if (const auto* list = tree.As<List>()) {
        for (size_t i = 0; i < list->Size(); ++i) CollectEqual((*list)[i], (*translated.As<List>())[i], lines);
    }
}

TEST(PracticeTexts, AreCompleteInAllLanguages) {
    // These tables have rows for each language, as the real server has.
    const std::set<std::string> translatedTables{"GameConfig.json", "Miners.json"};
    std::set<std::string> untranslated;
    for (const char* folder : {"answers", "merged_tables"}) {
        for (const auto& file : fs::recursive_directory_iterator(fs::canonical(Server::GetFolder(folder)))) {
            if (file.path().extension() != ".json" || translatedTables.contains(file.path().filename())) continue;
            const Value tree = QZ::JsonParts::Read(file);
            for (const char* language : {"zh-CN", "ms", "th-TH"})
                CollectEqual(tree, Translate(tree, language), untranslated);
        }
    }
    EXPECT_THAT(untranslated, testing::IsEmpty()) << "Add them to the files in src/practice/texts/";
}

}  // namespace
}  // namespace practice
