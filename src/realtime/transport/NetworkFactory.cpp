/*
 * Maps URL schemes to functions that make transports, in one table for the whole program, so a
 * scheme has to be registered before Create gets a URL that uses it.
 */
#include "realtime/transport/NetworkFactory.h"

#include "core/bytes/Uri.h"
#include "engine/base/Global.h"

#include <map>

namespace QZ::Lumox::NetworkFactory {

static Global<std::map<std::string, Make>> types;

void Register(const std::string& scheme, Make make) {
    (*types)[scheme] = make;
}

void Unregister(const std::string& scheme) {
    types->erase(scheme);
}

std::unique_ptr<Network> Create(const std::string& url) {
    const std::string scheme = Uri(url).Scheme();
    const auto found = types->find(scheme);
    if (found == types->end()) throw std::invalid_argument("Uknown network type: " + scheme);
    return found->second();
}

}  // namespace QZ::Lumox::NetworkFactory
