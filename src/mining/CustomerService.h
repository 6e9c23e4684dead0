#pragma once

/// Opens the chats and the mailbox of the customer service. The accounts are in the mine's settings table.
namespace game::CustomerService {

/// False if the operator has switched off recharges, exports and the customer service.
bool IsFunctionOn();
bool IsWhatsAppOn();

void OpenLine();
void OpenWhatsApp();
/// Opens the link with this name in the settings table or, if there is none, the link builtIn of the build settings.
void OpenChatLink(const char* setting, const char* builtIn);

/// Opens the conversation in the mailbox. Outside the service hours, shows these hours and returns false.
bool OpenMail();

}  // namespace game::CustomerService
