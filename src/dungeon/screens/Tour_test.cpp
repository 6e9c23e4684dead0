/*
 * Opens the dungeon screens and windows in chosen states, with one tour for each state. Most tours
 * go through Place, which sets up the hero, loads a template and returns a component that the tour
 * then fills with data. Others build a modal model and show it. Where a tour needs parts inside a
 * screen, it calls Settle before it looks for them.
 */
#include "ui/testing/Tour.h"

#include "dungeon/hud/modal/UIModalAbilityModel.h"
#include "dungeon/hud/story/CinematicHUDLogic.h"
#include "dungeon/hud/story/GeneralNotificationHUDLogic.h"
#include "dungeon/hud/story/ScrollingTextHUDLogic.h"
#include "dungeon/levels/GameInfoLogic.h"
#include "dungeon/overworld/MultiplayerSession.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/records/ProfileManager.h"
#include "dungeon/screens/BagScreens.h"
#include "dungeon/screens/DungeonEnterUIController.h"
#include "dungeon/screens/DungeonGroupSelectorUI.h"
#include "dungeon/screens/DungeonLeaderboardUI.h"
#include "dungeon/screens/DungeonReadyUI.h"
#include "dungeon/screens/DungeonSelectorUI.h"
#include "dungeon/screens/FriendsListUIController.h"
#include "dungeon/screens/testing/DungeonHero.h"
#include "dungeon/social/FriendsListHandler.h"
#include "engine/assets/Resources.h"
#include "engine/graph/StateMachine.h"
#include "engine/ui/controls/TextInput.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/LevelEvents.h"
#include "shell/events/StoryEvents.h"

namespace game {
namespace {

/// Places a screen as the dungeons do.
template <class T>
T& Place(const std::string& path) {
    // Comes first because it also adds the folders of test assets. It keeps an existing hero, so a
    // tour can change the hero's records before it calls Place.
    PlayDungeonHero();
    // The path must name a template that has a T on its top object. Tours that need nothing
    // special from the screen ask for a plain Component.
    return *UIHierarchyHelper::Instance()->LoadAndPlace(path, eUIType::None)->Get<T>();
}

// The name must be in the catalog if the caller goes on to pick a dungeon from the group, as
// OpenReadyScreen does.
DungeonGroupModel* FindGroup(const char* name) {
    return DungeonGroupCatalog::Instance().GetModel(name);
}

void OpenReadyScreen(DungeonReadyUI::eMode mode) {
    auto& screen = Place<DungeonReadyUI>(DungeonReadyUI::TemplatePath);
    screen.SetDungeonModel(FindGroup("OldKeep")->dungeons[0].Get());
    screen.SetMode(mode);
}

void MakeFriends() {
    int64_t id = 9005;
    for (const char* name : {"Mira", "Odo"}) {
        auto& added = FriendsListHandler::MutualFriends()[id];
        // The key is read before the id is raised, so key and PlayerId agree: Mira gets 9005 and
        // Odo 9006. A second call writes the same two entries again.
        added.PlayerId = id++;
        added.Name = name;
    }
}

// Shows one window in the given style, leaving title and buttons as the model has them by default.
// It does not go through Place, so it sets up no hero.
void Ask(eModalVisualStyle style, const char* text = "Leave the dungeon? What you have found stays here.") {
    UIModalModel model;
    model.visualStyle = style;
    model.textBody = text;
    model.action = [](eModalButtons) { UIStack::Instance()->BackStack(); };
    model.CreateAndShow();
}

}  // namespace

TOUR(DungeonSelectorUI) {
    Place<DungeonSelectorUI>(DungeonSelectorUI::TemplatePath).SetDungeon(FindGroup("OldKeep"), nullptr);
}
TOUR(DungeonSelectorUI, Event) {
    Place<DungeonSelectorUI>(DungeonSelectorUI::TemplatePath).SetDungeon(FindGroup("Harvest"), nullptr);
}
TOUR(DungeonGroupSelectorUI) {
    auto& carousel = *Place<DungeonGroupSelectorUI>("DungeonGroupSelectorUI").GetSceneObject().Get<UICarousel>();
    const QZ::Lumox::DynamicEventEntryData event("", Table{{"data", Table{{"dungeonGroup", 2},
                                                                          {"msgDesc", "The orchards are full."},
                                                                          {"modAmount", 2},
                                                                          {"modType", "gold"}}}});
    // Both panels get the same event, although its data names just one dungeon group, 2.
    for (const char* name : {"OldKeep", "Harvest"})
        carousel.AddPanel(std::make_shared<DungeonGroupCarouselPanelModel>(FindGroup(name), std::vector{event}));
}
// The loading screen stays until a level is there.
TOUR(DungeonReadyUI) {
    // The comma makes Spare run before the screen is opened.
    Spare("enterDungeonButton"), OpenReadyScreen(DungeonReadyUI::eMode::SinglePlayer);
}
TOUR(DungeonReadyUI, Host) {
    Spare("enterDungeonButton"), OpenReadyScreen(DungeonReadyUI::eMode::MultiplayerHost);
}
TOUR(DungeonReadyUI, Join) {
    // The ready states are set up first, so that they exist when the screen switches to the join
    // mode.
    MultiplayerSession::InitPlayerReadyStates(), OpenReadyScreen(DungeonReadyUI::eMode::MultiplayerJoin);
}
TOUR(DungeonLeaderboardUI) {
    // An event dungeon that was just won.
    PlayDungeonHero().ProgressFlagsRecord.debugUnlockAllDungeons = true;
    // Place keeps the hero from the line above, and with it the unlock flag.
    Place<DungeonLeaderboardUI>(DungeonLeaderboardUI::TemplatePath)
        .SetDungeonModel(FindGroup("Harvest")->dungeons[1].Get());
}
TOUR(DungeonLeaderboardUI, Fallen) {
    // No dungeon is passed here, which is the case that this variant covers.
    Place<DungeonLeaderboardUI>(DungeonLeaderboardUI::TemplatePath).SetDungeonModel(nullptr);
}
TOUR(FriendsListUIController) {
    MakeFriends();
    Place<FriendsListUIController>("UI/UI_FriendsList");
}
TOUR(FriendsListUIController, Search) {
    MakeFriends();
    Place<FriendsListUIController>("UI/UI_FriendsList");
    Settle();
    auto& screen = *FriendsListUIController::instance();
    // "Mir" is the beginning of "Mira" and does not occur in "Odo", so the search text fits one of
    // the two friends.
    screen._input->SetValue("Mir");
    screen.OnSearchClick();
}
TOUR(FriendsListUIController, Party) {
    MakeFriends();
    Place<FriendsListUIController>("UI/UI_FriendsList").SetCurrentStatus(eFriendListStatus::PartyInvite);
}
TOUR(SettingsUIController) {
    Place<Component>("DungeonSettings");
}
TOUR(SettingsUIController, InDungeon) {
    // A reference into the hero's record, so the assignment below replaces the whole quest log.
    // The quest is the one that SettingsUIController checks before it shows its exit button, and
    // it must be there before the screen starts.
    auto& log = PlayDungeonHero().QuestsRecord.allQuestsLog;
    log = {{.theQuest = QuestCatalog::Instance().GetModel("A1_Q3_ShieldsUp"), .currentObjective = 100}};
    // Reports a dungeon although no level is running, so that the exit button gets its dungeon
    // text.
    GetGameStateHooks().getState = [] { return std::optional(eGameState::Dungeon); };
    Place<Component>("DungeonSettings");
}
TOUR(DungeonEnterUIController) {
    Place<DungeonEnterUIController>("DungeonEnterUI").StartAnimation();
}
TOUR(ManageItemsUI) {
    Place<Component>("UI/UI_ManageItems");
}
TOUR(ItemTooltip) {
    auto& bag = Place<ManageItemsUI>("UI/UI_ManageItems").GetSceneObject();
    Settle();
    // The tooltip is reached by clicking an item in the bag. This needs at least one item, and the
    // hero comes with two.
    bag.GetBelow<BagItem>()->OnClick();
}
TOUR(ManageSpiritsUI) {
    Place<Component>("UI/UI_ManageSpirits");
}
TOUR(DungeonNewsUI) {
    Place<Component>("UI/UI_MotD_Container");
}
TOUR(DungeonWindowUI) {
    Place<Component>("UI/UI_Store_Container");
}
TOUR(HUDContainer) {
    Place<Component>("UI/UI_DungeonHUD");
    // Raised after the HUD has been placed, so that its listeners can receive it.
    EventManager::Raise(LevelStartEvent{});
}
TOUR(OpaqueScreenHUDLogic) {
    // Sets off four overlays in one tour. Two are found below the placed object, the other two
    // through their own Instance().
    SceneObject& overlays = Place<Component>("UI/UI_DungeonOverlays").GetSceneObject();
    Settle();
    overlays.GetBelow<CinematicHUDLogic>()->OnCinematicEvent({});
    GeneralNotificationHUDLogic::Instance()->Show("The gate is open");
    overlays.GetBelow<GameInfoLogic>()->OnGameInfoChange("Two towers are left", 30, 1);
    ScrollingTextHUDLogic::Instance()->StartScroll("UI_Modal_SpiritsFull_Dungeon", 5, {});
}
TOUR(TutorialInstructionsUI) {
    Place<Component>("UI/UI_DungeonHUD");
    // The graph runs on an object of its own, created once the HUD is in the scene.
    SceneObject::Create("Tutorial").Add<StateMachine>().graph = LoadAsset<Graph>("Graphs/QuestButton");
}
TOUR(UIModalWindow) {
    Ask(eModalVisualStyle::GeneralDialogue);
}
TOUR(UIModalWindow, Toast) {
    Ask(eModalVisualStyle::ToastDialogue);
}
TOUR(UIModalWindow, Defeat) {
    Ask(eModalVisualStyle::Failure, "You have fallen. What you found stays behind.");
}
TOUR(DungeonResultsWindow) {
    const CharacterRecord& hero = PlayDungeonHero();
    UIModalDungeonSuccessModel model;
    model.textBody = "The keep is yours.";
    // The rewards shown are simply the items and spirits that the hero already owns.
    model.items = hero.EquipmentRecord.items;
    model.spirits = hero.SpiritsRecord.spirits;
    model.spiritsSeen.emplace();
    model.action = [](eModalButtons) { UIStack::Instance()->BackStack(); };
    model.CreateAndShow();
}
TOUR(UIModalAbilityWindow) {
    // Called for its effects alone: without Place, nothing else here would set up the hero and the
    // test assets.
    PlayDungeonHero();
    UIModalAbilityModel model;
    model.textTitle = "Ultimate Gesture Unlocked!";
    model.iconPath = "Skill_Icon_11001";
    model.SetSlot(eSlotNumber::Ultimate);
    model.action = [](eModalButtons) { UIStack::Instance()->BackStack(); };
    model.CreateAndShow();
}

}  // namespace game
