#pragma once

#include "engine/base/Value.h"

#include <string>
#include <vector>

namespace practice {

using namespace engine;

/// One field of what a server sends, with what it sends there instead:
///
///     for (const FieldDamage& damage : FieldDamage::FindAll(reply))
///         game.Spoil([damage](const std::string& path, Table& reply) { damage.Apply(reply); });
///
/// Where Damage hits many fields at random, these hit each field in each way: missing, empty, of another type, negative
/// and huge. Fields that hold an address stay as they are.
struct FieldDamage {
    /// Names and indices from the reply on, such as "result", "mails", "0", "id".
    std::vector<std::string> place;
    /// None for a missing field.
    Value replacement;

    /// Of items that are alike, those of a list or below numbers as names, only the first one counts.
    static std::vector<FieldDamage> FindAll(const Table& reply);

    /// A reply without the field stays as it is.
    void Apply(Table reply) const;
    /// "result.mails.0.id = -1"
    std::string ToText() const;
};

}  // namespace practice
