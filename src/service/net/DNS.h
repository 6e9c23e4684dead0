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

/// Reads the fallback addresses from a packaged text with lines like "api.example.com 10.0.0.1 10.0.0.2". Call it
/// before the first lookup.
void LoadHosts(std::string_view assetPath);

/// Empty if the host is unknown. Blocks for up to five seconds.
Addresses Lookup(const std::string& hostname);

/// The cached answer for a host; empty if there is none yet.
Addresses GetAddresses(const std::string& hostname);
/// The address itself if the text is one, otherwise nothing.
Addresses ParseIpAddress(const std::string& address);
/// The address worked, so it comes first from now on.
void StoreLast(const std::string& hostname, const std::string& address);
/// None of the host's addresses worked, so the resolver is asked again.
void Clear(const std::string& hostname);

/// For tests: replaces the system's resolver until the next reset. It may throw, and may take long.
void SetResolver(std::function<Addresses(const std::string& hostname)> resolver);

}  // namespace QZ::Net::DNS
