/*
 * Runs the objective panel as a state machine around a single tween. Slide stores the state of the
 * movement and plays the tween forwards or in reverse; when the tween finishes, OnSlideEnded moves
 * on to the next state. A request that arrives during a slide is either remembered in the state or
 * ignored, so a running slide is completed first. Independently of the panel, each frame updates
 * the footprint and the glow that tell whether there is an objective to lead to.
 */
#include "dungeon/hud/story/ObjectiveTickerHUDLogic.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "content/assets/Assets.h"
#include "dungeon/cinematics/PixieLogicComponent.h"
#include "dungeon/quests/QuestManager.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/SoundEvents.h"
#include "ui/framework/stack/UIStack.h"
#include "ui/framework/widgets/UIBlinker.h"

namespace game {

DESCRIBE_MEMBERS(ObjectiveTickerHUDLogic, displayTime, _background, _objectiveTickerLabelObj, _buttonQuestNotification,
                 tweenPosition, _footPrintObj, DoOpen, OnQuestButtonClick)

void ObjectiveTickerHUDLogic::OnStarted() {
    for (const auto& part : {_objectiveTickerLabelObj, _buttonQuestNotification, _background}) {
        if (part) part->SetActive(true);
    }
    if (!tweenPosition) return;
    // The start of the tween is the closed position, which matches the initial state. The tween is
    // then disabled so that the panel doesn't move before Slide plays it.
    tweenPosition->ResetToBeginning();
    tweenPosition->SetEnabled(false);
    tweenPosition->onFinished.Add(this, &ObjectiveTickerHUDLogic::OnSlideEnded);
}

void ObjectiveTickerHUDLogic::Slide(TickerState next, bool open) {
    // OnSlideEnded learns only from the state which slide has ended, so the state is set before
    // the tween starts.
    _state = next;
    if (tweenPosition) tweenPosition->Play(open);
}

void ObjectiveTickerHUDLogic::Open() {
    // Without a tween no finish would be reported and the opening state would never be left, so
    // the panel counts as closed.
    if (!tweenPosition) {
        _state = TickerState::closed;
        return;
    }
    auto* label = _objectiveTickerLabelObj ? _objectiveTickerLabelObj->Get<Label>() : nullptr;
    // This class sets the text only here, before the slide, so a panel that is already open keeps
    // its text until it is opened again.
    if (label) label->SetText(QuestManager::Instance().GetCurrentObjectiveText());
    Slide(TickerState::opening, true);
    if (auto* blinker = GetSceneObject().GetBelow<UIBlinker>()) blinker->Blink(3, 1);
}

void ObjectiveTickerHUDLogic::DoOpen() {
    if (_state == TickerState::tempOpen) _OpenTime = GetClock().time;
    // A panel that is sliding shut isn't turned round. The state notes the request, and
    // OnSlideEnded opens the panel again after the slide; repeated calls in between change
    // nothing.
    if (_state == TickerState::closing) _state = TickerState::closingThenReopen;
    if (_state == TickerState::closed) Open();
}

void ObjectiveTickerHUDLogic::OnQuestButtonClick() {
    // A click closes an open panel and does nothing during a slide. Only when the panel is fully
    // closed does it go on to the pixie.
    if (_state == TickerState::open || _state == TickerState::tempOpen) return Slide(TickerState::closing, false);
    if (_state != TickerState::closed) return;
    CorvaneAudio::PostEvent(eSoundEvent::SFX_UI_Pix_IconClick);
    InstructPixieToSayObjective();
    InstructPixieToLeadPlayerToObjective();
}

void ObjectiveTickerHUDLogic::OnSlideEnded() {
    switch (_state) {
        case TickerState::opening: _state = TickerState::open; break;
        case TickerState::openingToTempOpen:
            _state = TickerState::tempOpen;
            _OpenTime = GetClock().time;
            break;
        case TickerState::closing: _state = TickerState::closed; break;
        // Open sets the next state itself, so the closed state is skipped here.
        case TickerState::closingThenReopen: Open(); break;
        default: break;
    }
}

void ObjectiveTickerHUDLogic::OnFrame() {
    if (_state == TickerState::tempOpen && GetClock().time - _OpenTime > displayTime)
        Slide(TickerState::closing, false);
    ShowLeadable(CheckIfLeadable());
}

// Called every frame, so repeated calls with the same value must be harmless: an existing glow is
// kept, and a new one is made only if there is none.
void ObjectiveTickerHUDLogic::ShowLeadable(bool leadable) {
    if (_footPrintObj) _footPrintObj->SetActive(leadable);
    if (!leadable) {
        if (_leadableVfx) Destroy(_leadableVfx.Get());
        return;
    }
    // If the UI stack isn't there yet, nothing is stored, so the next frame tries again.
    if (_leadableVfx || !_buttonQuestNotification || !UIStack::Instance()) return;
    constexpr float kEffectScale = 768;
    const auto* glow = QZ::Assets::Load<SceneObject>("Bundles/VFX/FX_ultimateButton_Full");
    if (!glow) return;
    _leadableVfx = &UIStack::AddVFX(*_buttonQuestNotification, *glow);
    _leadableVfx->SetLocalScale(Vec3(kEffectScale));
}

bool ObjectiveTickerHUDLogic::CheckIfLeadable() const {
    return QuestManager::Instance().GetCurrentObjectiveLocation() != nullptr;
}

// Null if there is no local player, no pixie, or no logic component on it; callers must check.
PixieLogicComponent* ObjectiveTickerHUDLogic::GetPixie() {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    const SceneObject* pixie = player ? player->Pixie() : nullptr;
    return pixie ? pixie->Get<PixieLogicComponent>() : nullptr;
}

void ObjectiveTickerHUDLogic::InstructPixieToSayObjective() {
    if (PixieLogicComponent* pixie = GetPixie()) pixie->SayObjective();
}

void ObjectiveTickerHUDLogic::InstructPixieToLeadPlayerToObjective() {
    PixieLogicComponent* pixie = GetPixie();
    SceneObject* target = QuestManager::Instance().GetCurrentObjectiveLocation();
    // An objective without a location can still be spoken, but there is nowhere to lead the
    // player.
    if (pixie && target) pixie->DoLeadingMode(target);
}

}  // namespace game
