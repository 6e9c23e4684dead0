#pragma once

namespace JIUTils {

/// What a function gives for the items of a list, added up.
template <class List, class Function>
int JITUtils_Sum(const List& set, Function sumFunction) {
    int sum = 0;
    for (const auto& item : set) sum += sumFunction(item);
    return sum;
}

}  // namespace JIUTils
