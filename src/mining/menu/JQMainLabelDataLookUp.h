#pragma once

#include "playerdata/widgets/labels/UILabelDataLookup.h"

namespace game {

/// Shows a balance as a whole number, rounded down.
class JQMainLabelDataLookUp : public UILabelDataLookup {
    DESCRIBE(JQMainLabelDataLookUp, UILabelDataLookup)
protected:
    std::string ApplyNumFormat(const std::string& text) const override;
};

}  // namespace game
