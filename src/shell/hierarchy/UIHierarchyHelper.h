#pragma once

#include "engine/ui/events/EventCamera.h"
#include "shell/events/StoryEvents.h"
#include "shell/hierarchy/HierarchyHelper.h"

#include <optional>

namespace game {

/// The UI's containers, as bit flags.
ENUM(eContainers, HUD_Static = 1, HUD_Dynamic = 2, Dynamic = 4)

/// The parts of the HUD that are loaded on demand, in the order of their sets.
ENUM(eHUDElement, QuestNotification = 0, ButtonDungeon, ButtonMail, ButtonShop, ButtonSpirits, ButtonFriends,
     PartyMembers, ButtonSettings, HeroPortrait, ProgressHealth, ProgressStamina, CurrencyHUD, TargetPortrait,
     Abilities, LootCollected, ProgressMana, ButtonRelicShop, ChatTab, InventoryButton, LeaderboardButton, Abilities_SD,
     CombatFirstSkill)

/// Places screens and parts of the HUD below the UI's root, of which it is a component. There are three containers,
/// each with one object for every side of the screen, and one for things that belong to no side.
///
///     UIHierarchyHelper::Instance()->LoadAndPlace("UI/UI_MotD_Container", eUIType::None);
class UIHierarchyHelper : public HierarchyHelper {
    DESCRIBE(UIHierarchyHelper, HierarchyHelper)
public:
    /// Null if there is no UI yet.
    static UIHierarchyHelper* Instance();

    // The limits of the UI's height on wide screens.
    int rootMinimumHeight = 1356;
    int rootMaximumHeight = 1536;
    Ref<SceneObject> dynamicContainer;
    Ref<SceneObject> hudStaticContainer;
    Ref<SceneObject> hudDynamicContainer;
    Ref<EventCamera> MainUICamera;
    /// The screen that blocks touches on all others.
    Ref<SceneObject> blockPanel;

    std::vector<DynamicPrefabData> uiHudElementModels;
    std::vector<DynamicPrefabData> uiLoadedOnStartup;

    using HierarchyHelper::LoadAndPlace;
    using HierarchyHelper::Place;
    /// Null while a loading or waiting screen is up, unless forced.
    SceneObject* LoadAndPlace(const std::string& path, eUIType type, std::optional<ScreenSide> side = {},
                              bool forced = false);
    SceneObject* LoadAndPlace(const SceneObject& prefab, eUIType type, std::optional<ScreenSide> side = {});
    void Place(SceneObject& instance, eUIType type, std::optional<ScreenSide> side = {});
    /// The parent for objects of this type and side; null if there is none.
    SceneObject* ResolvePosition(eUIType type, std::optional<ScreenSide> side);

    /// Loads the element unless it is already there.
    void CreateHUDElement(eHUDElement element);
    const std::vector<Ref<SceneObject>>& GetHUDElement(eHUDElement element) const;
    SceneObject* GetFirstHUDElement(eHUDElement element) const;

    /// The initial layers on which the UI's camera receives touches.
    uint32_t GetDefaultLayer() const { return defaultUILayers; }

    /// The container's last requested visibility, even if a full-screen screen hides it now.
    bool WasShown(eContainers container) const;
    /// Containers stay hidden while a full-screen screen is open.
    void ShowContainers(eContainers containers, bool show, float fadeTime);
    void ShowRegularHUD(bool show, float fadeTime = 1);
    /// Plays the tweens of this group on the whole UI.
    void PlayUIAnimation(int group = 10, float delay = 1);

    void SetBlockPanel(bool on);
    bool IsBlockPanelOn() const;

    void OnCreated() override;

protected:
    std::vector<DynamicPrefabData*> GetAllPrefabData() override;
    SceneObject* ResolvePosition(const DynamicPrefabData& set) override;
    void OnAboutToReload() override;
    void OnReload() override;
    void OnLoadAndPlace(SceneObject& placed) override;

private:
    void OnCinematic(const CinematicEvent& event);
    SceneObject* AddPanel(std::optional<ScreenSide> side);

    eContainers shown{};
    uint32_t defaultUILayers = 0;
};

}  // namespace game
