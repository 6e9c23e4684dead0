#pragma once

#include "practice/Server.h"

namespace practice {

/// Delivers a code instead of an SMS. Called on a thread of the server.
using SendSms = Delegate<void(const std::string& phone, const std::string& code)>;

/// Lets the server also play the publisher's server for phone accounts, and offer several worlds. The guest and one
/// phone account have the practice player in world 1. Accounts that are registered later have no character at first.
/// All accounts are lost when the server ends.
void ServeAccounts(Server& server, const SendSms& sendSms = {});

/// The login data of a new character, as an answer to "/auth/accountData". It is slightly different for each uid. The
/// hero is one that can be chosen in "Create your hero"; if it is empty, the character is Mira.
Table DescribeNewcomer(int64_t uid, const std::string& name, int32_t level = 1, const std::string& hero = "");

/// The stat template of a hero that players can choose; 0 for all others. A partner with the same looks has it, too.
int GetStatTemplate(const std::string& hero);

}  // namespace practice
