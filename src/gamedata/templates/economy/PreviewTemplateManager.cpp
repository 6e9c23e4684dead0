/*
 * Reads previews, each an id with a list of items kept as JSON text in one column, and finds them
 * by id. A preview whose text is unusable still gets its entry, just without items, so looking it
 * up doesn't give null.
 */
#include "gamedata/templates/economy/PreviewTemplateManager.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Global.h"
#include "gamedata/schema/Guide.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

static const TableReader reader(Reader::PreviewTemplateManager, &PreviewTemplateManager::InitFromDataCache);

static PreviewTemplate ParsePreview(const VQ::DataCache::PreviewInfo& row) {
    PreviewTemplate preview{.id = row.Id()};
    const std::string text = GetString(row.Data());
    if (text.empty()) return preview;
    const Value data = JSON::ParseOrNone(text, "a preview");
    // Valid JSON that isn't a list, such as a single object, is refused like broken text.
    const auto* items = data.As<List>();
    if (!items) {
        Debug::LogError("Preview is illegal {0}", row.Id());
        return preview;
    }
    for (const Value& item : *items)
        preview.items.push_back({Dot::Integer("d", item, 0), Dot::String("t", item, ""), Dot::Integer("n", item, 1)});
    return preview;
}

PreviewTemplateManager& PreviewTemplateManager::Instance() {
    static Global<PreviewTemplateManager> manager;
    return *manager;
}

void PreviewTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionGuide& tables) {
    previews.Read(tables.Preview(), ParsePreview, &PreviewTemplate::id, "InitPreviewTbl: {0} exists");
}

std::shared_ptr<const PreviewTemplate> PreviewTemplateManager::GetPreview(int32_t id) const {
    return previews.Get(id, "GetPreview: preview not found, id = {0}");
}

}  // namespace game
