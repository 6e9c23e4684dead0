#pragma once

#include "engine/base/Value.h"
#include "gamedata/templates/tables/OrderedMap.h"
#include "gamedata/templates/tables/Templates.h"
#include "gamedata/templates/world/DialogueData.h"

#include <memory>

namespace VQ::DataCache {
struct ConditionGuide;
}

namespace game {

/// The dialogues of the story.
class DialogueTemplateManager {
public:
    static DialogueTemplateManager& Instance();

    void InitDialogueData(const VQ::DataCache::ConditionGuide& tables);

    /// Null when there is none.
    std::shared_ptr<const DialogueData> GetDialogueData(int32_t id) const;
    /// All dialogues, in the order of the table.
    Templates<DialogueData> Dialogues() const;

    /// Rows of ten made-up dialogues, 10000 to 10009, as GuideTemplateManager reads them.
    static List TestData();

private:
    OrderedMap<int32_t, std::shared_ptr<DialogueData>> dialogues;
};

}  // namespace game
