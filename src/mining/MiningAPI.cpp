/*
 * Sends the mine's requests and sorts out how they end. The filters built here turn known server
 * errors into floating texts and return true when they have dealt with one, which is what lets
 * AndAnswer follow up with an empty Value. SendForAnyResult takes results of any type, so it
 * applies the filter and the response processing itself.
 */
#include "mining/MiningAPI.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/common/messages/Notices.h"

#include <algorithm>

namespace game {

using QZ::Lumox::Response;

namespace {

bool ShowRefusal(const std::vector<Refusal>& refusals, const std::string& error, const std::string& argument) {
    // The first entry with an equal text wins; a duplicate further down has no effect.
    const auto refusal = std::ranges::find(refusals, error, &Refusal::error);
    if (refusal == refusals.end()) return false;
    QZ::Debug::Log("MiningAPI: the server refused a request with \"{0}\"", error);
    ShowTip(refusal->textId.empty() ? "" : QZ::Localizer::Format(refusal->textId, argument));
    refusal->then();
    return true;
}

}  // namespace

MiningAPI::DataHandler MiningAPI::MergeReply(const QZ::Action<bool>& done) {
    return [done](const Value& result) {
        if (result) DataLookupsCache::Instance().CacheData(result);
        done(bool(result));
    };
}

MiningAPI::ErrorFilter MiningAPI::Refuse(std::vector<Refusal> refusals) {
    return [refusals = std::move(refusals)](const std::string& error) { return ShowRefusal(refusals, error, ""); };
}

MiningAPI::ErrorFilter MiningAPI::RefuseByCode(std::vector<Refusal> refusals) {
    return [refusals = std::move(refusals)](const std::string& error) {
        // Only the first comma splits: "invalidDate,[9,18]" gives the code "invalidDate" and the
        // argument "[9,18]". Without a comma, npos makes substr return the whole error.
        const size_t comma = error.find(',');
        return ShowRefusal(refusals, error.substr(0, comma), comma == error.npos ? "" : error.substr(comma + 1));
    };
}

MiningAPI::ErrorFilter MiningAPI::AndAnswer(const ErrorFilter& filter, const DataHandler& done) {
    return [done, filter](const std::string& error) {
        if (!filter(error)) return false;
        done(Value());
        return true;
    };
}

void MiningAPI::SendForAnyResult(std::shared_ptr<QZ::Lumox::Request> request, const AnyResultHandler& done,
                                 const ErrorFilter& filter) {
    BusyHandler()(true);
    GetEndPoint().Service(std::move(request), [self = Ref(this), done, filter](Response& response) {
        // Comes before the check of self, so the busy state also ends when this object is gone.
        BusyHandler()(false);
        if (!self) return;
        // A handled error ends the evaluation at once, so ProcessResponse doesn't get it.
        const bool hasSucceeded = !IsHandled(response, filter) && self->ProcessResponse(response) && response.sucessful;
        if (!hasSucceeded) return done(std::nullopt);
        done(std::optional<Value>(std::in_place, response.result));
    });
}

void MiningAPI::PostAndAnswer(std::string_view path, const Table& fields, const DataHandler& done,
                              const ErrorFilter& filter) {
    PostOnce(path, fields, done, AndAnswer(filter, done));
}

}  // namespace game
