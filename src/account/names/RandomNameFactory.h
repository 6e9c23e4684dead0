#pragma once

#include "account/names/NameFile.h"
#include "content/texts/Languages.h"

#include <memory>

namespace game {

/// Proposes names for characters, in the language that the player had at its first use.
class RandomNameFactory {
public:
    static RandomNameFactory& Instance();

    RandomNameFactory();

    /// Each file below "Name/" replaces the table before it, so the language's own wins over the common one.
    void LoadAllFromResources(QZ::Language locale, bool loadCommon);
    void LoadStringsInternal(std::string_view text, QZ::Language locale);
    std::string RandomName(bool isfemale) const { return m_File->RandomName(isfemale); }
    /// For an input: without the middle dot of some names, which the name rules refuse.
    std::string ProposeName(bool isfemale) const;
    void Release() { m_File->Clear(); }

private:
    void LoadFolder(const std::string& folder, QZ::Language locale);

    std::unique_ptr<NameFile> m_File = std::make_unique<NameFile>();
};

}  // namespace game
