#pragma once

#include "gamedata/templates/DialogueData.h"
#include "gamedata/templates/OrderedMap.h"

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

private:
    OrderedMap<int32_t, std::shared_ptr<DialogueData>> dialogues;
};

}  // namespace game
