#pragma once

#include "core/runtime/Action.h"
#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/screens/DungeonCarouselPanel.h"
#include "dungeon/screens/DungeonPageUI.h"
#include "dungeon/social/DynamicEvents.h"

namespace game {

class DungeonGroupModel;

struct DungeonGroupCarouselPanelModel : CarouselPanelModel {
    using Events = std::vector<QZ::Lumox::DynamicEventEntryData>;

    DungeonGroupCarouselPanelModel(DungeonGroupModel* group, Events events)
        : dungeonGroupModel(group), eventData(std::move(events)) {}
    Ref<DungeonGroupModel> dungeonGroupModel;
    /// The events of all groups.
    Events eventData;
};

/// Shows a group of dungeons with today's events.
class DungeonGroupCarouselPanel : public SelectableCarouselPanel {
    DESCRIBE(DungeonGroupCarouselPanel, SelectableCarouselPanel)
public:
    Ref<Label> titleLabel;
    Ref<Label> subtitleLabel;
    Ref<Label> dateLabel;
    Ref<UITextureAsync> backgroundImageTex;

    game::DungeonGroupModel* DungeonGroupModel() const { return _dungeonGroupModel.Get(); }
    /// Takes a DungeonGroupCarouselPanelModel, or null for an empty page.
    void SetData(const std::shared_ptr<CarouselPanelModel>& data) override;

protected:
    SceneObject* GetSelector() const override;
    void Select() override;

private:
    void ShowEvent(const QZ::Lumox::DynamicEventEntryData& entry);

    Ref<game::DungeonGroupModel> _dungeonGroupModel;
};

/// Lets the player choose a group of dungeons. The code that opens it must fill its UICarousel with
/// DungeonGroupCarouselPanelModels.
class DungeonGroupSelectorUI : public DungeonPageUI {
    DESCRIBE(DungeonGroupSelectorUI, DungeonPageUI)
public:
    Ref<SceneObject> invitePartyButton;
    Ref<Label> invitePartyButtonLabel;
    Ref<SceneObject> _friendListPrefab;

    /// Raised with the screen's object whenever it gets the focus.
    static QZ::Action<SceneObject&>& WillShowEvent();
    /// The screen that was created last, or null.
    static DungeonGroupSelectorUI* instance();

    /// Opens the selector of the group's dungeons.
    void SelectGroup(DungeonGroupModel* dungeonGroup);
    void OnManageParty();
    void OnExitButtonClicked() override;
    /// For PartyHandler::PartyInfoUpdatedEvent.
    void OnPartyInfoUpdated(QZ::Lumox::Id leader, const PartyHandler::Members& members,
                            const PartyHandler::Invitees& invitees);

    void OnFocus() override;
    bool CanAutoBackstack() const override { return false; }

    void OnCreated() override;
};

}  // namespace game
