#include "core/bytes/Uri.h"

#include "engine/base/system/Log.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <stdexcept>

namespace QZ {

bool Uri::Parse(std::string_view url) {
    Slot(Component::Original) = url;
    const size_t colon = url.find(':');
    if (colon == 0 || colon == std::string_view::npos) return false;
    Slot(Component::Protocol) = url.substr(0, colon);
    std::string_view rest = url.substr(colon);
    if (!rest.starts_with("://")) return false;
    rest.remove_prefix(3);

    // The drive of "file://C:/folder" is no host.
    const size_t drive = rest.find(":/");
    if (Protocol() == "file" && drive != 0 && drive != std::string_view::npos) rest.remove_prefix(drive + 1);

    const size_t at = rest.substr(0, rest.find_first_of("/?")).find('@');
    if (at != std::string_view::npos) {
        ParseUser(rest.substr(0, at));
        rest.remove_prefix(at + 1);
    }

    const std::string_view host = rest.substr(0, rest.find_first_of("/?:"));
    Slot(Component::Host) = host;
    rest.remove_prefix(host.size());
    if (rest.empty()) return true;
    if (rest.starts_with(':') && !ParsePort(rest)) return false;

    const size_t question = rest.find('?');
    const std::string_view path = rest.substr(0, question);
    Slot(Component::Path) = path.empty() ? "/" : path;
    if (question != std::string_view::npos) Slot(Component::Query) = rest.substr(question + 1);
    return true;
}

void Uri::ParseUser(std::string_view user) {
    const size_t colon = user.find(':');
    Slot(Component::User) = user.substr(0, colon);
    if (colon != std::string_view::npos) Slot(Component::Password) = user.substr(colon + 1);
}

bool Uri::ParsePort(std::string_view& rest) {
    const std::string_view text = rest.substr(1, rest.find_first_of("/?") - 1);
    const auto port = ParseInt32(text);
    if (!port) return false;
    Slot(Component::Port) = ToText(*port);
    rest.remove_prefix(text.size() + 1);
    return true;
}

std::string Uri::GetComponent(Component component, std::string_view otherwise) const {
    const std::string& text = components[static_cast<size_t>(component)];
    return text.empty() ? std::string(otherwise) : text;
}

int32_t Uri::Port() const {
    const std::string text = GetComponent(Component::Port);
    if (text.empty()) return GetDefaultPort();
    const auto port = ParseInt32(text);
    if (!port) throw std::invalid_argument("\"" + text + "\" is no port");
    return *port;
}

int32_t Uri::GetDefaultPort() const {
    const std::string protocol = Protocol();
    if (protocol == "http" || protocol == "ws") return 80;
    if (protocol == "https" || protocol == "wss") return 443;
    if (protocol == "ssh") return 22;
    if (protocol == "ftp") return 21;
    return 0;
}

std::string Uri::HostAndPort() const {
    return Port() == GetDefaultPort() ? Host() : Host() + ":" + ToText(Port());
}

std::string Uri::PathAndQuery() const {
    return Query().empty() ? Path() : Path() + "?" + Query();
}

std::string Uri::ToString() const {
    std::string user = User();
    if (!user.empty()) {
        if (!Password().empty()) user += ":" + Password();
        user += "@";
    }
    return Protocol() + "://" + user + HostAndPort() + PathAndQuery();
}

void Uri::Print() const {
    for (int i = 0; i < static_cast<int>(Component::Count); ++i) {
        const auto component = static_cast<Component>(i);
        const std::string text = Replace(GetComponent(component), Password(), "***");
        LogInfo(Format("Component {0}:{1}", component, text));
    }
}

}  // namespace QZ
