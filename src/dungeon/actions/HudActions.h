#pragma once

#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/hud/story/GeneralNotificationHUDLogic.h"
#include "engine/graph/GraphAction.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

// Actions with which level graphs show something to the player or block input.

namespace game {

/// Asks the player a question, and finishes when it was answered.
class CORVANE_ShowDialog : public GraphAction {
    DESCRIBE(CORVANE_ShowDialog, GraphAction)
public:
    eModalVisualStyle visualStyle = eModalVisualStyle::GeneralDialogue;
    /// The buttons that get a caption.
    eModalButtons buttons = eModalButtons::Accept;
    std::string title;
    std::string textToDisplay;
    std::string onConfirm;
    std::string onDecline;
    std::string onCancel;

    void OnEnter() override;

private:
    void OnAnswer(eModalButtons button);
};

/// Shows a banner.
class CORVANE_ShowGeneralNotification : public GraphAction {
    DESCRIBE(CORVANE_ShowGeneralNotification, GraphAction)
public:
    std::string notificationText;
    float displayTimeSeconds = GeneralNotificationHUDLogic::StandardDisplayTime;

    void OnEnter() override;
};

/// Shows a text in the dungeon's info line.
class CORVANE_DisplayDungeonNotification : public GraphAction {
    DESCRIBE(CORVANE_DisplayDungeonNotification, GraphAction)
public:
    GraphValue<std::string> textToDisplay;
    /// In seconds.
    GraphValue<float> timeDisplayed;

    void OnEnter() override;
};

class CORVANE_ShowRegularHUD : public GraphAction {
    DESCRIBE(CORVANE_ShowRegularHUD, GraphAction)
public:
    bool show = true;

    void OnEnter() override;
};

class CORVANE_CreateHudElement : public GraphAction {
    DESCRIBE(CORVANE_CreateHudElement, GraphAction)
public:
    eHUDElement element = eHUDElement::QuestNotification;

    void OnEnter() override;
};

ENUM(eFadeAction, fadeToTransparent = 0, fadeToOpaque)

/// Darkens the whole screen, or brings it back.
class CORVANE_FadeOpaqueScreen : public GraphAction {
    DESCRIBE(CORVANE_FadeOpaqueScreen, GraphAction)
public:
    eFadeAction fadeAction = eFadeAction::fadeToOpaque;
    float fadeTimeSeconds = 1;
    /// Also fades the HUD out and in.
    bool autoSetPreferredUIAlpha = true;

    void OnEnter() override;
};

/// Blocks touches on the UI while the state is active, but for at most two seconds.
class CORVANE_BlockUIInteraction : public GraphAction {
    DESCRIBE(CORVANE_BlockUIInteraction, GraphAction)
public:
    void OnEnter() override;
    void OnExit() override;
};

/// While the state is active, only these can be tapped.
class CORVANE_RestrictGameplayInteractions : public GraphAction {
    DESCRIBE(CORVANE_RestrictGameplayInteractions, GraphAction)
public:
    GraphValue<bool> interactWithEnemies;
    GraphValue<bool> interactWithPlayers;
    GraphValue<bool> interactWithInteractables;
    GraphValue<bool> interactWithGround;

    void OnEnter() override;
    void OnExit() override;

private:
    /// Set while the state is active.
    struct Masks {
        uint32_t character = 0;
        uint32_t ground = 0;
    };
    std::optional<Masks> _oldMasks;
};

/// Switches walking by taps on or off.
class CORVANE_EnablePlayerSelectionControls : public GraphAction {
    DESCRIBE(CORVANE_EnablePlayerSelectionControls, GraphAction)
public:
    bool enable = true;

    void OnEnter() override;
};

}  // namespace game
