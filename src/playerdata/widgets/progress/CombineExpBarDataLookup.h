#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <cstdint>

namespace game {

class ExpBarComponent;

/// Shows how much experience an item would get from the chosen materials. The first path is that of the item. The other
/// six are selection slots, which contain the paths of materials.
class CombineExpBarDataLookup : public DataLookup {
    DESCRIBE(CombineExpBarDataLookup, DataLookup)
public:
    Ref<ExpBarComponent> m_ExpBarComponent;

    /// The experience that all chosen materials give together.
    int32_t CalcCombineExp() const;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
