/*
 * Keeps the parts of the mine's scene in step with the level on display. Components are registered
 * under their object's name while enabled, and ShowLevel stores a level and hands it to them. The
 * player's own level arrives through a lookup on kLevelPath, a visited mine's through
 * OnVisitOtherMine, and ownerId decides whether changes of the own level count.
 */
#include "scenes/environment/EnvironmentModelManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/PlayerData.h"
#include "service/Hub.h"

#include <map>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(EnvironmentModelComponent)
DESCRIBE_MEMBERS(EnvironmentModelDataLookup)
DESCRIBE_MEMBERS(EnvironmentModelManager)

constexpr char kLevelPath[] = "player.level";

static int32_t GetMineLevel() {
    return Dot::Integer(kLevelPath, GetPlayerData(), 0);
}

void EnvironmentModelComponent::OnEnabled() {
    if (auto* manager = EnvironmentModelManager::Find()) manager->RegisterComponent(GetName(), *this);
}

void EnvironmentModelComponent::OnDisabled() {
    if (auto* manager = EnvironmentModelManager::Find()) manager->UnReisgerComponent(GetName(), *this);
}

void EnvironmentModelDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    if (auto* manager = EnvironmentModelManager::Find()) manager->OnMineLevelChanged(GetMineLevel());
}

EnvironmentModelManager* EnvironmentModelManager::Find() {
    return Lumox::Hub::Exists() ? Lumox::Hub::Instance().GetManager<EnvironmentModelManager>() : nullptr;
}

void EnvironmentModelManager::OnLoggedIn() {
    // The object is kept across levels, so a second login has to remove the one from the first.
    if (dataLookup) Destroy(&dataLookup->GetSceneObject());
    OnLeaveOtherMine();
    SceneObject& object = SceneObject::Create("EnvironmentModelManager");
    object.KeepAcrossLevels();
    dataLookup = &object.Add<EnvironmentModelDataLookup>();
    dataLookup->RegisterDataID(kLevelPath);
}

void EnvironmentModelManager::RegisterComponent(const std::string& objName, EnvironmentModelComponent& com) {
    if (mModelObjDic[objName]) return Debug::LogWarning("EnvironmentModelManager: a second {0} is ignored", objName);
    mModelObjDic[objName] = &com;
    // A component enabled before the level is known gets it from ShowLevel instead.
    if (mCurMineLevel > 0) com.InitModel(mCurMineLevel);
}

void EnvironmentModelManager::UnReisgerComponent(const std::string& objName, const EnvironmentModelComponent& com) {
    // A second component whose registration was ignored must not remove the first when it is
    // disabled.
    if (mModelObjDic[objName].Get() == &com) mModelObjDic.erase(objName);
}

void EnvironmentModelManager::ShowLevel(int32_t level) {
    mCurMineLevel = level;
    // Iterates over a copy, since a component's reaction may enable or disable others and so
    // change the map.
    for (const auto& [name, component] : std::map(mModelObjDic)) {
        if (component) component->OnMineLevelChanged(level);
    }
}

void EnvironmentModelManager::OnMineLevelChanged(int32_t level) {
    // The level reads as 0 while the player's data lacks it, which must not replace a known one.
    if (level >= 1 && level != mCurMineLevel && AllianceUtil::IsLocalPlayer(ownerId)) ShowLevel(level);
}

void EnvironmentModelManager::OnVisitOtherMine(int32_t level, int64_t userId) {
    if (level < 1) return;
    ownerId = userId;
    ShowLevel(level);
}

void EnvironmentModelManager::OnLeaveOtherMine() {
    ownerId = AllianceUtil::GetLocalUid();
    ShowLevel(GetMineLevel());
}

}  // namespace game
