#pragma once

#include "core/runtime/Action.h"
#include "dungeon/overworld/PartyHandler.h"
#include "ui/framework/stack/CorvaneScreenUI.h"

namespace engine {
class Label;
}

namespace game {

class DungeonGroupModel;
class DungeonModel;
class ICarouselPanel;
class UICarousel;
class UITextureAsync;

/// Lets the player choose a dungeon of a group.
class DungeonSelectorUI : public CorvaneScreenUI {
    DESCRIBE(DungeonSelectorUI, CorvaneScreenUI)
public:
    static constexpr const char* TemplatePath = "UI/UI_DungeonSelector_Container";

    Ref<Label> questRegionName;
    Ref<Label> questDungeonGroupName;
    Ref<Label> eventDungeonGroupName;
    Ref<UITextureAsync> backgroundTexture;
    Ref<SceneObject> backButton;
    Ref<SceneObject> closeButton;
    Ref<SceneObject> questLabels;
    Ref<SceneObject> eventLabels;
    Ref<SceneObject> invitePartyButton;
    Ref<Label> invitePartyButtonLabel;
    Ref<SceneObject> friendListPrefab;

    /// Raised with the screen's object whenever it gets the focus.
    static QZ::Action<SceneObject&>& WillShowEvent();
    /// The one that was made last, or null.
    static DungeonSelectorUI* instance();

    /// Fills a new screen. Without a dungeon it shows the last one that the player has unlocked.
    void SetDungeon(DungeonGroupModel* model, DungeonModel* centeredDungeon);
    /// Opens the ready screen for the dungeon in the middle, unless it is locked or too small for the party.
    void SelectDungeon();
    void OnManageParty();
    void OnExitButtonClicked() { _canAutoBackstack = true; }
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
