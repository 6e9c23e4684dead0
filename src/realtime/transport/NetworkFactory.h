#pragma once

#include "realtime/transport/Network.h"

#include <memory>

/// Chooses a transport by the scheme of a session's URL.
namespace QZ::Lumox::NetworkFactory {

using Make = std::unique_ptr<Network> (*)();

/// Replaces an earlier entry for the scheme.
void Register(const std::string& scheme, Make make);
template <std::derived_from<Network> T>
void Register(const std::string& scheme) {
    Register(scheme, []() -> std::unique_ptr<Network> { return std::make_unique<T>(); });
}
void Unregister(const std::string& scheme);

/// Throws std::invalid_argument for a scheme that isn't registered.
std::unique_ptr<Network> Create(const std::string& url);

}  // namespace QZ::Lumox::NetworkFactory
