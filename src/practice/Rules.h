#pragma once

#include "core/bytes/Hmac.h"
#include "practice/ApiRequest.h"

#include <set>

namespace practice {

/// The game server's rules for all requests: a signature, a unique nonce and, after the first login, a valid session.
class Rules {
public:
    explicit Rules(const std::string& key) : hmac(QZ::Hmac::Sha1(key)) {}

    /// The error text; empty if the request is valid. The body is the unparsed text.
    std::string FindFault(const ApiRequest& request, const std::string& body);

    void BeginSession(const std::string& token);
    void EndSessions() { sessions.clear(), wantsSession = true; }

private:
    std::string Sign(const ApiRequest& request, const std::string& body);

    QZ::Hmac hmac;
    /// The tokens of all sessions.
    std::set<std::string> sessions;
    bool wantsSession = false;
};

}  // namespace practice
