#pragma once

#include "core/Names.h"

#include <string>
#include <vector>

namespace game {

/// A table of name parts, read from lines of five comma-separated fields below a header line.
class NameFile {
public:
    virtual ~NameFile() = default;

    /// Empty if the table is.
    virtual std::string RandomName(bool /*isfemale*/) const { return ""; }
    virtual void Read(std::string_view /*data*/) {}
    virtual void Clear() {}
};

/// A family name followed by a given name for the sex. The file lists all family names first.
class ZH_CN_NameFile : public NameFile {
public:
    std::string RandomName(bool isfemale) const override;
    void Read(std::string_view data) override;
    void Clear() override { *this = {}; }

private:
    struct NameEntry {
        std::string context;
        int32_t sex = 0;
    };

    std::string DrawGivenName(bool isfemale) const;

    std::vector<NameEntry> NameArray;
    int FirstNameCount = 0;
};

/// A first and a last part, sometimes with a prefix or a postfix; each is drawn from a row of its own.
class EN_NameFile : public NameFile {
public:
    std::string RandomName(bool isfemale) const override;
    void Read(std::string_view data) override;
    void Clear() override { NameArray.clear(); }

private:
    struct NameEntry {
        std::string Prefix;
        std::string FirstName;
        std::string LastName;
        std::string Postfix;
    };

    std::vector<NameEntry> NameArray;
};

}  // namespace game
