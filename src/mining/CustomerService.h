#pragma once

/// The chat apps in which players reach the customer service. The mine's settings table names the accounts.
namespace game::CustomerService {

/// False where the operator has switched off recharges, exports and the customer service.
bool IsFunctionOn();
bool IsWhatsAppOn();

void OpenLine();
void OpenWhatsApp();
/// Opens the link that the settings table has under this name, or else the one that the build has under that.
void OpenChatLink(const char* setting, const char* builtIn);

/// Opens the conversation in the mailbox. Outside the service hours it names them instead, and returns false.
bool OpenMail();

}  // namespace game::CustomerService
