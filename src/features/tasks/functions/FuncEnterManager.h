#pragma once

#include "features/tasks/functions/FuncEnterButtonController.h"

#include <map>

namespace engine {
class Sprite;
}

namespace game {

class FlyingComponent;

/// The icon that flies to a new function's entry. No screen has it yet.
class FuncEnterFlyingController : public Component {
    DESCRIBE(FuncEnterFlyingController, Component)
public:
    Ref<Sprite> m_Icon;

    void SetIcon(const std::string& spriteName);
};

struct FuncEnterToLevelMapStruct {
    DESCRIBE_RECORD(FuncEnterToLevelMapStruct)

    int32_t level = 0;
    Ref<FuncEnterButtonController> m_FuncEnterButtonController;
};

/// Announces the function that is unlocked at a level: an icon flies to the function's entry, which then appears. No
/// screen has it yet.
class FuncEnterManager : public Component {
    DESCRIBE(FuncEnterManager, Component)
public:
    std::vector<FuncEnterToLevelMapStruct> m_FuncEnterList;
    /// Its template calls OnFlyingComplete at the end. If null, the entry appears at once.
    Ref<FlyingComponent> m_FlyingComponent;
    Ref<FuncEnterFlyingController> m_FuncEnterFlyingController;
    /// The level whose function is being announced.
    int32_t level = 0;

    void OnLevelUp();
    void OnBtnClick();
    void OnFlyingComplete();

    void OnCreated() override;

private:
    Task StartFlying();

    std::map<int32_t, Ref<FuncEnterButtonController>> m_FuncEnterToLevelMap;
    Ref<FuncEnterButtonController> m_Current;
};

}  // namespace game
