#pragma once

#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <unordered_map>
#include <utility>
#include <vector>

namespace game {

/// A map that keeps the order in which its keys were first added.
template <class Key, class T>
class OrderedMap {
public:
    OrderedMap() = default;
    OrderedMap(std::initializer_list<std::pair<Key, T>> list) {
        for (const auto& [key, value] : list) Set(key, value);
    }

    /// Adds the value. If the key exists, replaces its value in place and returns false.
    bool Set(const Key& key, T value) {
        const auto [place, isNew] = places.try_emplace(key, entries.size());
        if (isNew) entries.emplace_back(key, std::move(value));
        else entries[place->second].second = std::move(value);
        return isNew;
    }
    /// Sorts the entries by their keys.
    void Sort() {
        std::ranges::sort(entries, {}, &std::pair<Key, T>::first);
        for (size_t place = 0; place < entries.size(); ++place) places[entries[place].first] = place;
    }
    /// Null when there is none.
    const T* Find(const Key& key) const {
        const auto place = places.find(key);
        return place == places.end() ? nullptr : &entries[place->second].second;
    }

    size_t Size() const { return entries.size(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a.entries == b.entries; }

private:
    std::vector<std::pair<Key, T>> entries;
    std::unordered_map<Key, size_t> places;
};

}  // namespace game
