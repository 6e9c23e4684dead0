/*
 * Turns the server's JSON for the message of the day into a status with its templates. Absent
 * fields become empty texts or 0, so a status made from null is simply inactive.
 */
#include "platform/news/MOTDStatus.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"

namespace QZ::Lumox {

MOTDTemplate::MOTDTemplate(const Value& data)
    : Name(Dot::String("name", data, "")),
      Title(Dot::String("title", data, "")),
      CallToAction(Dot::String("calltoaction", data, "")),
      ActionButton(Dot::String("actionbutton", data, "")),
      CDN(Dot::String("cdn", data, "")) {
    for (const auto& [name, value] : Dot::Object("params", data)) {
        // Other values are left out, so "size": 5 later counts as a missing parameter.
        if (auto* text = value.As<std::string>()) Params[name] = *text;
    }
}

std::string MOTDTemplate::GetParamAsImage(const std::string& param) const {
    const auto found = Params.find(param);
    return CDN.empty() || found == Params.end() || found->second.empty() ? "" : CDN + "/" + found->second;
}

MOTDStatus::MOTDStatus(const Value& data)
    : NumMOTDs(Dot::Integer("count", data, 0)), Url(Dot::String("url", data, "")) {
    for (const Value& entry : Dot::Array("templates", data)) {
        // Null entries are skipped, so there may be fewer templates than entries.
        if (entry) Templates.emplace_back(entry);
    }
}

std::string MOTDStatus::ToString() const {
    return Debug::Format("Active:{0} Url:{1} Templates:{2}", Active(), Url, Templates.size());
}

}  // namespace QZ::Lumox
