/*
 * Keeps a map from names to locator objects, and for each road of the mine an ordered list of
 * digging and unloading spots that can be taken and released. LocatorComponents fill the map when
 * they are enabled and withdraw their entries when disabled. A name that contains a road and a
 * kind of spot also enters one of the spot lists. Taking a spot yields a name, which the caller
 * passes back to release it.
 */
#include "scenes/level/LocatorManager.h"

#include "content/assets/Assets.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LocatorComponent)
DESCRIBE_MEMBERS(LocatorGroup)
DESCRIBE_MEMBERS(LocatorHelper)
DESCRIBE_MEMBERS(LocatorEditorHelper)

constexpr std::array<std::string_view, 3> kRoadNames = {"Mid", "West", "East"};
constexpr std::string_view kPreviewFigure = "Bundles/Player/Variants/EmptyMan";

static Global<LocatorManager> instance;

LocatorManager& LocatorManager::Instance() {
    return *instance;
}

std::string LocatorManager::GetKey(const SceneObject& object) {
    // HeroStart keeps its bare name below any parent, because GetHeroStartLocator looks it up
    // without a prefix.
    if (!object.GetParent() || object.GetName() == HeroStart) return object.GetName();
    return object.GetParent()->GetName() + "_" + object.GetName();
}

void LocatorManager::AddLoactor(const std::string& name, SceneObject& object) {
    m_Locators[name] = &object;
    // A name becomes a warehouse spot only if it is no mine spot: WestMine_A goes to road 1 of the
    // mines, EastWareHouse_2 to road 2 of the warehouses.
    if (!AddSpot(mines, "Mine", name)) AddSpot(wareHouses, "WareHouse", name);
}

bool LocatorManager::AddSpot(Roads& roads, std::string_view kind, const std::string& name) {
    for (size_t road = 0; road < roads.size(); ++road) {
        // The road and kind may stand anywhere in the name, and the first road that matches wins.
        if (name.find(std::string(kRoadNames[road]).append(kind)) == name.npos) continue;
        // A name that is registered again keeps its place in the order and becomes free, instead
        // of being listed twice.
        const auto known = std::ranges::find(roads[road], name, &Spot::name);
        if (known == roads[road].end()) roads[road].push_back({name});
        else known->isTaken = false;
        return true;
    }
    return false;
}

void LocatorManager::RemoveLocator(const std::string& name, const SceneObject& object) {
    const auto found = m_Locators.find(name);
    // An entry whose object is gone may be erased by anyone; a living one only by its own object,
    // so a late removal can't drop a successor.
    if (found != m_Locators.end() && (!found->second || found->second.Get() == &object)) m_Locators.erase(found);
}

SceneObject* LocatorManager::FindLocator(const std::string& name) const {
    const auto found = m_Locators.find(name);
    return found == m_Locators.end() ? nullptr : found->second.Get();
}

SceneObject* LocatorManager::GetLocator(const std::string& name) const {
    if (SceneObject* locator = FindLocator(name)) return locator;
    Debug::LogError("No locator named {0} in current level!!!!", name);
    return nullptr;
}

SceneObject* LocatorManager::GetHeroStartLocator() const {
    const auto found = m_Locators.find(HeroStart);
    if (found != m_Locators.end()) return found->second.Get();
    Debug::LogError("There is no HeroStart locator in current level!!!");
    return nullptr;
}

std::string LocatorManager::Take(Roads& roads, int road) {
    if (road < 0 || road >= int(roads.size())) return "";
    // The search starts at the front each time, so a released early spot is handed out before
    // later ones.
    const auto free = std::ranges::find(roads[road], false, &Spot::isTaken);
    if (free == roads[road].end()) return "";
    free->isTaken = true;
    return free->name;
}

void LocatorManager::Release(Roads& roads, int road, const std::string& name) {
    if (road < 0 || road >= int(roads.size())) return;
    const auto spot = std::ranges::find(roads[road], name, &Spot::name);
    if (spot != roads[road].end()) spot->isTaken = false;
}

void LocatorComponent::OnEnabled() {
    // The key is stored because the object may be renamed or moved to another parent before
    // OnDisabled, which must remove the same entry.
    m_LocatorName = LocatorManager::GetKey(GetSceneObject());
    LocatorManager::Instance().AddLoactor(m_LocatorName, GetSceneObject());
}

void LocatorComponent::OnDisabled() {
    // Without a manager there is nothing to withdraw from.
    if (instance.Exists()) instance->RemoveLocator(m_LocatorName, GetSceneObject());
}

void LocatorEditorHelper::OnEnabled() {
    const auto* figure = Assets::Load<SceneObject>(kPreviewFigure);
    if (!figure) return;
    for (auto* locator : GetSceneObject().GetAllBelow<LocatorComponent>())
        Clone(*figure, &locator->GetSceneObject()).SetLocalPosition(Vec3(0));
}

void LocatorEditorHelper::OnDisabled() {
    for (auto* locator : GetSceneObject().GetAllBelow<LocatorComponent>(Search::All)) {
        // Every child of a locator is destroyed, so locators below this helper must not have
        // children that are to be kept.
        for (SceneObject* child : locator->GetSceneObject().GetChildren()) Destroy(child);
    }
    Assets::Unload(kPreviewFigure);
}

}  // namespace game
