#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace game {

/// Keeps the button beside it clickable while the player can pay for another astral item and has room for it. No screen
/// has it yet.
class AstralPageBuyButton : public DataLookup {
    DESCRIBE(AstralPageBuyButton, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void UpdateBuyButton();
};

}  // namespace game
