/*
 * Reduces two bound values to the integers a and b at each update and picks one of three colours
 * by their order. The numbers come straight from the values or, with IsRandomOrder, from a table
 * and its namesake in a list.
 */
#include "playerdata/widgets/states/UIWidgetColorCompareDataLookup.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Widget.h"

namespace game {

DESCRIBE_MEMBERS(UIWidgetColorCompareDataLookup, IfEqualColor, IfBiggerColor, IfSmallerColor, IsRandomOrder,
                 CompareNamePath, CompareValuePath)

void UIWidgetColorCompareDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const Value first = GetBoundData<Value>(0);
    const Value second = GetBoundData<Value>(1);
    auto* widget = GetSceneObject().Get<Widget>();
    if (!first || !second || !widget) return;

    // If IsRandomOrder is set but the types do not fit, both stay 0 and the widget gets
    // IfEqualColor.
    int32_t a = 0;
    int32_t b = 0;
    if (!IsRandomOrder) {
        a = QZ::Dot::Integer("", first, 0);
        b = QZ::Dot::Integer("", second, 0);
    } else if (first.As<Table>() && second.As<List>()) {
        a = QZ::Dot::Integer(CompareValuePath, first, 0);
        b = FindPartner(*first.As<Table>(), *second.As<List>());
    }
    // The first number is judged against the second: 3 and 5 give IfSmallerColor.
    widget->SetColour(a < b ? IfSmallerColor : a > b ? IfBiggerColor : IfEqualColor);
}

/// The number of the last one with the same name, or the item's own.
int32_t UIWidgetColorCompareDataLookup::FindPartner(const Table& item, const List& others) const {
    const std::string name = item[CompareNamePath].ToText();
    // Starting from the item's own number gives an item without a namesake IfEqualColor.
    int32_t number = QZ::Dot::Integer("", item[CompareValuePath], 0);
    for (const Value& entry : others) {
        auto* other = entry.As<Table>();
        if (other && (*other)[CompareNamePath].ToText() == name)
            number = QZ::Dot::Integer("", (*other)[CompareValuePath], 0);
    }
    return number;
}

}  // namespace game
