#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <cstdint>

namespace game {

class ExpBarComponent;

/// Shows how much experience an item would get from the chosen materials. The first path is that of the item, the other
/// six are slots that hold the paths of materials.
class CombineExpBarDataLookup : public DataLookup {
    DESCRIBE(CombineExpBarDataLookup, DataLookup)
public:
    Ref<ExpBarComponent> m_ExpBarComponent;

    /// What the materials give together.
    int32_t CalcCombineExp() const;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
