#pragma once

#include "core/runtime/Action.h"
#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/screens/DungeonPageUI.h"

namespace engine {
class Label;
}

namespace game {

class DungeonGroupModel;
class DungeonModel;
class UICarousel;

/// Lets the player choose a dungeon of a group.
class DungeonSelectorUI : public DungeonPageUI {
    DESCRIBE(DungeonSelectorUI, DungeonPageUI)
public:
    static constexpr const char* TemplatePath = "UI/UI_DungeonSelector_Container";

    Ref<SceneObject> backButton;
    Ref<SceneObject> invitePartyButton;
    Ref<Label> invitePartyButtonLabel;
    Ref<SceneObject> friendListPrefab;

    /// Raised with the screen's object whenever it gets the focus.
    static QZ::Action<SceneObject&>& WillShowEvent();
    /// The screen that was created last, or null.
    static DungeonSelectorUI* instance();

    /// Fills a new screen. Without a dungeon it shows the last one that the player has unlocked.
    void SetDungeon(DungeonGroupModel* model, DungeonModel* centeredDungeon);
    /// Opens the ready screen for the dungeon in the middle, unless it is locked or too small for the party.
    void SelectDungeon();
    void OnManageParty();
    void OnExitButtonClicked() override { _canAutoBackstack = true; }
    /// For PartyHandler::PartyInfoUpdatedEvent.
    void OnPartyInfoUpdated(QZ::Lumox::Id leader, const PartyHandler::Members& members,
                            const PartyHandler::Invitees& invitees);

    void OnFocus() override;
    bool CanAutoBackstack() const override { return _canAutoBackstack; }

    void OnCreated() override;

private:
    static DungeonModel* ChooseDungeon(const DungeonGroupModel& group);
    Task CenterOn(Ref<SceneObject> panel);

    Ref<UICarousel> _carousel;
    bool _canAutoBackstack = false;
};

}  // namespace game
