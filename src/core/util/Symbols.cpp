#include "core/util/Symbols.h"

#include "engine/base/Text.h"

std::string QZ::Symbols::GetCode(Language language) {
    for (auto& [code, other] : LanguageCode) {
        if (other == language) return std::string(code);
    }
    return ToLower(ToText(language));
}
