#pragma once

#include "core/runtime/Action.h"

#include <cstdint>
#include <string>

/// Converts amounts of money into US dollars. The exchange rates come from the address "exchangeRates" of the build's
/// configuration, and are downloaded at most once a day. Nothing uses it yet.
namespace game::CurrencyConverter {

/// Calls back with an error text, or with "" and the dollars, rounded to cents. The currency is a code like "EUR".
void ConvertToUSD(double amount, const std::string& currency, const QZ::Action<std::string, double>& callback);
/// The same in whole cents.
void ConvertToUSCents(double amount, const std::string& currency, const QZ::Action<std::string, int64_t>& callback);

}  // namespace game::CurrencyConverter
