#pragma once

#include <map>

namespace game {

/// A map of maps: dictionary[k1][k2]. Nothing uses it yet.
template <class T1, class T2, class T3>
class MultiKeyDictionary : public std::map<T1, std::map<T2, T3>> {
public:
    bool ContainsKey(const T1& k1, const T2& k2) const {
        const auto inner = this->find(k1);
        return inner != this->end() && inner->second.contains(k2);
    }
};

}  // namespace game
