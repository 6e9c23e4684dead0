#pragma once

#include "engine/base/Delegate.h"
#include "playerdata/widgets/DataLookup.h"

#include <string>
#include <vector>

namespace game {

/// Activates and deactivates other objects. No screen has it yet.
class UIGameObjectDataLookup : public DataLookup {
    DESCRIBE(UIGameObjectDataLookup, DataLookup)
public:
    /// Optional: inactive while there is no value.
    Ref<SceneObject> GameObjectToDisable;
    bool DisableWhenNull = false;
    /// Active only while the value equals EnabledValue.
    std::vector<Ref<SceneObject>> GameObjectToEnableList;
    bool EnableByValue = false;
    std::string EnabledValue;
    /// Called after each change.
    Handlers onCallBack;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
