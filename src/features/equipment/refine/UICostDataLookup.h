#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <cstdint>

namespace engine {
class TextWidget;
}

namespace game {

/// Shows the price of forging in hard currency, which rises with each entry of a list.
class UICostDataLookup : public DataLookup {
    DESCRIBE(UICostDataLookup, DataLookup)
public:
    /// If the template names none, the label on the same object.
    Ref<TextWidget> m_Text;
    int32_t costHcNum = 0;
    int32_t originNum = 10;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
