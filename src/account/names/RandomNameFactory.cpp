#include "account/names/RandomNameFactory.h"

#include "content/assets/Assets.h"
#include "content/texts/Languages.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Global.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "shell/settings/UserData.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace QZ;

RandomNameFactory::RandomNameFactory() {
    LoadAllFromResources(UserData::Instance().Locale, true);
}

RandomNameFactory& RandomNameFactory::Instance() {
    static Global<RandomNameFactory> factory;
    return *factory;
}

void RandomNameFactory::LoadAllFromResources(Language locale, bool loadCommon) {
    const auto load = [&](const std::string& folder) {
        for (const TextAsset* table : QZ::Assets::LoadAll<TextAsset>("Name/" + folder))
            LoadStringsInternal(table->text, locale);
    };
    if (loadCommon) load("common");
    load(Localizer::GetLumoxNameCode(locale));
}

void RandomNameFactory::LoadStringsInternal(std::string_view text, Language locale) {
    isChinese = locale == Language::ChineseSimplified || locale == Language::ChineseTraditional;
    rows.clear();
    bool isHeader = true;
    for (const std::string& line : Split(Replace(text, "\r\n", "\n"), '\n')) {
        if (line.empty() || std::exchange(isHeader, false)) continue;
        const auto fields = Split(line, ',');
        if (fields.size() < 5) break;
        rows.push_back({fields[1], fields[2], fields[3], fields[4]});
    }
}

std::string RandomNameFactory::RandomName(bool isfemale) const {
    if (rows.empty()) return "";
    return isChinese ? MakeChineseName(isfemale) : MakeLatinName();
}

std::string RandomNameFactory::MakeChineseName(bool isfemale) const {
    constexpr int kMostDraws = 50;
    const int count = static_cast<int>(rows.size());
    // Family names stand before all given names.
    const int families =
        static_cast<int>(std::ranges::count_if(rows, [](const Row& row) { return ParseInt32(row[0]) == 1; }));
    if (families == count) Debug::LogError("Index is Out of Name Array ={0}", count);

    std::string given;
    for (int draw = 0; draw < kMostDraws && families < count; ++draw) {
        const Row& row = rows[GetRandom().Range(families, count)];
        if (ParseInt32(row[3]) != (isfemale ? 2 : 1)) continue;
        given = row[1];
        break;
    }
    return families == 0 ? given : rows[GetRandom().Range(0, families)][1] + given;
}

std::string RandomNameFactory::MakeLatinName() const {
    const auto draw = [this](int column) { return rows[GetRandom().Range(0, static_cast<int>(rows.size()))][column]; };
    const int form = GetRandom().Range(0, 3);
    std::string core = draw(1);
    core += draw(2);
    if (form == 0) return draw(0) + core;
    return form == 1 ? core + "·" + draw(3) : core;
}

}  // namespace game
