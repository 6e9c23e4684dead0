#pragma once

#include "core/Names.h"
#include "engine/base/Convert.h"
#include "engine/base/system/Log.h"

#include <sstream>
#include <string>
#include <vector>

namespace game {

/// One value for each level, written as "5,10,15". Nothing uses it yet.
template <class T>
class LeveledAttribute {
public:
    static constexpr char Separator = ',';

    explicit LeveledAttribute(T defaultValue) : defaultValue(std::move(defaultValue)) {}
    LeveledAttribute(const std::string& text, T defaultValue) : defaultValue(std::move(defaultValue)) {
        SetValues(text);
    }

    /// Keeps the values up to the first that can't be read. An empty text changes nothing.
    void SetValues(const std::string& text) {
        if (text.empty()) return;
        values.clear();
        std::istringstream pieces(text + Separator);
        for (std::string piece; std::getline(pieces, piece, Separator);) {
            T value{};
            if (!Convert<T>::FromValue(piece, value))
                return LogError("Can't read \"" + piece + "\" in the leveled attribute " + text);
            values.push_back(std::move(value));
        }
    }

    /// Levels start at 1. Levels beyond the list have the last value.
    T operator[](int level) const {
        if (values.empty()) return defaultValue;
        return level >= 1 && level <= std::ssize(values) ? values[level - 1] : values.back();
    }

    std::string ToString() const {
        std::string text = Convert<T>::ToValue((*this)[1]).ToText();
        for (size_t i = 1; i < values.size(); ++i) text += Separator + Convert<T>::ToValue(values[i]).ToText();
        return text;
    }

private:
    std::vector<T> values;
    T defaultValue;
};

}  // namespace game
