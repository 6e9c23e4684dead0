#pragma once

namespace JIUTils {

/// The sum of a function's results for all items of a list. Nothing uses it yet.
template <class List, class Function>
int JITUtils_Sum(const List& set, Function sumFunction) {
    int sum = 0;
    for (const auto& item : set) sum += sumFunction(item);
    return sum;
}

}  // namespace JIUTils
