#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class TweenPosition;
}

namespace game {

class PixieLogicComponent;

ENUM(TickerState, opening = 0, open, openingToTempOpen, tempOpen, closing, closed, closingThenReopen)

/// The panel with the quest's objective, which slides in and out. While it is closed, its button has the guide pixie
/// say the objective and lead there.
class ObjectiveTickerHUDLogic : public Component {
    DESCRIBE(ObjectiveTickerHUDLogic, Component)
public:
    using TickerState = game::TickerState;

    /// The seconds for which the panel opens temporarily.
    float displayTime = 4;
    Ref<SceneObject> _background;
    Ref<SceneObject> _objectiveTickerLabelObj;
    Ref<SceneObject> _buttonQuestNotification;
    /// Slides the panel open, and in reverse closed.
    Ref<TweenPosition> tweenPosition;
    /// Shown while the pixie can lead to the objective.
    Ref<SceneObject> _footPrintObj;

    TickerState GetState() const { return _state; }
    void DoOpen();
    void OnQuestButtonClick();
    bool CheckIfLeadable() const;
    void InstructPixieToSayObjective();
    void InstructPixieToLeadPlayerToObjective();

    void OnStarted() override;
    void OnFrame() override;

private:
    void OnSlideEnded();
    void Slide(TickerState next, bool open);
    void Open();
    void ShowLeadable(bool leadable);
    static PixieLogicComponent* GetPixie();

    TickerState _state = TickerState::closed;
    double _OpenTime = 0;
    Ref<SceneObject> _leadableVfx;
};

}  // namespace game
