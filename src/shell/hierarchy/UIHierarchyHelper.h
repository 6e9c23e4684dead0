#pragma once

#include "engine/ui/EventCamera.h"
#include "shell/events/StoryEvents.h"
#include "shell/hierarchy/HierarchyHelper.h"

#include <optional>

namespace game {

/// The places for what belongs to the UI, as bits.
ENUM(eContainers, HUD_Static = 1, HUD_Dynamic = 2, Dynamic = 4)

/// The parts of the HUD that are loaded when somebody needs them, in the order of their sets.
ENUM(eHUDElement, QuestNotification = 0, ButtonDungeon, ButtonMail, ButtonShop, ButtonSpirits, ButtonFriends,
     PartyMembers, ButtonSettings, HeroPortrait, ProgressHealth, ProgressStamina, CurrencyHUD, TargetPortrait,
     Abilities, LootCollected, ProgressMana, ButtonRelicShop, ChatTab, InventoryButton, LeaderboardButton, Abilities_SD,
     CombatFirstSkill)

/// Places screens and parts of the HUD below the UI's root, on whose object it sits. Three containers hold them, each
/// with an object for every side of the screen, and one for what isn't bound to a side.
///
///     UIHierarchyHelper::Instance()->LoadAndPlace("UI/UI_MotD_Container", eUIType::None);
class UIHierarchyHelper : public HierarchyHelper {
    DESCRIBE(UIHierarchyHelper, HierarchyHelper)
public:
    /// Null before there is a UI.
    static UIHierarchyHelper* Instance();

    // The limits of the UI's height on wide screens.
    int rootMinimumHeight = 1356;
    int rootMaximumHeight = 1536;
    Ref<SceneObject> dynamicContainer;
    Ref<SceneObject> hudStaticContainer;
    Ref<SceneObject> hudDynamicContainer;
    Ref<EventCamera> MainUICamera;
    /// The screen that keeps fingers from all others.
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
    /// Where such things belong; null when there is no such place.
    SceneObject* ResolvePosition(eUIType type, std::optional<ScreenSide> side);

    /// Loads it, unless it is there.
    void CreateHUDElement(eHUDElement element);
    const std::vector<Ref<SceneObject>>& GetHUDElement(eHUDElement element) const;
    SceneObject* GetFirstHUDElement(eHUDElement element) const;

    /// The layers that the UI's camera had for fingers at first.
    uint32_t GetDefaultLayer() const { return defaultUILayers; }

    /// The container's last requested visibility, even if a full-screen screen hides it now.
    bool WasShown(eContainers container) const;
    /// Nothing is shown below a screen that hides all others.
    void ShowContainers(eContainers containers, bool show, float fadeTime);
    void ShowRegularHUD(bool show, float fadeTime = 1);
    /// Lets everything come in with its tweens of a group.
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
