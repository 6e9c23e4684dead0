#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <array>
#include <map>
#include <string>
#include <vector>

namespace game {

/// The locators (named positions) of the loaded level, and which of the mine's digging and unloading spots are taken.
/// The roads of the mine are 0 (middle), 1 (west) and 2 (east).
class LocatorManager {
public:
    static constexpr char HeroStart[] = "HeroStart";

    static LocatorManager& Instance();
    /// "Points_Transfer1" for the object Transfer1 below Points.
    static std::string GetKey(const SceneObject& object);

    void AddLoactor(const std::string& name, SceneObject& object);
    /// Does nothing if another object has been registered under the name since.
    void RemoveLocator(const std::string& name, const SceneObject& object);
    /// Null if the level has no such locator.
    SceneObject* FindLocator(const std::string& name) const;
    /// Both log an error and return null if there is none.
    SceneObject* GetLocator(const std::string& name) const;
    SceneObject* GetHeroStartLocator() const;

    /// These two take the road's first free spot; empty if there is none.
    std::string GetVaildMineLocator(int road) { return Take(mines, road); }
    std::string GetVaildWareHourseLocator(int road) { return Take(wareHouses, road); }
    void ReleaseMineLocator(int road, const std::string& name) { Release(mines, road, name); }
    void ReleaseWareHourseLocator(int road, const std::string& name) { Release(wareHouses, road, name); }

private:
    struct Spot {
        std::string name;
        bool isTaken = false;
    };
    /// For each road, in the order of registration.
    using Roads = std::array<std::vector<Spot>, 3>;

    static bool AddSpot(Roads& roads, std::string_view kind, const std::string& name);
    static std::string Take(Roads& roads, int road);
    static void Release(Roads& roads, int road, const std::string& name);

    std::map<std::string, Ref<SceneObject>> m_Locators;
    Roads mines;
    Roads wareHouses;
};

/// Registers its object as a locator while enabled.
class LocatorComponent : public Component {
    DESCRIBE(LocatorComponent, Component)
public:
    const std::string& LocatorName() const { return m_LocatorName; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::string m_LocatorName;
};

/// Marks an object whose children are locators.
class LocatorGroup : public Component {
    DESCRIBE(LocatorGroup, Component)
};

class LocatorHelper : public Component {
    DESCRIBE(LocatorHelper, Component)
};

/// For level authors: while enabled, shows a figure on every locator below it.
class LocatorEditorHelper : public Component {
    DESCRIBE(LocatorEditorHelper, Component)
public:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace game
