#pragma once

#include "engine/base/Object.h"
#include "gamedata/templates/tables/TemplateIndex.h"
#include "gamedata/templates/tables/TemplateList.h"

#include <cstdint>
#include <map>
#include <string>

namespace VQ::DataCache {
struct ConditionGameConfig;
}

namespace engine {
class Texture;
}

namespace game {

/// A banner in one language.
struct ActivityTemplate {
    std::string id;
    std::string title;
    std::string describe;
    /// The picture's URL.
    std::string bg_res;
    /// 1 for yes.
    int32_t b_show = 0;
    std::string language;
    std::string time;
};

/// The banners of current activities, and their pictures.
class GameConfigTemplateManager {
public:
    static GameConfigTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionGameConfig& tables);

    /// The banners to show now, in the player's language.
    Templates<ActivityTemplate> GetShowActivityList() const;
    const Templates<ActivityTemplate>& GetAllActivityList() const { return banners.GetAll(); }
    /// Null, with a warning, when there is none.
    std::shared_ptr<const ActivityTemplate> GetActivityTemplateById(const std::string& id) const;

    /// The downloaded pictures by their URLs. A screen that needs another one downloads it and adds it here.
    static std::map<std::string, Ref<Texture>>& ActivitySpirteList();

private:
    void LoadPictures() const;

    TemplateIndex<std::string, ActivityTemplate> bannersById;
    /// All rows, also several with the same id.
    TemplateList<ActivityTemplate> banners;
};

}  // namespace game
