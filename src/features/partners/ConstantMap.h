#pragma once

#include "gamedata/templates/tables/OrderedMap.h"

namespace game {

/// A table of constants that is safe to index with values from the server: an unknown key returns an empty value.
template <class Key, class T>
struct ConstantMap : OrderedMap<Key, T> {
    using OrderedMap<Key, T>::OrderedMap;

    T operator[](const Key& key) const {
        const T* found = this->Find(key);
        return found ? *found : T{};
    }
};

}  // namespace game
