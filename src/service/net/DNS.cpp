/*
 * Turns host names into IP addresses for the network code. Lookup tries a literal address, then
 * the cached answers, then the resolver, and last the fallback hosts that LoadHosts read from an
 * asset. Only answers of the resolver are cached; StoreLast moves one address to their front, and
 * Clear drops them so that the next Lookup asks again.
 */
#include "service/net/DNS.h"

#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Global.h"
#include "engine/base/system/Thread.h"
#include "engine/base/text/Text.h"
#include "service/net/SystemAddresses.h"

#include <algorithm>
#include <chrono>
#include <future>
#include <iterator>
#include <map>
#include <mutex>
#include <random>
#include <sstream>
#include <thread>

namespace QZ::Net::DNS {

namespace {

using namespace std::chrono_literals;

constexpr auto kLongestWait = 5s;

Addresses AskSystem(const std::string& hostname, int flags = 0) {
    Addresses addresses;
    const SystemAddresses found = GetSystemAddresses(hostname, 0, flags);
    for (const addrinfo* entry = found.get(); entry; entry = entry->ai_next) {
        char text[NI_MAXHOST];
        // NI_NUMERICHOST writes the address as digits without a reverse lookup. Entries that can't
        // be converted are left out.
        if (getnameinfo(entry->ai_addr, entry->ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST) == 0)
            addresses.emplace_back(text);
    }
    return addresses;
}

struct Cache {
    std::function<Addresses(const std::string&)> resolver = [](const std::string& name) { return AskSystem(name); };
    /// Written only at start-up.
    std::map<std::string, Addresses> fallback;

    // Guards answers only; the resolver and the fallback are read without it.
    std::mutex lock;
    std::map<std::string, Addresses> answers;
};
Global<Cache> cache;

/// Nothing if the answer takes too long. The system's resolver can't be interrupted, so it runs on a detached thread,
/// which shares no data with the rest of the program.
Addresses AskInTime(const std::string& hostname) {
    // Copies the resolver and the name, because the thread may still run after this function has
    // given up on it.
    std::packaged_task<Addresses()> question([resolver = cache->resolver, hostname] { return resolver(hostname); });
    std::future<Addresses> answer = question.get_future();
    std::thread(std::move(question)).detach();

    const auto deadline = std::chrono::steady_clock::now() + kLongestWait;
    // Waits in steps of 10 ms, so a request to stop this thread is noticed soon and not only after
    // the full 5 s.
    while (answer.wait_for(10ms) != std::future_status::ready) {
        if (Thread::StopToken().stop_requested() || std::chrono::steady_clock::now() > deadline) return {};
    }
    // Also rethrows what the resolver threw, which Lookup catches and logs.
    return answer.get();
}

/// Shuffles the addresses, so that players spread over a host's servers, and puts IPv6 first.
void Order(Addresses& addresses) {
    std::ranges::shuffle(addresses, std::random_device());
    // Being stable, this keeps the shuffled order within both groups: v4a, v6a, v4b, v6b becomes
    // v6a, v6b, v4a, v4b. Only IPv6 addresses contain a colon.
    std::ranges::stable_partition(addresses,
                                  [](const std::string& address) { return address.find(':') != std::string::npos; });
}

void PutFirst(Addresses& addresses, const std::string& address) {
    const auto found = std::ranges::find(addresses, address);
    // The former first address takes the place of the found one. An address that isn't in the list
    // changes nothing.
    if (found != addresses.end()) std::iter_swap(found, addresses.begin());
}

std::vector<std::string> SplitFields(const std::string& line) {
    std::istringstream stream(line);
    return {std::istream_iterator<std::string>(stream), {}};
}

void LoadHost(const std::string& line) {
    const std::vector<std::string> fields = SplitFields(line);
    if (fields.empty() || fields[0].starts_with('#')) return;
    if (fields.size() < 2) return Debug::LogWarning("LoadHosts: invalid host {0}", line);
    // A field that starts with '#' ends the line: "host a b # note" adds a and b for host. An
    // invalid address is skipped with a warning, and the rest still count.
    for (size_t i = 1; i < fields.size() && !fields[i].starts_with('#'); ++i) {
        const Addresses parsed = ParseIpAddress(fields[i]);
        if (parsed.empty()) Debug::LogWarning("LoadHosts: invalid host {0}", line);
        else cache->fallback[fields[0]].push_back(parsed[0]);
    }
}

}  // namespace

Addresses ParseIpAddress(const std::string& address) {
    try {
        // With AI_NUMERICHOST the system accepts only literal addresses and never queries the
        // network for a name.
        return AskSystem(address, AI_NUMERICHOST);
    } catch (const std::runtime_error&) {
        return {};
    }
}

void LoadHosts(std::string_view assetPath) {
    auto* asset = LoadAsset<TextAsset>(assetPath);
    if (!asset) return Debug::LogWarning("LoadHosts: asset not exists {0}", assetPath);
    // A line end of "\r\n" turns into two line breaks; LoadHost skips the blank line between them.
    for (const std::string& line : Split(Replace(asset->text, "\r", "\n"), '\n')) LoadHost(line);
    asset->GiveUp();
}

Addresses GetAddresses(const std::string& hostname) {
    const std::lock_guard guard(cache->lock);
    const auto known = cache->answers.find(hostname);
    return known == cache->answers.end() ? Addresses() : known->second;
}

Addresses Lookup(const std::string& hostname) {
    if (const Addresses literal = ParseIpAddress(hostname); !literal.empty()) return literal;
    if (const Addresses known = GetAddresses(hostname); !known.empty()) return known;

    Addresses addresses;
    try {
        // The lock isn't held while waiting, so other threads can still look up hosts. Two of them
        // may ask for the same name at once; the later answer then replaces the earlier one.
        addresses = AskInTime(hostname);
    } catch (const std::exception& error) {
        Debug::LogError("failed to lookup {0} {1}", hostname, error.what());
    }
    if (!addresses.empty()) {
        // Done once before caching, so later lookups get the same order until StoreLast or Clear
        // changes it.
        Order(addresses);
        const std::lock_guard guard(cache->lock);
        return cache->answers[hostname] = addresses;
    }

    // A fallback isn't cached, so the next Lookup tries the resolver again.
    const auto fallback = cache->fallback.find(hostname);
    if (fallback == cache->fallback.end()) {
        Debug::LogError("failed to lookup {0}", hostname);
        return {};
    }
    Debug::LogWarning("failed to lookup {0}, use fall back dns", hostname);
    return fallback->second;
}

void StoreLast(const std::string& hostname, const std::string& address) {
    const std::lock_guard guard(cache->lock);
    const auto known = cache->answers.find(hostname);
    // A host without a cached answer, such as one found through the fallback, is left alone.
    if (known != cache->answers.end()) PutFirst(known->second, address);
}

void Clear(const std::string& hostname) {
    const std::lock_guard guard(cache->lock);
    cache->answers.erase(hostname);
}

void SetResolver(std::function<Addresses(const std::string&)> resolver) {
    // Must happen before other threads look up names, as AskInTime copies the resolver without a
    // lock.
    cache->resolver = std::move(resolver);
}

}  // namespace QZ::Net::DNS
