/*
 * Shows its object while the value's text equals CompareValue; a null value leaves the object as
 * it was.
 */
#include "playerdata/widgets/states/GameObjectActiveDataLookup.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(GameObjectActiveDataLookup, CompareValue)

void GameObjectActiveDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    if (value) GetSceneObject().SetActive(value.ToText() == CompareValue);
}

}  // namespace game
