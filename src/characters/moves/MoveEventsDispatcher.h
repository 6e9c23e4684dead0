#pragma once

#include "characters/moves/MoveController.h"

namespace game {

/// Fires the events of the current move while its animation plays: each calls the described methods of its function
/// name on all components of the character, in the last frame before it is due.
///
/// Regular events are skipped when the animator's time jumps. Required ones fire even then.
class MoveEventsDispatcher : public Component {
    DESCRIBE(MoveEventsDispatcher, Component)
public:
    MoveEditor::Move* GetMove() const { return currentMove.Get(); }
    void SetMove(MoveEditor::Move* move, float startingFrame);
    /// A second cross-fade is ignored until the animator has reached the state of the first.
    void OnCrossFade(MoveEditor::Move* move, float normalizedTime);

    void OnFrame() override;

private:
    struct MoveEventUpdateList {
        /// Belongs to the current move.
        std::vector<MoveEditor::MoveEvent>* moveArray = nullptr;
        float lastUpdatedFrame = 0;
        size_t currentEventIndex = 0;

        void Reset(std::vector<MoveEditor::MoveEvent>* moveArr, float startingFrame) {
            *this = {moveArr, startingFrame};
        }
    };

    MoveController& Controller();
    /// Fires the events from one frame to another. False when a receiver has made another move current.
    bool UpdateEventArray(MoveEventUpdateList& list, float start, float next);
    /// False when a receiver has made another move current.
    bool TryTrigger(MoveEditor::MoveEvent& event);

    Ref<MoveController> moveController;
    Ref<MoveEditor::Move> currentMove;
    MoveEventUpdateList requiredEvents;
    MoveEventUpdateList regularEvents;
    /// The number of SetMove calls, from which a running scan detects that its list was replaced.
    unsigned moveChanges = 0;
    bool isCrossFading = false;
};

}  // namespace game
