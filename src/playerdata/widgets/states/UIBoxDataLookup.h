#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class TextWidget;
}

namespace game {

/// Shows the length of a list in m_BoxNum. Updated each time the object is activated, not when the list changes. No
/// screen has it yet.
class UIBoxDataLookup : public DataLookup {
    DESCRIBE(UIBoxDataLookup, DataLookup)
public:
    Ref<TextWidget> m_BoxNum;

    void OnTriggerUpdate();
    void OnEnabled() override { OnTriggerUpdate(); }
};

}  // namespace game
