#pragma once

#include "playerdata/widgets/states/UIToggleDataLookup.h"

namespace engine {
class TextWidget;
}

namespace game {

/// A toggle that locks something: with a mark while it is locked, and a button's text that says what a click does. No
/// screen has it yet.
class UIToggleLockDataLookup : public UIToggleDataLookup {
    DESCRIBE(UIToggleLockDataLookup, UIToggleDataLookup)
public:
    Ref<SceneObject> m_LockT;
    Ref<TextWidget> m_ButtonText;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
