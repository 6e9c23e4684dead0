/*
 * Builds the story's dialogues from the guide tables, where each row is one step. The first
 * accepted row of an id creates the dialogue with its full length, and then that row and the later
 * ones put their steps into it through AddStep. Each delivery starts again from nothing, while
 * shared pointers keep alive the dialogues that callers still hold.
 */
#include "gamedata/templates/world/DialogueTemplateManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "gamedata/schema/Guide.h"
#include "gamedata/templates/tables/TableReader.h"

#include <ranges>

namespace game {

// Nothing refers to this object by name; it is there to hand InitDialogueData to the table reader
// when it is constructed.
static const TableReader reader(Reader::DialogueTemplateManager, &DialogueTemplateManager::InitDialogueData);

/// No real dialogue is nearly as long. A row that announces more steps is damaged.
static constexpr int32_t maxSteps = 1000;

DialogueTemplateManager& DialogueTemplateManager::Instance() {
    static Global<DialogueTemplateManager> manager;
    return *manager;
}

void DialogueTemplateManager::InitDialogueData(const VQ::DataCache::ConditionGuide& tables) {
    // Cleared before the check below, so a delivery without dialogues removes the old ones. It
    // also means that steps go into newly made dialogues and not into those handed out earlier.
    dialogues = {};
    if (!tables.Dialogue()) return;
    for (const auto* row : *tables.Dialogue()) {
        const int32_t id = row->DialogueId();
        // The first row of a dialogue says how long it is.
        if (!dialogues.Find(id)) {
            // Lengths from 0 to 1000 pass. A refused row leaves no entry, so the next row with
            // this id is treated as the first. Once the dialogue exists, the step_num of later
            // rows no longer changes its length.
            if (row->StepNum() < 0 || row->StepNum() > maxSteps) {
                QZ::Debug::LogError("Dialogue {0} can't have {1} steps, so the row is left out", id, row->StepNum());
                continue;
            }
            DialogueData dialogue{.DialogueId = id};
            // This has to come before AddStep, which refuses numbers beyond the size of Steps.
            dialogue.Steps.resize(row->StepNum());
            dialogues.Set(id, std::make_shared<DialogueData>(std::move(dialogue)));
        }
        (*dialogues.Find(id))->AddStep(*row);
    }
}

std::shared_ptr<const DialogueData> DialogueTemplateManager::GetDialogueData(int32_t id) const {
    auto* found = dialogues.Find(id);
    return found ? *found : nullptr;
}

// Copies the pointers, not the dialogues, so the list stays usable after the next delivery but
// doesn't follow it.
Templates<DialogueData> DialogueTemplateManager::Dialogues() const {
    const auto all = std::views::values(dialogues);
    return {all.begin(), all.end()};
}

// Gives 10 dialogues of 5 steps, so 50 rows. Each row repeats step_num, as the length is taken
// from whichever row of a dialogue comes first.
List DialogueTemplateManager::TestData() {
    constexpr int kSteps = 5;
    List rows;
    for (int id = 10000; id < 10010; ++id) {
        for (int step = 1; step <= kSteps; ++step) {
            // Two speakers take turns, on the left and on the right.
            const bool isGuest = step % 2 == 0;
            // Odd steps are the host's on the left, even ones the guest's on the right. AddStep
            // would replace the stay_time of 3 with 600.
            rows.Add(Table{{"dialogue_id", id},
                           {"step_id", step},
                           {"icon_id", isGuest ? "Header_Guest" : "Header_Host"},
                           {"name", isGuest ? "Guest" : "Host"},
                           {"layout", isGuest ? 2 : 1},
                           {"context", Format("Line {0} of dialogue {1}.", step, id)},
                           {"shade", 0},
                           {"shake_time", 0},
                           {"stay_time", 3},
                           {"step_num", kSteps}});
        }
    }
    return rows;
}

}  // namespace game
