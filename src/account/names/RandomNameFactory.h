#pragma once

#include "account/names/NameFile.h"
#include "content/texts/Languages.h"

#include <memory>

namespace game {

/// Creates random character names, in the language that was selected when this object was created.
class RandomNameFactory {
public:
    static RandomNameFactory& Instance();

    RandomNameFactory();

    /// Each file in "Name/" replaces the previous table, so the table of the language replaces the common one.
    void LoadAllFromResources(QZ::Language locale, bool loadCommon);
    void LoadStringsInternal(std::string_view text, QZ::Language locale);
    std::string RandomName(bool isfemale) const { return m_File->RandomName(isfemale); }
    /// Creates a name without the middle dot, which the name rules don't allow.
    std::string ProposeName(bool isfemale) const;
    void Release() { m_File->Clear(); }

private:
    void LoadFolder(const std::string& folder, QZ::Language locale);

    std::unique_ptr<NameFile> m_File = std::make_unique<NameFile>();
};

}  // namespace game
