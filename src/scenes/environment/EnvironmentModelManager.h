#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "playerdata/widgets/DataLookup.h"
#include "service/Manager.h"

#include <map>
#include <string>

namespace game {

/// A part of the scene whose look depends on the level of the displayed mine.
class EnvironmentModelComponent : public Component {
    DESCRIBE(EnvironmentModelComponent, Component)
public:
    virtual void InitModel(int32_t level) { OnMineLevelChanged(level); }
    virtual void OnMineLevelChanged(int32_t /*level*/) {}

    void OnEnabled() override;
    void OnDisabled() override;
};

/// Reports the level of the player's own mine to the manager.
class EnvironmentModelDataLookup : public DataLookup {
    DESCRIBE(EnvironmentModelDataLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Knows the level of the displayed mine, which is the player's own or a visited one.
class EnvironmentModelManager : public QZ::Lumox::Manager {
    MANAGER(EnvironmentModelManager, QZ::Lumox::Manager)
public:
    /// Null while the hub has none.
    static EnvironmentModelManager* Find();

    /// If two components have the same name, the first one is kept.
    void RegisterComponent(const std::string& objName, EnvironmentModelComponent& com);
    void UnReisgerComponent(const std::string& objName, const EnvironmentModelComponent& com);
    /// Sets the level of the player's own mine. Ignored during a visit.
    void OnMineLevelChanged(int32_t level);
    void OnVisitOtherMine(int32_t level, int64_t userId);
    void OnLeaveOtherMine();

    void OnLoggedIn() override;

private:
    void ShowLevel(int32_t level);

    std::map<std::string, Ref<EnvironmentModelComponent>> mModelObjDic;
    Ref<EnvironmentModelDataLookup> dataLookup;
    /// 0 until it is known.
    int32_t mCurMineLevel = 0;
    int64_t ownerId = 0;
};

}  // namespace game
