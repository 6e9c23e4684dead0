/*
 * Switches two groups of objects, and in EnableColorSetting also the colour of sprites, whenever
 * the bound value is updated. Updates with an empty dataID are ignored.
 */
#include "features/common/items/EqualEnableDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

DESCRIBE_MEMBERS(EqualEnableDataLookup, m_Value, m_EnableList, m_DisableList)
DESCRIBE_MEMBERS(EnableColorSetting, targetSpriteList, m_DisableColor)

bool EqualEnableDataLookup::GetIsEqual() const {
    // The first test tells a missing value from an empty text, which could otherwise match an
    // empty m_Value.
    return GetDefaultLookupData<Value>() && GetDefaultLookupData<std::string>() == m_Value;
}

void EqualEnableDataLookup::Switch(bool isEqual) {
    for (const auto& object : m_EnableList) object->SetActive(isEqual);
    for (const auto& object : m_DisableList) object->SetActive(!isEqual);
}

void EqualEnableDataLookup::OnLookupUpdate(const std::string& dataID, const Value&) {
    if (!dataID.empty()) Switch(GetIsEqual());
}

void EnableColorSetting::OnLookupUpdate(const std::string& dataID, const Value& value) {
    // The base class switches the groups; only the tint is added here.
    Super::OnLookupUpdate(dataID, value);
    if (dataID.empty()) return;
    const Colour colour = GetIsEqual() ? Colour::white : m_DisableColor;
    for (const auto& sprite : targetSpriteList) sprite->SetColour(colour);
}

}  // namespace game
