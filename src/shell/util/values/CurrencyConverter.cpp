/*
 * Converts money to US cents with a table of rates that is kept for the day. Each conversion runs
 * as a task: it downloads the table if today's is absent, finds the currency's line, divides by
 * its rate and calls back. All conversions share one table and one running download.
 */
#include "shell/util/values/CurrencyConverter.h"

#include "core/BuildConfig.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/device/Download.h"
#include "engine/frame/Task.h"

#include <cmath>
#include <optional>

namespace game::CurrencyConverter {

using namespace QZ;

namespace {

struct Rates {
    /// Lines such as "USD,EUR,Euro,2026-12-27,0.92": one dollar is 0.92 euros.
    std::string table;
    /// When the table was downloaded, in days since 2000.
    int day = -1;
    // Empty after a successful download. Convert reads it once its wait is over.
    std::string error;
    TaskHandle download;
};
Global<Rates> rates;

Task DownloadRates() {
    const std::string address = RequireBuildConfig("exchangeRates");
    Download download(address);
    co_await download;
    rates->error = download.GetError();
    if (rates->error.empty()) {
        rates->table = download.GetBytes();
        // Set only on success, so the next conversion after a failure downloads again.
        rates->day = Time::GetDaysFromY2K();
    } else {
        Debug::LogError("CurrencyConverter: no exchange rates from {0}: {1}", address, rates->error);
    }
}

std::optional<double> FindRate(const std::string& currency) {
    constexpr size_t kRateField = 4;
    for (const std::string& line : Split(rates->table, '\n')) {
        // The comma after the code makes the whole field match, not just its beginning.
        if (!line.starts_with("USD," + currency + ",")) continue;
        const std::vector<std::string> fields = Split(line, ',');
        const double rate = fields.size() > kRateField ? ParseDouble(Trim(fields[kRateField])).value_or(0) : 0;
        if (rate > 0 && std::isfinite(rate)) return rate;
    }
    return {};
}

// The currency is taken by value because the task outlives the caller's string.
Task Convert(double amount, std::string currency, Action<std::string, int64_t> callback) {
    if (currency.size() != 3) co_return callback("bad three digit currency code", 0);
    if (rates->day != Time::GetDaysFromY2K()) {
        // Conversions that start during a download wait for that one.
        if (!rates->download.IsRunning()) rates->download = engine::StartTask(DownloadRates());
        co_await rates->download;
        if (!rates->error.empty()) co_return callback(rates->error, 0);
    }
    const std::optional<double> rate = FindRate(currency);
    if (!rate) co_return callback("conversion could not be found", 0);
    constexpr double kMostCents = 1e15;
    // The rate is units per dollar, hence the division: 4 euros at 0.8 are 400 / 0.8 = 500 cents.
    const double cents = std::round(amount * 100 / *rate);
    // Written as a negation so that NaN is refused too. The limit keeps the cast to int64_t in
    // range.
    if (!(std::abs(cents) < kMostCents)) co_return callback("the amount is too large", 0);
    callback("", static_cast<int64_t>(cents));
}

}  // namespace

void ConvertToUSCents(double amount, const std::string& currency, const Action<std::string, int64_t>& callback) {
    engine::StartTask(Convert(amount, currency, callback));
}

void ConvertToUSD(double amount, const std::string& currency, const Action<std::string, double>& callback) {
    ConvertToUSCents(amount, currency, [callback](const std::string& error, int64_t cents) {
        callback(error, static_cast<double>(cents) / 100);
    });
}

}  // namespace game::CurrencyConverter
