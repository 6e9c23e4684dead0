/*
 * Switches objects on and off by the bound value, then calls the handlers.
 */
#include "playerdata/widgets/states/UIGameObjectDataLookup.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(UIGameObjectDataLookup, GameObjectToDisable, DisableWhenNull, GameObjectToEnableList, EnableByValue,
                 EnabledValue, onCallBack)

void UIGameObjectDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    // Without DisableWhenNull, each update activates the object, even if there is no value.
    if (GameObjectToDisable) GameObjectToDisable->SetActive(!DisableWhenNull || GetDefaultLookupData<Value>());
    for (const Ref<SceneObject>& object : GameObjectToEnableList) {
        // While EnableByValue is off, these objects are deactivated whatever the value.
        if (object) object->SetActive(value && EnableByValue && value.ToText() == EnabledValue);
    }
    onCallBack();
}

}  // namespace game
