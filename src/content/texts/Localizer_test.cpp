/*
 * Covers the parsing of string files, the fallback between languages, the filling of texts, and
 * the writing of numbers, times and names by language. Some tests feed entries straight into the
 * Localizer, others package small files in a folder of their own, and a few use the client's real
 * texts. Many set the current language or the shown ids directly, as these are shared state that
 * the functions read.
 */
#include "content/texts/Localizer.h"

#include "content/texts/Formats.h"
#include "content/texts/Languages.h"
#include "engine/assets/Resources.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Machine.h"
#include "engine/testing/SceneTest.h"
#include "service/Response.h"

namespace QZ {
namespace {

using namespace Localizer;

class LocalizerTest : public SceneTest {
protected:
    /// Makes a string file in the packaged folder "Languages".
    void Package(const std::string& name, std::string_view text) { WriteFile(folder / "Languages" / name, text); }
    /// Loads a language, as at the start and when the player chooses one.
    void Load(Language language) {
        AddAssetFolder(folder);
        LoadAllFromResources(language, true);
    }

    // Lies apart from GetFolders().packaged, so that the small files here don't mix with the
    // client's texts that other tests load.
    const std::filesystem::path folder = GetFolders().cache / "packaged";
};

TEST_F(LocalizerTest, ReadsTheEntriesOfStringFiles) {
    // Each row is a file's content and what ID_A then gives. The rows with "MS_ID_A" are either
    // unfinished or not entries at all: in the last one, the first line has no comma and the
    // second doesn't begin with "ID_".
    const std::pair<std::string, std::string> cases[] = {
        {"ID_A,text", "text"},
        {"ID_A, a,b,c ", " a,b,c "},
        {"ID_A,Hi,\\nthere\\tyou\tall", "Hi,\nthere\tyou\tall"},
        {"ID_A|TRANSLATED,x\r\nnext", "x"},
        {"ID_A,old\nID_A,new", "new"},
        {"ID_A,", ""},
        {"ID_A|placeholder,x", "MS_ID_A"},
        {"ID_A|For_Translation,x", "MS_ID_A"},
        {"ID_A,old\nID_A|Placeholder,new", "MS_ID_A"},
        {"#ID_A,x", "MS_ID_A"},
        {" ID_A,x", "MS_ID_A"},
        {"ID_A\n,x", "MS_ID_A"},
    };
    for (const auto& [file, text] : cases) {
        // Without this, a row that expects "MS_ID_A" would find the text of the row before.
        Clear();
        LoadStringsInternal(file);
        EXPECT_EQ(GetString("ID_A"), text) << file;
    }
    EXPECT_EQ(GetString(""), "MS_NULL");
    // Just the empty id counts as an error; the missing ones in the rows above are only warnings.
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("empty or null string id"));
}

TEST_F(LocalizerTest, LeavesOutWhatHasNoKnownStatus) {
    LoadStringsInternal("ID_A,a\nID_B|Done,b\nID_C,c");
    // One bad line doesn't stop the reading: ID_C behind it still arrives.
    EXPECT_TRUE(HasString("ID_A") && !HasString("ID_B") && HasString("ID_C"));
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("ID_B is left out: there is no status Done"));
}

TEST_F(LocalizerTest, FillsTextsWithArgumentsAndOtherTexts) {
    LoadStringsInternal("ID_GOLD,gold\nID_LEFT,{0:N2} left\nID_TWO,{1} {{of}} {0}\nID_BROKEN,{0");
    EXPECT_EQ(Localizer::Format("ID_LEFT", 5), "5 left");
    EXPECT_EQ(Localizer::Format("ID_LEFT", "ID_GOLD"), "gold left");
    // The places are filled by number, not by order, and doubled braces become single ones.
    EXPECT_EQ(Localizer::Format("ID_TWO", Value(), true), "True {of} null");
    // The text needs a second argument, and the next one never closes its brace. Both fail to
    // format and show the bare id, whereas an absent text formats well as "MS_ID_NONE", having no
    // places.
    EXPECT_EQ(Localizer::Format("ID_TWO", 1), "ID_TWO");
    EXPECT_EQ(Localizer::Format("ID_BROKEN", 1), "ID_BROKEN");
    EXPECT_EQ(Localizer::Format("ID_NONE", 1), "MS_ID_NONE");
    LoadStringsInternal("ID_BEHIND, Shard\nID_AROUND,Serpihan {0}");
    // A tail without a place is put behind the name, while one with "{0}" decides itself where the
    // name goes.
    EXPECT_EQ(AddTail("Kaida", "ID_BEHIND"), "Kaida Shard");
    EXPECT_EQ(AddTail("Kaida", "ID_AROUND"), "Serpihan Kaida");
    // Set last, since every lookup from here on gives ids.
    ShowStringIds() = true;
    EXPECT_EQ(Localizer::Format("ID_LEFT", 5), "ID_LEFT");
}

TEST_F(LocalizerTest, ShowsInEnglishWhatALanguageLacks) {
    Package("common/names.txt", "ID_NAME,Mira");
    Package("en/menu.txt", "ID_HELLO,Hello\nID_BYE,Bye");
    Package("zh-CN/menu.txt", "ID_HELLO,你好\nID_BYE,再见\nID_BUY,买");
    Package("ms/menu.txt", "ID_HELLO,Helo");
    const auto read = [] { return GetString("ID_HELLO") + GetString("ID_BYE") + GetString("ID_NAME"); };
    Load(Language::Malay);
    // Each part has another source: "Helo" is Malay, "Bye" English and "Mira" from the common
    // folder.
    EXPECT_EQ(read(), "HeloByeMira");
    Load(Language::ChineseSimplified);
    EXPECT_EQ(read(), "你好再见Mira");
    Load(Language::Thai);
    // Thai has no folder. The English files are read again and replace the Chinese texts, but
    // ID_BUY isn't in them and so stays Chinese.
    EXPECT_EQ(read(), "HelloByeMira");
    EXPECT_EQ(GetString("ID_BUY"), "买") << "better than nothing";
}

TEST_F(LocalizerTest, SwitchesLanguagesAndFallsBackToTheLastOne) {
    // The "?" must never show: it would if the common folder were read after the English one.
    Package("common/names.txt", "ID_NAME,Mira\nID_HELLO,?");
    Package("en/menu.txt", "ID_HELLO,Hello\nID_BYE,Bye");
    Package("zh-CN/menu.txt", "ID_HELLO,你好");
    Package("zh-CN/shop.txt", "ID_BUY,买");

    Load(Language::English);
    EXPECT_EQ(GetString("ID_HELLO") + GetString("ID_BYE") + GetString("ID_NAME"), "HelloByeMira");
    EXPECT_EQ(GetString("ID_BUY"), "MS_ID_BUY");
    Load(Language::ChineseSimplified);
    EXPECT_EQ(Current(), Language::ChineseSimplified);
    EXPECT_EQ(GetString("ID_HELLO") + GetString("ID_BYE") + GetString("ID_BUY"), "你好Bye买");
    // Reads a single file over the Chinese texts, so ID_HELLO turns English again.
    EXPECT_TRUE(Localizer::LoadStrings(Language::English, "menu"));
    EXPECT_EQ(GetString("ID_HELLO"), "Hello");
    EXPECT_FALSE(Localizer::LoadStrings(Language::Thai, "menu"));
}

TEST_F(LocalizerTest, HasTheTextsOfTheClientInTwoLanguages) {
    AddAssetFolder(GetFolders().packaged);
    LoadAllFromResources(Language::English, true);
    // 90061 is 86400 + 3600 + 60 + 1, which is one of each unit and so tests all the singular
    // forms.
    EXPECT_EQ(FormatDuration(90061, true), "1 day 1 hour 1 minute 1 second");
    Lumox::Response failed(nullptr);
    failed.error = "ID_LUMOX_NETWORK_ERROR";
    EXPECT_EQ(failed.localizedError(), "The connection was lost. Please sign in again.");
    LoadAllFromResources(Language::ChineseSimplified, true);
    // The Chinese texts have no blanks between the units, so the spacing must come from the texts
    // and not from the code.
    EXPECT_EQ(FormatDuration(90061, true), "1天1小时1分钟1秒");
}

TEST_F(LocalizerTest, WritesNumbersAndTimes) {
    EXPECT_EQ(Localizer::FormatNumber(-1234567), "-1 234 567");
    EXPECT_EQ(Localizer::FormatNumber(0), "0");
    // Numbers with a fraction follow the current language. The flag cuts the fraction off without
    // rounding: 1234.56 gives 1,234 and not 1,235.
    EXPECT_EQ(Localizer::FormatNumber(1234.56f, false), "1,234.56");
    EXPECT_EQ(Localizer::FormatNumber(1234.56f, true), "1,234");
    Current() = Language::German;
    EXPECT_EQ(Localizer::FormatNumber(1234.56f, false), "1.234,56");
    EXPECT_EQ(Localizer::FormatNumber(1234.56f, true), "1.234");

    // 3725 seconds are 1 hour, 2 minutes and 5 seconds. Minutes get a leading zero only behind
    // hours, so 125 seconds give "2:05", or "2" without the seconds.
    EXPECT_EQ(FormatTime(3725, true) + " " + FormatTime(3725, false), "1:02:05 1:02");
    EXPECT_EQ(FormatTime(125, true) + " " + FormatTime(125, false), "2:05 2");
}

TEST_F(LocalizerTest, SortsAsTheLanguageDoes) {
    const auto sort = [](Language language) {
        Current() = language;
        std::vector<std::string> names{"张三", "bob", "Émile", "阿宝", "", "Zoe", "Adam", "李四", "adam"};
        std::ranges::sort(names, [](const auto& a, const auto& b) { return Localizer::Compare(a, b) < 0; });
        std::string sorted;
        // The blank behind each name makes the empty one visible: it sorts first and leaves the
        // blank at the start of the expected texts.
        for (const std::string& name : names) sorted += name + " ";
        return sorted;
    };
    // In English the Chinese names come last, here in the order of their code points. In Chinese
    // they come first and follow their pronunciation: a, li, zhang.
    EXPECT_EQ(sort(Language::English), " adam Adam bob Émile Zoe 张三 李四 阿宝 ");
    EXPECT_EQ(sort(Language::ChineseSimplified), " 阿宝 李四 张三 adam Adam bob Émile Zoe ");
}

TEST_F(LocalizerTest, WritesDurations) {
    for (const char* unit : {"DAY", "HOUR", "MINUTE", "SECOND"}) {
        const std::string id = "ID_LUMOX_DURATION_FORMAT_" + std::string(unit);
        // Makes a singular and a plural for each unit, such as "{0}D " and "{0}Ds ". The blank at
        // the end separates the units, and the expected texts show that the last one is trimmed.
        LoadStringsInternal(id + ",{0}" + unit[0] + " \n" + id + "S,{0}" + unit[0] + "s ");
    }
    // Seconds are left out without the flag only if there is a larger unit: 61 gives "1M", but 59
    // still gives "59Ss". Zero and negative durations give an empty text.
    const std::tuple<int, bool, std::string> cases[] = {
        {0, true, ""},          {-5, true, ""},
        {59, false, "59Ss"},    {60, false, "1M"},
        {61, false, "1M"},      {61, true, "1M 1S"},
        {3660, false, "1H 1M"}, {86400, true, "1D"},
        {172800, false, "2Ds"}, {90061, true, "1D 1H 1M 1S"},
    };
    for (const auto& [seconds, showSeconds, text] : cases) EXPECT_EQ(FormatDuration(seconds, showSeconds), text);
}

TEST_F(LocalizerTest, WritesHowLongAgoAMomentWas) {
    AddAssetFolder(GetFolders().packaged);
    LoadAllFromResources(Language::English, true);
    const int day = 24 * 60 * 60;
    // Units are cut, not rounded: 7199 is one second short of two hours and gives one. A moment in
    // the future counts as one second ago, and from 60 days on a date is shown. That literal date
    // needs a test clock that stands at a fixed time.
    const std::pair<int, std::string> cases[] = {
        {-100, "1 second ago"},  {59, "59 seconds ago"},  {60, "1 minute ago"},      {7199, "1 hour ago"},
        {6 * day, "6 days ago"}, {8 * day, "1 week ago"}, {59 * day, "1 month ago"}, {60 * day, "2025-11-02"},
    };
    const int64_t now = DateTime::UtcNow().ToUnixSeconds();
    for (const auto& [seconds, text] : cases) EXPECT_EQ(FormatPassedDuration(now - seconds), text);
}

TEST_F(LocalizerTest, KnowsHowOthersCallTheLanguages) {
    EXPECT_EQ(GetLumoxLanguageCode(Language::ChineseTraditional), "zh-TW");
    EXPECT_EQ(GetLumoxNameCode(Language::ChineseTraditional), "zh-CN");
    EXPECT_EQ(GetCountryCode(Country::Unknown), "UNKNOWN");
    std::string cultures;
    // Goes through the enum in its order, so a new or moved language changes the expected text.
    // Those without a culture leave just their blank, as at the start and the end.
    for (const auto& member : NamesOf(Language()).Members())
        cultures += GetCultureCode(static_cast<Language>(member.value)) + " ";
    EXPECT_EQ(cultures, " en-US fr-FR it-IT de-DE es-ES pt-PT ru-RU ko-KR zh-CN zh-TW ja-JP tr-TR th-TH   ");
}

TEST_F(LocalizerTest, TakesTheDevicesLanguageWhenItCan) {
    // "ms_MY" falls back to English in the first function, which doesn't know Malay; only the
    // second one reports it.
    const std::tuple<std::string, Language, Language> cases[] = {
        {"zh_TW", Language::ChineseSimplified, Language::Unknown},
        {"th_TH", Language::Thai, Language::Unknown},
        {"ms_MY", Language::English, Language::Malay},
        {"", Language::English, Language::Unknown},
    };
    for (const auto& [locale, usual, android] : cases) {
        GetMachine().locale = locale;
        EXPECT_EQ(GetSystemDefaultLanguage(Language::English), usual) << locale;
        EXPECT_EQ(GetLanguageByAndroid(), android) << locale;
    }
}

}  // namespace
}  // namespace QZ
