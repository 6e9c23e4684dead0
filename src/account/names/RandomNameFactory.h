#pragma once

#include "core/util/Symbols.h"
#include "engine/frame/Task.h"

#include <array>
#include <string>
#include <vector>

namespace game {

/// Proposes names from the tables in assets/Name/, in the language that the player had at the first use.
class RandomNameFactory {
public:
    RandomNameFactory();
    static RandomNameFactory& Instance();

    /// The last table that is found counts.
    void LoadAllFromResources(QZ::Language locale, bool loadCommon);
    void LoadStringsInternal(std::string_view text, QZ::Language locale);
    /// Empty without a table.
    std::string RandomName(bool isfemale) const;
    void Release() { rows.clear(); }

private:
    /// Type, text, length and sex in a Chinese table; prefix, first name, last name and postfix in a Latin one.
    using Row = std::array<std::string, 4>;

    std::string MakeChineseName(bool isfemale) const;
    std::string MakeLatinName() const;

    std::vector<Row> rows;
    bool isChinese = false;
};

}  // namespace game
