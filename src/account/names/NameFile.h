#pragma once

#include "core/Names.h"

#include <string>
#include <vector>

namespace game {

/// A table of name parts. Each line has five comma-separated fields, and the first line is a header.
class NameFile {
public:
    virtual ~NameFile() = default;

    /// Empty if the table is empty.
    virtual std::string RandomName(bool /*isfemale*/) const { return ""; }
    virtual void Read(std::string_view /*data*/) {}
    virtual void Clear() {}
};

/// Combines a family name with a given name for the sex. In the file, all family names come first.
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

/// Combines a first and a last part, sometimes with a prefix or a postfix. Each part is from another random row.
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
