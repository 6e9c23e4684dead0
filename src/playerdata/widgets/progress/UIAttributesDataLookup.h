#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <optional>
#include <string>

namespace game {

/// Adds the bonus at its second path to the value at its first, and stores the sum at StorePath for other widgets. Two
/// numbers give a number; two tables give a list of the first one's entries: [{"name": "attack", "value": 15}]. No
/// screen has it yet.
class UIAttributesDataLookup : public DataLookup {
    DESCRIBE(UIAttributesDataLookup, DataLookup)
public:
    std::string StorePath;
    /// Stores nothing if there is no bonus.
    bool NullWhenAdditionNull = false;
    /// Keeps a sum of numbers between 0 and 1.
    bool Clamp01 = false;

    void RestoreAttributes();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    /// The value to store: none removes the stored one, and std::nullopt keeps it.
    std::optional<Value> Add(const Value& base, const Value& bonus) const;
};

}  // namespace game
