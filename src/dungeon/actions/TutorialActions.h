#pragma once

#include "dungeon/hud/tutorial/TutorialControlSet.h"
#include "engine/graph/GraphAction.h"
#include "engine/ui/motion/Ease.h"
#include "engine/ui/placement/SideAnchor.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

#include <optional>

namespace game {

ENUM(eHighlightType, HUD = 0, GameObjectString = 1, ScreenGameObject = 4, MeshGameObjectString = 5)
/// How the hand pointer moves.
ENUM(eHighlightAnimation, Idle = 0, Circle, Jump, Eight, Arch)

ENUM(eTutorialScreen, Undefined = 0, Inventory, ManageSpirits, EquipSpirits, Any, SpiritPowerupResults)
ENUM(eInventoryElementType, OccupiedSlot = 0, EquipSlot, DiscardButton, EquipSpiritsButton, CloseButton, ItemModel)
ENUM(eEquipSpiritsElementType, OccupiedSlot = 0, EquipSlot, InventoryButton, ManageSpiritsButton, CloseButton,
     SpiritModel)
ENUM(eManageSpiritsElementType, OccupiedSlot = 0, PowerUpSlot, EquipSpiritsButton, SellButton, FuseButton,
     PowerUpButton, CloseButton, SpiritModel)

/// Names a control inside a screen.
struct ScreenItem {
    DESCRIBE_RECORD(ScreenItem)
    eTutorialScreen screenType = eTutorialScreen::Undefined;
    /// A number of the screen's own enumeration.
    int elementType = 0;
    int slot = 0;
    int modelID = 0;
};

/// An element that a step of a tutorial highlights.
struct HighlightListItem {
    DESCRIBE_RECORD(HighlightListItem)
    eHighlightType type = eHighlightType::GameObjectString;
    // Both are ignored: elements are only found by name. They exist because stored graphs set them.
    eHUDElement hudElement = eHUDElement::QuestNotification;
    ScreenItem screenItem;
    std::string gameObjectName;
    /// Gives the element a pointer of its own, or makes it an end of the travelling pointer.
    bool attachArrow = false;
    bool isTweenStart = false;
    bool isTweenEnd = false;
    eHighlightAnimation animationType = eHighlightAnimation::Idle;
    /// Only for the universal highlight.
    bool CompleteOnClick = false;
};

/// Highlights parts of the screen by darkening the rest, with pointers and an explanation, until the player dismisses
/// them or another screen opens.
class CORVANE_TutorialHighlight : public GraphAction {
    DESCRIBE(CORVANE_TutorialHighlight, GraphAction)
public:
    std::vector<HighlightListItem> highlightedItems;
    /// Empty for no explanation.
    std::string textToDisplay;
    bool canDismiss = false;
    ScreenSide side = ScreenSide::BottomLeft;
    Vec2 offset{0};
    bool narrow = false;
    float blockerAlpha = 0;
    /// In seconds, as all times here.
    float fadeInTime = 1;
    /// Adds a pointer that travels between two of the items.
    bool tweenPointer = false;
    float tweenDuration = 1;
    float tweenDelay = 0;
    Ease tweenMethod = Ease::Linear;
    Replay tweenStyle = Replay::Loop;

    void OnEnter() override;
    void OnUpdate() override;
    void OnExit() override { Cleanup(); }

protected:
    /// Removes all highlights and finishes, once for each entry.
    void Cleanup();

private:
    void Highlight();
    SceneObject* AddPointer();
    SceneObject* AddPointerAt(const SceneObject& control, eHighlightAnimation motion);
    SceneObject* AddTravellingPointer(const Vec3& start, const Vec3& end);
    void ShowText();
    void OnEnstack(IStackableUI&) { Cleanup(); }

    Ref<TutorialControlSet> _tutorialSet;
    std::vector<Ref<SceneObject>> _arrows;
    /// False while there are highlights, or they are about to appear.
    bool _wasCleared = true;
    int _numberOfFrames = 0;
};

/// Also highlights objects of the world, which are then the only ones that the player can touch.
class CORVANE_UniversalTutorialHighlight : public CORVANE_TutorialHighlight {
    DESCRIBE(CORVANE_UniversalTutorialHighlight, CORVANE_TutorialHighlight)
public:
    /// A template for the marker on each object of the world.
    Ref<SceneObject> HighlightTemplate;

    /// The objects of all active highlights. Leaving any of these actions clears the list.
    static std::vector<Ref<SceneObject>>& HighlightedMeshGameObjects();
    static bool HasMeshHighlights() { return !HighlightedMeshGameObjects().empty(); }

    void OnEnter() override;
    void OnExit() override;

private:
    void CreateClickListener(SceneObject& target);
    void ClearMeshHighlights();

    std::vector<Ref<SceneObject>> highlights;
    std::vector<Ref<Component>> clickListeners;
};

/// Detects taps on the colliders of its object. Other objects in front of them are ignored, so that the player can
/// always continue.
class UniversalTutotialHighlightMeshClickListener : public Component {
    DESCRIBE(UniversalTutotialHighlightMeshClickListener, Component)
public:
    Delegate<void()> OnMeshClick;

    void OnFrame() override;

private:
    bool IsTouched(const Vec2& screenPosition) const;

    std::optional<int> _pressingFinger;
};

/// Reports a step of the tutorial to telemetry when the player has completed it.
class CORVANE_BITrigger : public GraphAction {
    DESCRIBE(CORVANE_BITrigger, GraphAction)
public:
    std::string BiID;

    void OnEnter() override { Finish(); }
    void OnExit() override { SendBiID(BiID); }

    static void SendBiID(const std::string& biID);
};

}  // namespace game
