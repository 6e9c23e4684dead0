#pragma once

#include "core/runtime/Action.h"
#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/screens/DungeonPageUI.h"

#include <memory>

namespace engine {
class ImageButton;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class AbilityComponent;
class CombatController;
class DungeonCarouselPanel;
class DungeonModel;
class InventoryComponent;
class SpiritInstance;
class UITextureAsync;

ENUM(eDungeonReadyMode, SinglePlayer = 0, MultiplayerHost, MultiplayerJoin)

/// A spirit slot of the ready screen: the ability that it gives, or a lock.
class DungeonReadySpiritUI : public Component {
    DESCRIBE(DungeonReadySpiritUI, Component)
public:
    Ref<UITextureAsync> abilityIcon;
    Ref<SceneObject> lockIcon;

    /// Without a path there is no icon.
    void SetSpiritAndAbility(const std::shared_ptr<SpiritInstance>& spirit, const std::string& texturePath);
    void SetLockIcon();
};

/// The last screen before a dungeon: shows the dungeon and the active spirits. Entering needs enough stamina and free
/// space for spirits.
class DungeonReadyUI : public DungeonPageUI {
    DESCRIBE(DungeonReadyUI, DungeonPageUI)
public:
    using eMode = eDungeonReadyMode;
    static constexpr const char* TemplatePath = "UI/UI_DungeonReady_Container";

    Ref<DungeonCarouselPanel> dungeonPanel;
    Ref<Label> dungeonObjectiveTitle;
    Ref<Label> dungeonObjectiveDescription;
    Ref<SceneObject> invitePartyButton;
    Ref<Label> invitePartyButtonLabel;
    Ref<SceneObject> enterDungeonButton;
    Ref<SceneObject> readyButton;
    Ref<Label> readyButtonLabel;
    Ref<SceneObject> backButton;
    Ref<SceneObject> dungeonReadySpiritIconPrefab;
    Ref<SceneObject> _friendListPrefab;

    // One for each spirit slot
    std::vector<Ref<SceneObject>> spiritTargets;
    std::vector<Ref<Label>> _levelRequiementsLabel;
    std::vector<Ref<Sprite>> _emptySpiritIcon;

    /// The parent of the slots, which slides when another spirit set is chosen.
    Ref<SceneObject> setsIconContrainer;
    Ref<Label> setIndexLabel;
    Ref<SceneObject> waitingMessage;
    Ref<ImageButton> inventoryButton;
    Ref<ImageButton> spiritsButton;
    Ref<ImageButton> relicsButton;

    /// Raised with the screen's object whenever it gets the focus.
    static QZ::Action<SceneObject&>& WillShowEvent();
    /// Raised behind the loading screen with the dungeon that the player enters. The code that runs the dungeon world
    /// must then load it.
    static QZ::Action<DungeonModel*>& EnterEvent();

    eMode Mode() const { return _mode; }
    void SetMode(eMode mode);
    /// Fills the screen; null shows no dungeon.
    void SetDungeonModel(DungeonModel* model);
    void ShowWaitingForHost(bool shouldShow);

    void OnEnterDungeon();
    /// For players who have joined a party: toggles the ready state that is sent to the host.
    void OnReady();
    void OnLeftArrowClick() { OnArrowClick(true); }
    void OnRightArrowClick() { OnArrowClick(false); }
    void OnInviteFriends();
    void OnInventoryClick() { OpenScreen("UI/UI_ManageItems"); }
    void OnSpiritsClick() { OpenScreen("UI/UI_ManageSpirits"); }
    void OnRelicsClick() { OpenScreen("UI/UI_RelicShop_Container"); }
    void OnExitButtonClicked() override;
    void OnPartyInfoUpdated(QZ::Lumox::Id leader, const PartyHandler::Members& members,
                            const PartyHandler::Invitees& invitees);
    bool CheckIfHasSpirit(int setIndex) const;

    void OnFocus() override;
    bool CanAutoBackstack() const override { return false; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static void OpenScreen(const char* path);
    void ConfigureForMode();
    void CreateSpiritIcons();
    void SetSpiritSets();
    /// The icon of the ability in a spirit slot; empty if there is none.
    std::string GetIconPath(size_t slot) const;
    void SetLevelRestriction();
    void ShowSetIndex();
    void OnArrowClick(bool isLeft);

    /// If the player can't enter, shows the reason and returns false.
    bool MayEnter();
    void ShowStaminaWarning(int maxStamina);
    void ShowSpiritWarning();
    void AskToStartWithoutOthers(int missingPlayers);
    static void StartDungeon(Ref<DungeonModel> dungeon);
    void TrackDungeonGate() const;

    std::vector<Ref<DungeonReadySpiritUI>> _spiritIcons;
    int _staminaCost = 0;
    Ref<DungeonModel> _dungeon;
    eMode _mode = eMode::SinglePlayer;
    Ref<InventoryComponent> _inventory;
    Ref<AbilityComponent> _ability;
    Ref<CombatController> _combat;
};

}  // namespace game
