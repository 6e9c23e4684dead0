#pragma once

#include "playerdata/typed/INodeData.h"

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

namespace game {

/// Updates keep the existing rows, so a screen that holds a row sees later changes.
template <class Row>
using SharedRows = std::vector<std::shared_ptr<Row>>;

/// The first row whose member has this value; null if there is none.
template <class Row, class Member, class Key>
std::shared_ptr<Row> FindRow(const SharedRows<Row>& rows, Member member, const Key& key) {
    const auto row = std::ranges::find_if(rows, [&](const auto& each) { return (*each).*member == key; });
    return row == rows.end() ? nullptr : *row;
}

template <class Row, class Member, class Key>
void RemoveRows(SharedRows<Row>& rows, Member member, Key key) {
    std::erase_if(rows, [&](const auto& each) { return (*each).*member == key; });
}

/// A node that handles partial updates in the same way as full ones.
class UniformNode : public INodeData {
public:
    void OnMerge(const Value& obj) final { OnUpdate(obj); }
};

}  // namespace game
