#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

class CityBuilding;
struct OnBuildingClick;
struct OnBuildingDetailClick;
struct OnBuildingFunctionClick;
struct OnBuildingLevelUpClick;

/// The small menu over the building that was tapped.
class CityViewIcons : public Component {
    DESCRIBE(CityViewIcons, Component)
public:
    /// Hidden for an unbuilt building.
    Ref<SceneObject> m_FunctionObj;

    void Show(const CityBuilding& building);
    void OnDetailsBtnClick();
    void OnLevelUpBtnClick();
    void OnFunctionBtnClick();

    void OnLateFrame() override { UpdatePos(); }

private:
    void UpdatePos();

    Ref<SceneObject> attachObj;
};

/// Opens the menus of the city's buildings.
class CityViewHudController : public Component {
    DESCRIBE(CityViewHudController, Component)
public:
    Ref<CityViewIcons> iconsMenu;
    Ref<SceneObject> detailsMenu;
    Ref<SceneObject> levelUpMenu;

    /// Closes the building's menu that is open in the city; false if there is none.
    static bool CloseOpenMenu();

    void OnCreated() override;
    void OnStarted() override;

private:
    void OnBuildingClickFunc(const OnBuildingClick& event);
    void OnBuildingDetailClickFunc(const OnBuildingDetailClick&);
    void OnBuildingLevelUpClickFunc(const OnBuildingLevelUpClick&);
    void OnBuildingFunctionClickFunc(const OnBuildingFunctionClick&);
};

}  // namespace game
