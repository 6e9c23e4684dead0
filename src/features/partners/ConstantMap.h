#pragma once

#include "gamedata/templates/OrderedMap.h"

namespace game {

/// A table of constants that is indexed by what the server sends: an unknown key gives an empty value.
template <class Key, class T>
struct ConstantMap : OrderedMap<Key, T> {
    using OrderedMap<Key, T>::OrderedMap;

    T operator[](const Key& key) const {
        const T* found = this->Find(key);
        return found ? *found : T{};
    }
};

}  // namespace game
