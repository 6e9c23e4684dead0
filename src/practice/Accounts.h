#pragma once

#include "practice/Server.h"

namespace practice {

/// Delivers a code in place of an SMS; called on one of the server's threads.
using SendSms = Delegate<void(const std::string& phone, const std::string& code)>;

/// Lets the server also play the publisher's phone-account server, and offer several worlds. The guest and one ready
/// phone account have the practice player in world 1, and registered accounts begin without a character. All of it
/// lasts as long as the server.
void ServeAccounts(Server& server, const SendSms& sendSms = {});

/// The login data of a character that was created a moment ago, as an answer to "/auth/accountData". Friends, letters,
/// miners and amounts depend on the uid.
Table DescribeNewcomer(int64_t uid, const std::string& name, int32_t level = 1);

}  // namespace practice
