#pragma once

#include "core/runtime/Action.h"
#include "service/PaidAPI.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

/// An error of the server that the player is told about in a floating text, in place of the error dialog.
struct Refusal {
    std::string error;
    std::string textId;
    /// Called after the text is shown.
    QZ::Action<> then = {};
};

/// Base of the mine's request classes. A data handler gets a table only when the server has done what was asked.
///
///     Post("/miner/minerUpgrade", {{"mid", mid}}, done, Refuse({{"minerUpgrade:cash not enough", "ID_NO_CASH"}}));
///
/// After an error that its filter takes, Post and PostOnce leave the handler uncalled. PostAndAnswer, which sends once,
/// too, calls it with none.
class MiningAPI : public QZ::Lumox::PaidAPI {
public:
    bool ProcessResponse(QZ::Lumox::Response& response) override;

    /// A handler that merges the reply into the player's data, and then tells whether there was one.
    static DataHandler MergeReply(const QZ::Action<bool>& done);

    /// Gets the result, whatever its kind; nothing when the request has failed.
    using AnyResultHandler = QZ::Action<const std::optional<Value>&>;

protected:
    /// For requests whose result is a list or a text. The handler is also called after an error that the filter takes.
    void SendForAnyResult(std::shared_ptr<QZ::Lumox::Request> request, const AnyResultHandler& done,
                          const ErrorFilter& filter = {});

    /// Takes the errors whose whole text is listed.
    static ErrorFilter Refuse(std::vector<Refusal> refusals);
    /// Takes errors of the form "code" or "code,argument" by their code. The argument fills {0} of the text.
    static ErrorFilter RefuseByCode(std::vector<Refusal> refusals);
    /// The same filter, after which the handler is called with none.
    static ErrorFilter AndAnswer(const ErrorFilter& filter, const DataHandler& done);

    void PostAndAnswer(std::string_view path, const Table& fields, const DataHandler& done, const ErrorFilter& filter);
};

}  // namespace game
