#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// The layout of a message of the day.
struct MOTDTemplate {
    explicit MOTDTemplate(const Value& data);

    std::string Name;
    std::string Title;
    std::string CallToAction;
    std::string ActionButton;
    /// Where its pictures are.
    std::string CDN;
    std::map<std::string, std::string> Params;

    bool IsValid() const { return !Name.empty(); }
    /// The address of the picture that a parameter names, or "".
    std::string GetParamAsImage(const std::string& param) const;
};

struct MOTDStatus {
    MOTDStatus() = default;
    explicit MOTDStatus(const Value& data);

    int32_t NumMOTDs = 0;
    /// The page that shows them.
    std::string Url;
    std::vector<MOTDTemplate> Templates;

    bool Active() const { return !Url.empty(); }
    std::string ToString() const;
};

}  // namespace QZ::Lumox
