#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class TextWidget;
}

namespace game {

/// Writes down how many entries a list has, whenever it is shown. Changes meanwhile wait for the next showing.
class UIBoxDataLookup : public DataLookup {
    DESCRIBE(UIBoxDataLookup, DataLookup)
public:
    Ref<TextWidget> m_BoxNum;

    void OnTriggerUpdate();
    void OnEnabled() override { OnTriggerUpdate(); }
};

}  // namespace game
