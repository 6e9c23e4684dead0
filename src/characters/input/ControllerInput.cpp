/*
 * Polls the named buttons and axes each frame and raises them as game events. One check per frame
 * decides whether the player may steer; it holds back ability presses and axes, but not releases,
 * the auto button or the hero tab.
 */
#include "characters/input/ControllerInput.h"

#include "characters/input/SelectionLogic.h"
#include "engine/base/Describe.h"
#include "engine/ui/events/NamedInput.h"
#include "shell/events/EventManager.h"
#include "ui/framework/lists/UISlidingTab.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(ControllerInput)

namespace {

constexpr std::pair<std::string_view, int> abilityButtonMap[] = {
    {"Charge_Button", 0}, {"AOE_Button", 1}, {"Ultimate_Button", 3}, {"Mobility_Button", 4}};

void ToggleHeroTab() {
    const SceneObject* object = SceneObject::FindInScene("HeroSlidingTab");
    // Does nothing if the scene has no such object or the object has no tab component.
    if (auto* tab = object ? object->Get<UISlidingTab>() : nullptr) tab->Toggle();
}

/// False behind a screen, and while a guide or dialogue has disabled the controls: keys must be blocked like touches.
bool MaySteer(const SceneObject& object) {
    if (UIStack::Instance() && UIStack::Instance()->IsUIBlockingScreen()) return false;
    const auto* selection = object.Get<SelectionLogic>();
    return !selection || selection->AreControlsEnabled();
}

}  // namespace

void ControllerInput::OnFrame() {
    using namespace NamedInput;
    using enum AbilityButtonEvent::eType;
    if (WentUp("Auto_Button")) EventManager::Raise(AutoAttackButtonEvent());
    const bool maySteer = MaySteer(GetSceneObject());
    for (const auto& [button, index] : abilityButtonMap) {
        if (WentDown(button) && maySteer) EventManager::Raise(AbilityButtonEvent{.Index = index, .Type = Press});
        // Raised even while steering is blocked, so that an ability pressed before a screen opened
        // is still let go.
        if (WentUp(button)) EventManager::Raise(AbilityButtonEvent{.Index = index, .Type = Release});
    }
    if (WentUp("Start_Button")) ToggleHeroTab();

    JoystickAxisEvent axes;
    // When steering is blocked the event still goes out, with its default axes in place of the
    // keys' values.
    if (maySteer) axes = {.XAxis = GetAxis("Horizontal"), .YAxis = GetAxis("Vertical")};
    EventManager::Raise(axes);
}

}  // namespace game
