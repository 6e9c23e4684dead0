#pragma once

#include "core/bytes/Hmac.h"
#include "practice/Request.h"

#include <set>

namespace practice {

/// What the game server demands of each request, whatever it asks: that it is signed, that it can be told from all
/// others, and that it belongs to a session once there are any.
class Rules {
public:
    explicit Rules(const std::string& key) : hmac(QZ::Hmac::Sha1(key)) {}

    /// What is wrong with the request, or "". The body is as it was sent.
    std::string FindFault(const Request& request, const std::string& body);

    void BeginSession(const std::string& token);
    void EndSessions() { sessions.clear(), wantsSession = true; }

private:
    std::string Sign(const Request& request, const std::string& body);

    QZ::Hmac hmac;
    /// By their tokens.
    std::set<std::string> sessions;
    bool wantsSession = false;
};

}  // namespace practice
