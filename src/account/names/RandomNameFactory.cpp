/*
 * Loads a table of name parts for a language and draws names from it. The constructor loads the
 * common folder and then the language's own, and LoadStringsInternal builds a new table for each
 * file.
 */
#include "account/names/RandomNameFactory.h"

#include "content/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "shell/settings/UserData.h"

namespace game {

using namespace QZ;

RandomNameFactory& RandomNameFactory::Instance() {
    static Global<RandomNameFactory> instance;
    return *instance;
}

RandomNameFactory::RandomNameFactory() {
    LoadAllFromResources(UserData::Instance().Locale, true);
}

void RandomNameFactory::LoadAllFromResources(Language locale, bool loadCommon) {
    // The common folder must come first. Its table then remains only if the language's folder has
    // no files.
    if (loadCommon) LoadFolder("Name/common", locale);
    LoadFolder("Name/" + Localizer::GetLumoxNameCode(locale), locale);
}

std::string RandomNameFactory::ProposeName(bool isfemale) const {
    return Replace(RandomName(isfemale), "·", "");
}

void RandomNameFactory::LoadFolder(const std::string& folder, Language locale) {
    for (TextAsset* file : Assets::LoadAll<TextAsset>(folder)) {
        LoadStringsInternal(file->text, locale);
        // The table keeps its own strings, so the asset isn't needed after parsing.
        Assets::Unload(file);
    }
}

void RandomNameFactory::LoadStringsInternal(std::string_view text, Language locale) {
    // The locale alone selects the column layout, for common files too.
    const bool isChinese = locale == Language::ChineseSimplified || locale == Language::ChineseTraditional;
    if (isChinese) m_File = std::make_unique<ZH_CN_NameFile>();
    else m_File = std::make_unique<EN_NameFile>();
    m_File->Read(text);
}

}  // namespace game
