/*
 * Loads the shared text asset once and answers lookups from it. OnLoaded turns the list of pairs
 * into a map, which GetString then reads, so the list must be complete when the asset loads.
 */
#include "shell/util/text/GlobalStringData.h"

#include "content/assets/Assets.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Random.h"
#include "shell/util/text/StringUtils.h"

namespace game {

DESCRIBE_MEMBERS(GlobalStringData, loadingTips, actNames, inventoryFullText, generalStringPairs)

const GlobalStringData& GlobalStringData::Instance() {
    static Global<Ref<GlobalStringData>> instance;
    if (!*instance) *instance = QZ::Assets::Load<GlobalStringData>("Bundles/DataModels/GlobalStringData");
    return **instance;
}

void GlobalStringData::OnLoaded(AssetFile& file) {
    DataAsset::OnLoaded(file);
    for (const std::string& pair : generalStringPairs) {
        const size_t keyEnd = std::min(pair.find("||"), pair.size());
        // "a||b||c" gives the key "a" and the text "b"; anything after a second separator is
        // dropped. Without a separator the whole string is the key and the text is empty; the
        // limits keep substr within the string.
        const std::string rest = pair.substr(std::min(keyEnd + 2, pair.size()));
        // emplace leaves an existing key alone, so the first pair wins. Pairs without a key are
        // skipped.
        if (keyEnd > 0) _generalStringTable.emplace(pair.substr(0, keyEnd), rest.substr(0, rest.find("||")));
    }
}

std::string GlobalStringData::GetString(const std::string& key) const {
    const auto found = _generalStringTable.find(key);
    return found == _generalStringTable.end() ? "" : StringUtils::GetLocalized(found->second);
}

std::string GlobalStringData::GetRandomLoadingTip() const {
    if (loadingTips.empty()) return "";
    return loadingTips[GetRandom().Range(0, static_cast<int>(loadingTips.size()))];
}

}  // namespace game
