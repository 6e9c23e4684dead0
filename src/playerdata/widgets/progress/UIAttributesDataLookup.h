#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <optional>
#include <string>

namespace game {

/// Adds the bonus at its second path to what is at its first, and stores the sum at a path where others can show it.
/// Two numbers give a number; two tables a list of all entries of the first: [{"name": "attack", "value": 15}].
class UIAttributesDataLookup : public DataLookup {
    DESCRIBE(UIAttributesDataLookup, DataLookup)
public:
    std::string StorePath;
    /// Without a bonus there is no sum.
    bool NullWhenAdditionNull = false;
    /// Keeps a sum of numbers between 0 and 1.
    bool Clamp01 = false;

    void RestoreAttributes();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    /// None to remove what is stored, nothing to leave it.
    std::optional<Value> Add(const Value& base, const Value& bonus) const;
};

}  // namespace game
