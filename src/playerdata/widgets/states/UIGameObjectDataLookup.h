#pragma once

#include "engine/base/Delegate.h"
#include "playerdata/widgets/DataLookup.h"

#include <string>
#include <vector>

namespace game {

/// Shows and hides other objects.
class UIGameObjectDataLookup : public DataLookup {
    DESCRIBE(UIGameObjectDataLookup, DataLookup)
public:
    /// Hidden while there is no value, if that is wanted.
    Ref<SceneObject> GameObjectToDisable;
    bool DisableWhenNull = false;
    /// Shown only while the value is this one.
    std::vector<Ref<SceneObject>> GameObjectToEnableList;
    bool EnableByValue = false;
    std::string EnabledValue;
    /// Called after each change.
    Handlers onCallBack;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
