/*
 * Fills three tables, for guide steps, dialogues and words, from one JSON value and looks up their
 * entries by id. InitFromDataCache has to run first, and it reads the tables in a fixed order. The
 * member lists below connect the fields of the records with the keys of the document.
 */
#include "gamedata/templates/progress/GuideTemplateManager.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

// These names are also the keys in the document, so a member such as excute_type can't be
// respelled without changing the data too.
DESCRIBE_MEMBERS(GuideTemplate, guide_id, rollback_id, next_id, fore_id, type, trigger_type, excute_type, view,
                 target_path, parameter, level, hall_level, campaignid, task_id, items, town_id, tips, tips_anchor,
                 shade)
DESCRIBE_MEMBERS(DialogueTemplate, dialogue_id, step_id, step_num, icon, name, layout, context, shade, camera_shake,
                 stay_time)
DESCRIBE_MEMBERS(WordTemplate, id, context, type)

GuideTemplateManager& GuideTemplateManager::Instance() {
    static Global<GuideTemplateManager> manager;
    return *manager;
}

bool GuideTemplateManager::InitFromDataCache(const Value& tables) {
    if (!tables) {
        QZ::Debug::LogError("InitFromDataCache: tbls is null");
        return false;
    }
    // The order matters, since && stops at the first failure and nothing is undone. If "dialogue"
    // is missing, the guides just read stay and the words aren't touched.
    return guides.Read(tables, "guide", "InitGuideTbl: guide tbl is null",
                       "InitFromDataCache: init guide table failed") &&
           dialogues.Read(tables, "dialogue", "InitDialogue: dialogue tbl is null",
                          "InitFromDataCache: init dialogue table failed") &&
           words.Read(tables, "words", "InitWordTbl: word tbl is null", "InitFromDataCache: init word table failed");
}

std::shared_ptr<const GuideTemplate> GuideTemplateManager::GetGuide(int32_t id) const {
    return guides.Get(id, "GetGuide: guide not found, guide_id = {0}");
}

std::shared_ptr<const DialogueTemplate> GuideTemplateManager::GetDialogue(int32_t id) const {
    return dialogues.Get(id, "GetDialogue: dialogue not found, dialogue_id = {0}");
}

std::shared_ptr<const WordTemplate> GuideTemplateManager::GetWord(int32_t id) const {
    return words.Get(id, "GetWord: word not found, word_id = {0}");
}

}  // namespace game
