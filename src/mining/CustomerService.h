#pragma once

/// The chat apps in which players reach the customer service. The mine's settings table names the accounts.
namespace game::CustomerService {

/// False where the operator has switched off recharges, exports and the customer service.
bool IsFunctionOn();
bool IsWhatsAppOn();

void OpenLine();
void OpenWhatsApp();

}  // namespace game::CustomerService
