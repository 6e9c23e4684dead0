#pragma once

#include "engine/base/Value.h"

#include <string>
#include <vector>

namespace practice {

using namespace engine;

/// A field of a server's reply, and the wrong value that replaces it:
///
///     for (const FieldDamage& damage : FieldDamage::FindAll(reply))
///         game.Spoil([damage](const std::string& path, Table& reply) { damage.Apply(reply); });
///
/// Damage changes many fields at random. FindAll instead covers each field systematically: missing, empty, of another
/// type, negative and huge. Addresses aren't changed.
struct FieldDamage {
    /// The path from the reply to the field, such as "result", "mails", "0", "id".
    std::vector<std::string> place;
    /// Null if the field is removed.
    Value replacement;

    /// Only the first item of a list, or of a table whose keys are numbers, is damaged, since the others are similar.
    static std::vector<FieldDamage> FindAll(const Table& reply);

    /// Does nothing if the reply doesn't have the field.
    void Apply(Table reply) const;
    /// For example "result.mails.0.id = -1".
    std::string ToText() const;
};

}  // namespace practice
