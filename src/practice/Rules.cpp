/*
 * Checks a request step by step and returns the first fault: in the signature, the nonce or the
 * session. Sign computes the signature that the request should have, and BeginSession collects the
 * tokens that FindFault accepts.
 */
#include "practice/Rules.h"

#include "core/bytes/Encoding.h"
#include "core/bytes/QueryString.h"

#include <algorithm>

namespace practice {

using namespace QZ;

static bool IsNonce(const std::string& text) {
    return text.size() == 24 && text.find_first_not_of("0123456789abcdef") == text.npos;
}

std::string Rules::FindFault(const ApiRequest& request, const std::string& body) {
    // Anyone can read public information and report errors, without a signature or a session.
    if (request.path.starts_with("/public/") || request.path == "/bugs") return "";
    if (request.query["sig"].ToText() != Sign(request, body)) return "the signature is wrong";
    // Checks only the form; Server::Process finds nonces that were used before.
    if (request.method == "POST" && !IsNonce(request.data["nonce"].ToText())) return "there is no nonce";
    // At the login there is no session yet, or an expired one.
    const bool isAuth = request.path.starts_with("/auth/") || request.path.starts_with("/user/");
    // Of the paths under "/auth/" and "/user/", only the account data needs a session.
    const bool isLogin = isAuth && request.path != "/auth/accountData";
    const bool isKnown = sessions.contains(request.query["stoken"].ToText());
    // Until BeginSession or EndSessions is called, wantsSession is false and requests pass without
    // a session.
    return wantsSession && !isKnown && !isLogin ? "the session has ended" : "";
}

std::string Rules::Sign(const ApiRequest& request, const std::string& body) {
    std::string content = body;
    // A GET is signed by its query, without the signature itself: "b=2&a=1&sig=…" becomes
    // "a=1&b=2".
    if (request.method == "GET") {
        Table query;
        for (const auto& [name, value] : request.query) {
            if (name != "sig") query.Set(name, value);
        }
        content = QueryString::StringifySorted(query);
    }
    return Encoding::ToBase64String(
        hmac.Hash(request.method + "\n" + request.host + "\n" + request.path + "\n" + content + "\n"));
}

void Rules::BeginSession(const std::string& token) {
    sessions.insert(token);
    wantsSession = true;
}

}  // namespace practice
