#pragma once

#include "engine/base/maths/Colour.h"
#include "playerdata/widgets/DataLookup.h"

namespace engine {
class Sprite;
}

namespace game {

/// Shows one group of objects if the data value equals m_Value, otherwise another group.
class EqualEnableDataLookup : public DataLookup {
    DESCRIBE(EqualEnableDataLookup, DataLookup)
public:
    std::string m_Value;
    std::vector<Ref<SceneObject>> m_EnableList;
    std::vector<Ref<SceneObject>> m_DisableList;

    /// False if there is no value, even if m_Value is empty.
    bool GetIsEqual() const;
    void Enable() { Switch(true); }
    void Disable() { Switch(false); }

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    void Switch(bool isEqual);
};

/// Also tints sprites if the values differ.
class EnableColorSetting : public EqualEnableDataLookup {
    DESCRIBE(EnableColorSetting, EqualEnableDataLookup)
public:
    std::vector<Ref<Sprite>> targetSpriteList;
    Colour m_DisableColor = Colour::clear;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
