#pragma once

#include "gamedata/templates/tables/JsonTable.h"

#include <cstdint>
#include <string>

namespace game {

/// A step of the guide that new players must follow.
struct GuideTemplate {
    DESCRIBE_RECORD(GuideTemplate)

    int32_t guide_id = 0;
    int32_t rollback_id = 0;
    int32_t next_id = 0;
    int32_t fore_id = 0;
    int32_t type = 0;
    std::string trigger_type;
    std::string excute_type;
    std::string view;
    std::string target_path;
    std::string parameter;
    int32_t level = 0;
    int32_t hall_level = 0;
    std::string campaignid;
    std::string task_id;
    std::string items;
    std::string town_id;
    std::string tips;
    int32_t tips_anchor = 0;
    int32_t shade = 0;
};

/// Something that is said in a dialogue.
struct DialogueTemplate {
    DESCRIBE_RECORD(DialogueTemplate)

    int32_t dialogue_id = 0;
    int32_t step_id = 0;
    int32_t step_num = 0;
    std::string icon;
    std::string name;
    int32_t layout = 0;
    std::string context;
    int32_t shade = 0;
    float camera_shake = 0;
    float stay_time = 0;
};

struct WordTemplate {
    DESCRIBE_RECORD(WordTemplate)

    int32_t id = 0;
    std::string context;
    int32_t type = 0;
};

/// Reads the guide's tables from a JSON document, for developers who work on them. The server's tables go to
/// GuideManager, DialogueTemplateManager and MessageTemplateManager instead.
class GuideTemplateManager {
public:
    static GuideTemplateManager& Instance();

    /// Reads the lists "guide", "dialogue" and "words", and stops with an error and false at the first that is missing.
    bool InitFromDataCache(const Value& tables);

    // These give null, with a warning, when there is none.
    std::shared_ptr<const GuideTemplate> GetGuide(int32_t id) const;
    /// Any one of the dialogue's steps.
    std::shared_ptr<const DialogueTemplate> GetDialogue(int32_t id) const;
    std::shared_ptr<const WordTemplate> GetWord(int32_t id) const;

private:
    JsonTable<GuideTemplate, &GuideTemplate::guide_id> guides;
    JsonTable<DialogueTemplate, &DialogueTemplate::dialogue_id> dialogues;
    JsonTable<WordTemplate> words;
};

}  // namespace game
