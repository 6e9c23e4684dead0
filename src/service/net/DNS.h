#pragma once

#include "core/Names.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// Resolves host names. The system resolver's answers are cached until none of a host's addresses works. Thread-safe.
namespace QZ::Net::DNS {

/// In their text form ("10.0.0.1", "fd00::2"), in the order to try.
using Addresses = std::vector<std::string>;

/// Reads the table of hosts to fall back on, a packaged text with lines like "api.example.com 10.0.0.1 10.0.0.2".
/// It must be there before anybody asks.
void LoadHosts(std::string_view assetPath);

/// Empty when the host is unknown. May take five seconds.
Addresses Lookup(const std::string& hostname);

/// The address worked, so it comes first from now on.
void StoreLast(const std::string& hostname, const std::string& address);
/// None of the host's addresses worked, so the resolver is asked again.
void Clear(const std::string& hostname);

/// For tests, until the next reset: who is asked in place of the system's resolver. It may throw, and take its time.
void SetResolver(std::function<Addresses(const std::string& hostname)> resolver);

}  // namespace QZ::Net::DNS
