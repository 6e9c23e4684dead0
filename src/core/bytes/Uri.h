#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace QZ {

ENUM(UriComponent, Original, Protocol, User, Password, Host, Port, Path, Query, Count)

/// An address like "https://user:password@host:8443/path?query", taken apart. Parts that it lacks read as empty, the
/// path as "/" and the port as the usual one of the protocol. Nothing is decoded or changed in case.
class Uri {
public:
    using Component = UriComponent;

    Uri() = default;
    explicit Uri(std::string_view url) { Parse(url); }

    /// False when the text stops making sense; what came before that is kept. Components that the text lacks keep what
    /// they were.
    bool Parse(std::string_view url);

    /// The component's text, or the other one when it is empty.
    std::string GetComponent(Component component, std::string_view otherwise = "") const;
    void SetComponent(Component component, std::string_view text) { Slot(component) = text; }

    std::string Protocol() const { return GetComponent(Component::Protocol); }
    std::string Scheme() const { return Protocol(); }
    std::string User() const { return GetComponent(Component::User); }
    std::string Password() const { return GetComponent(Component::Password); }
    std::string Host() const { return GetComponent(Component::Host); }
    std::string Path() const { return GetComponent(Component::Path, "/"); }
    std::string Query() const { return GetComponent(Component::Query); }
    /// Throws std::invalid_argument when SetComponent gave it anything but a number.
    int32_t Port() const;

    /// "host:8443", or "host" when the port is the protocol's usual one.
    std::string HostAndPort() const;
    std::string PathAndQuery() const;
    std::string ToString() const;

    /// Logs a line for each component, without the password.
    void Print() const;

private:
    void ParseUser(std::string_view user);
    bool ParsePort(std::string_view& rest);
    int32_t GetDefaultPort() const;

    std::string& Slot(Component component) { return components[static_cast<size_t>(component)]; }

    std::array<std::string, static_cast<size_t>(Component::Count)> components;
};

}  // namespace QZ
