/*
 * Carries out the graph actions that show things on the HUD or limit what the player can touch. On
 * entry an action passes its settings to a HUD object or to shared input state and then finishes,
 * so the graph need not wait for the effect to end; only the dialog stays open until it is
 * answered. HUD objects are looked up at that moment, and if there is none the step is skipped but
 * the action still finishes. The UI block and the gameplay restriction outlast Finish and are
 * taken back in OnExit.
 */
#include "dungeon/actions/HudActions.h"

#include "characters/control/PlayerController.h"
#include "characters/input/SelectionLogic.h"
#include "content/texts/Localizer.h"
#include "core/json/Flag.h"
#include "dungeon/hud/modal/UIModalWindow.h"
#include "dungeon/hud/story/OpaqueScreenHUDLogic.h"
#include "dungeon/levels/GameInfoLogic.h"
#include "engine/base/Describe.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(CORVANE_ShowDialog, visualStyle, buttons, title, textToDisplay, onConfirm, onDecline, onCancel)
DESCRIBE_MEMBERS(CORVANE_ShowGeneralNotification, notificationText, displayTimeSeconds)
DESCRIBE_MEMBERS(CORVANE_DisplayDungeonNotification, textToDisplay, timeDisplayed)
DESCRIBE_MEMBERS(CORVANE_ShowRegularHUD, show)
DESCRIBE_MEMBERS(CORVANE_CreateHudElement, element)
DESCRIBE_MEMBERS(CORVANE_FadeOpaqueScreen, fadeAction, fadeTimeSeconds, autoSetPreferredUIAlpha)
DESCRIBE_MEMBERS(CORVANE_BlockUIInteraction)
DESCRIBE_MEMBERS(CORVANE_RestrictGameplayInteractions, interactWithEnemies, interactWithPlayers,
                 interactWithInteractables, interactWithGround)
DESCRIBE_MEMBERS(CORVANE_EnablePlayerSelectionControls, enable)

void CORVANE_ShowDialog::OnEnter() {
    UIModalModel model;
    model.visualStyle = visualStyle;
    // Gives a caption only to buttons whose flag is set, so buttons can name one or both of the
    // two below.
    const auto label = [&](eModalButtons button, const char* id) {
        if (QZ::Flag::IsSet(buttons, button)) model.buttons[button] = QZ::Localizer::GetString(id);
    };
    label(eModalButtons::Accept, "ID_DIALOG_BUTTON_OK");
    label(eModalButtons::Decline, "ID_DIALOG_BUTTON_DECLINE");
    model.textTitle = title;
    model.textBody = textToDisplay;
    // If the back key closed the window, the graph would wait for ever.
    model.canAutoBackstack = false;
    // Holds a Ref instead of a plain pointer, so that the callback can tell on the click whether
    // the action still exists.
    model.action = [action = Ref(this)](eModalButtons button) {
        // Closed here, since the action may have been destroyed with its level.
        if (auto* stack = UIStack::Instance()) stack->BackStack();
        if (action) action->OnAnswer(button);
    };
    // Without a window no answer can come, so the action ends here and fires none of its events.
    if (!model.CreateAndShow()) Finish();
}

void CORVANE_ShowDialog::OnAnswer(eModalButtons button) {
    // Finishes first, so the action is already done when the event moves the graph on. An answer
    // other than these three ends it without an event.
    Finish();
    if (button == eModalButtons::Accept) Fire(onConfirm);
    else if (button == eModalButtons::Decline) Fire(onDecline);
    else if (button == eModalButtons::Cancel) Fire(onCancel);
}

void CORVANE_ShowGeneralNotification::OnEnter() {
    if (auto* banner = GeneralNotificationHUDLogic::Instance()) banner->Show(notificationText, displayTimeSeconds);
    Finish();
}

void CORVANE_DisplayDungeonNotification::OnEnter() {
    constexpr float kFadeTime = 1;
    const auto lines = World::Get().GetAll<GameInfoLogic>();
    // Only the first info line shows the text; in a world without one it is dropped.
    if (!lines.empty()) {
        lines.front()->OnGameInfoChange(textToDisplay.Get(), timeDisplayed.Get(), kFadeTime);
    }
    Finish();
}

void CORVANE_ShowRegularHUD::OnEnter() {
    if (auto* ui = UIHierarchyHelper::Instance()) ui->ShowRegularHUD(show);
    Finish();
}

void CORVANE_CreateHudElement::OnEnter() {
    if (auto* ui = UIHierarchyHelper::Instance()) ui->CreateHUDElement(element);
    Finish();
}

void CORVANE_FadeOpaqueScreen::OnEnter() {
    // Comes before the fade, so the graph goes on while the screen is still changing, and also
    // when there is no screen.
    Finish();
    auto* screen = OpaqueScreenHUDLogic::Instance();
    if (!screen) return;
    if (fadeAction == eFadeAction::fadeToOpaque) screen->FadeToOpaque(fadeTimeSeconds, autoSetPreferredUIAlpha);
    else screen->FadeToTransparent(fadeTimeSeconds, autoSetPreferredUIAlpha);
}

void CORVANE_BlockUIInteraction::OnEnter() {
    constexpr float kLongest = 2;
    // The time limit ends the block even if the state stays active for longer. Finish does not
    // lift it.
    InputBlockerManager::Instance().Block(InputBlockReason::CORVANE_BLOCK_UI_INTERACTION, kLongest);
    Finish();
}

void CORVANE_BlockUIInteraction::OnExit() {
    // Must name the same reason as Block, so that blocks held for other reasons stay in place.
    InputBlockerManager::Instance().UnBlock(InputBlockReason::CORVANE_BLOCK_UI_INTERACTION);
}

void CORVANE_RestrictGameplayInteractions::OnEnter() {
    const auto maskOf = [](const GraphValue<bool>& allowed, std::string_view layer) {
        return allowed.Get() ? GetLayerMask({layer}) : 0;
    };
    // Has to be saved before the masks are overwritten. They are shared by the whole game, so
    // overlapping restrictions must end in reverse order, each putting back what it found.
    _oldMasks = {SelectionLogic::CharacterLayerMask(), SelectionLogic::GroundLayerMask()};
    // A kind that is not allowed adds 0. With only enemies and ground allowed, this mask holds
    // just the Enemy layer and the one below just Ground.
    SelectionLogic::CharacterLayerMask() = maskOf(interactWithEnemies, "Enemy") |
                                           maskOf(interactWithPlayers, "Player") |
                                           maskOf(interactWithInteractables, "Interactable");
    SelectionLogic::GroundLayerMask() = maskOf(interactWithGround, "Ground");
    Finish();
}

void CORVANE_RestrictGameplayInteractions::OnExit() {
    // The entry may have been skipped.
    if (!_oldMasks) return;
    SelectionLogic::CharacterLayerMask() = _oldMasks->character;
    SelectionLogic::GroundLayerMask() = _oldMasks->ground;
    // Forgets the masks, so another exit without an entry cannot bring back old values.
    _oldMasks.reset();
}

void CORVANE_EnablePlayerSelectionControls::OnEnter() {
    // Nothing is undone on exit: the choice lasts until something else changes it.
    if (enable) PlayerController::LocalPlayerEnableNavigation();
    else PlayerController::LocalPlayerDisableNavigation();
    Finish();
}

}  // namespace game
