#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <deque>

namespace game {

/// The rows of a chat list. They are copies of the first row in the layout. When the list is full, the oldest row is
/// reused.
template <class Row>
class ChatRows {
public:
    bool IsEmpty() const { return mActive.empty(); }

    /// Returns a row for a new message, as the last child of the table.
    Row& Use(SceneObject& table, size_t capacity) {
        if (mActive.size() >= capacity) RecycleOldest();
        if (mPool.empty()) mPool.push_back(Clone(mActive.back()->GetSceneObject(), &table).template Get<Row>());
        Row& row = *mActive.emplace_back(mPool.back());
        mPool.pop_back();
        row.GetSceneObject().SetSiblingIndex(static_cast<int>(mActive.size() + mPool.size()) - 1);
        row.GetSceneObject().SetActive(true);
        return row;
    }

    /// Hides all rows. Must be called before the first Use, to collect the rows of the layout.
    void RecycleAll(SceneObject& table) {
        if (mActive.empty() && mPool.empty()) {
            for (Row* row : table.GetAllBelow<Row>(Search::All)) mActive.push_back(row);
        }
        while (!mActive.empty()) RecycleOldest();
    }

private:
    void RecycleOldest() {
        mActive.front()->Clean();
        mActive.front()->GetSceneObject().SetActive(false);
        mPool.push_back(mActive.front());
        mActive.pop_front();
    }

    /// Oldest first.
    std::deque<Ref<Row>> mActive;
    std::vector<Ref<Row>> mPool;
};

}  // namespace game
