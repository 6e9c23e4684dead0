#pragma once

#include "core/runtime/Action.h"
#include "service/PaidAPI.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

/// A server error that is shown as a floating text instead of an error dialog.
struct Refusal {
    std::string error;
    std::string textId;
    /// Called after the text was shown.
    QZ::Action<> then = {};
};

/// Base of the mine's request classes.
///
///     Post("/miner/minerUpgrade", {{"mid", mid}}, done, Refuse({{"minerUpgrade:cash not enough", "ID_NO_CASH"}}));
///
/// After an error that the filter handles, Post and PostOnce don't call the data handler. PostAndAnswer works like
/// PostOnce, but also calls it then, without a table.
class MiningAPI : public QZ::Lumox::PaidAPI {
public:
    /// Creates a handler that merges the reply into the player's data, and calls done(true) if the request succeeded.
    static DataHandler MergeReply(const QZ::Action<bool>& done);

    /// Receives the result, which may be of any type; empty if the request failed.
    using AnyResultHandler = QZ::Action<const std::optional<Value>&>;

protected:
    /// For requests whose result is a list or a text. Also calls the handler after an error that the filter handles.
    void SendForAnyResult(std::shared_ptr<QZ::Lumox::Request> request, const AnyResultHandler& done,
                          const ErrorFilter& filter = {});

    /// Creates a filter for errors that are equal to one of these texts.
    static ErrorFilter Refuse(std::vector<Refusal> refusals);
    /// Creates a filter for errors of the form "code" or "code,argument". The argument replaces {0} in the text.
    static ErrorFilter RefuseByCode(std::vector<Refusal> refusals);
    /// For requests that the server passes on to another one, which may be slow.
    static Refusal TimedOut() { return {"Read Timed out", "ID_System_Timeout"}; }
    /// Extends the filter: after an error that it handles, done is called without a table.
    static ErrorFilter AndAnswer(const ErrorFilter& filter, const DataHandler& done);

    /// Doesn't call back if it sends nothing, because an equal request waits.
    void PostAndAnswer(std::string_view path, const Table& fields, const DataHandler& done, const ErrorFilter& filter);
};

}  // namespace game
