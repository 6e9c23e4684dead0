/*
 * Determines a left and a right number at each update and gives the label one of two colours,
 * depending on which is larger.
 */
#include "playerdata/widgets/states/UIColorSetDataLookup.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

DESCRIBE_MEMBERS(UIColorSetDataLookup, m_Label, ColorLeft, ColorRight, isConstLeft, ConstLeft, isRemoteLeft,
                 RemoteLeftIndex, isConstRight, ConstRight, isRemoteRight, RemoteRightIndex)

double UIColorSetDataLookup::GetLeft() const {
    // The constant wins if both flags are set; with neither flag, the number is 0.
    if (isConstLeft) return ConstLeft;
    return isRemoteLeft ? QZ::Dot::Double("", GetBoundData<Value>(RemoteLeftIndex), 0) : 0;
}

double UIColorSetDataLookup::GetRight() const {
    if (isConstRight) return ConstRight;
    return isRemoteRight ? QZ::Dot::Double("", GetBoundData<Value>(RemoteRightIndex), 0) : 0;
}

void UIColorSetDataLookup::OnLookupUpdate(const std::string& dataID, const Value&) {
    if (!dataID.empty()) SetColour(GetLeft());
}

void UIColorSetDataLookup::SetColour(double left) {
    // Equal numbers get ColorRight: 5 is not larger than 5.
    if (auto* label = NamedOrBeside(m_Label)) label->SetColour(left > GetRight() ? ColorLeft : ColorRight);
}

}  // namespace game
