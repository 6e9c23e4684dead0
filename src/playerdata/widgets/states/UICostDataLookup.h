#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <cstdint>

namespace engine {
class TextWidget;
}

namespace game {

/// Shows what forging costs in hard currency: more with each entry of a list.
class UICostDataLookup : public DataLookup {
    DESCRIBE(UICostDataLookup, DataLookup)
public:
    /// The label beside it unless a template names another.
    Ref<TextWidget> m_Text;
    int32_t costHcNum = 0;
    int32_t originNum = 10;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
