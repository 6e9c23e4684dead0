/*
 * Reads the guide tables' list of function announcements into an index by id, through a static
 * reader that registers InitFuncActivedData for this type of tables.
 */
#include "gamedata/templates/progress/FuncActivedTemplateManager.h"

#include "engine/base/Global.h"
#include "gamedata/schema/Guide.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

static const TableReader reader(Reader::FuncActivedTemplateManager, &FuncActivedTemplateManager::InitFuncActivedData);

static FuncActivedTemplate ParseFuncActived(const VQ::DataCache::FunctionsActivedInfo& row) {
    return {
        .id = row.Id(),
        .name = GetString(row.Name()),
        .level = row.Level(),
        .dialogue = GetString(row.Dialogue()),
        .describe = GetString(row.Describe()),
    };
}

FuncActivedTemplateManager& FuncActivedTemplateManager::Instance() {
    static Global<FuncActivedTemplateManager> manager;
    return *manager;
}

void FuncActivedTemplateManager::InitFuncActivedData(const VQ::DataCache::ConditionGuide& tables) {
    // ParseFuncActived turns each row into a template, and the member pointer names the field that
    // becomes its key in the index.
    notices.Read(tables.FunctionsActived(), ParseFuncActived, &FuncActivedTemplate::id,
                 "InitFuncActivedData: {0} exists");
}

}  // namespace game
