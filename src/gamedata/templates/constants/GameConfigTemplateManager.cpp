/*
 * Keeps the activity table in two forms, by id for single lookups and as a full list for the
 * screens, and requests the pictures of the banners to show. Each delivery of the table goes
 * through InitFromDataCache, which must fill the list before LoadPictures filters it. The pictures
 * live in a static map apart from the templates, so they stay when the table is read anew.
 */
#include "gamedata/templates/constants/GameConfigTemplateManager.h"

#include "content/bundles/Fetches.h"
#include "content/texts/Localizer.h"
#include "engine/base/Global.h"
#include "engine/stage/looks/Texture.h"
#include "gamedata/schema/GameConfig.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

static const TableReader reader(Reader::GameConfigTemplateManager, &GameConfigTemplateManager::InitFromDataCache);

static ActivityTemplate ParseActivity(const VQ::DataCache::Activity& row) {
    return {
        .id = GetString(row.Id()),
        .title = GetString(row.Title()),
        .describe = GetString(row.Describe()),
        .bg_res = GetString(row.BgRes()),
        .b_show = row.BShow(),
        .language = GetString(row.Language()),
        .time = GetString(row.Time()),
    };
}

GameConfigTemplateManager& GameConfigTemplateManager::Instance() {
    static Global<GameConfigTemplateManager> manager;
    return *manager;
}

std::map<std::string, Ref<Texture>>& GameConfigTemplateManager::ActivitySpirteList() {
    static Global<std::map<std::string, Ref<Texture>>> pictures;
    return *pictures;
}

void GameConfigTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionGameConfig& tables) {
    // When two rows have the id "1", the index keeps the later one and logs an error, while the
    // list below keeps both.
    bannersById.Read(tables.Activity(), ParseActivity, &ActivityTemplate::id, "InitGameConfigTbl: {0} exists");
    banners.Read(tables.Activity(), ParseActivity);
    LoadPictures();
}

/// Banners are made in these languages.
static std::string_view GetBannerLanguage() {
    switch (Localizer::Current()) {
        case Language::English: return "English";
        case Language::Malay: return "Malay";
        case Language::Thai: return "Thai";
        // Every other language gets these banners. The names must equal the table's language
        // column exactly, as the filter compares the texts.
        default: return "ChineseSimplified";
    }
}

Templates<ActivityTemplate> GameConfigTemplateManager::GetShowActivityList() const {
    const std::string_view language = GetBannerLanguage();
    return banners.FindAll([&](const auto& banner) { return banner.b_show == 1 && banner.language == language; });
}

std::shared_ptr<const ActivityTemplate> GameConfigTemplateManager::GetActivityTemplateById(
    const std::string& id) const {
    return bannersById.Get(id, "GetActivityTemplate: GetActivityTemplate not found, id = {0}");
}

// A picture enters the map only once it has arrived, so when all downloads failed, the next
// reading of the table tries again.
void GameConfigTemplateManager::LoadPictures() const {
    // Only the first banners are downloaded in advance. Screens download later ones when they show them.
    if (!ActivitySpirteList().empty()) return;
    for (const auto& banner : GetShowActivityList()) {
        if (banner->bg_res.empty()) continue;
        // The callback has its own copy of the address, because the download can end after this
        // function has returned and its list of banners is gone.
        VQ::AssetManager::RequestTexture2D(banner->bg_res, [address = banner->bg_res](Texture* picture) {
            if (picture) ActivitySpirteList()[address] = picture;
        });
    }
}

}  // namespace game
