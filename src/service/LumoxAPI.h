#pragma once

#include "engine/base/Ref.h"
#include "service/EndPoint.h"
#include "service/ResponseCode.h"

#include <memory>
#include <string>
#include <string_view>

namespace QZ::Lumox {

/// Error handlers, called in turn until one returns true because it has dealt with the error.
class ErrorHandlers : public Function<bool, Response&, eResponseCode> {
public:
    bool Handle(Response& response, eResponseCode code) const;
};

/// Base of the request classes: each feature has one, with a method for each of its requests.
///
///     void MailAPI::HasRead(const std::string& mailId, const DataHandler& done) {
///         Post("/mailbox/hasRead", {{"mailId", mailId}}, done);
///     }
///
/// The base class shows the busy spinner, signs the request and shows errors.
class LumoxAPI : public Tracked {
public:
    /// Takes the reply's table after a success; it is empty if the server sent no data. Takes an empty Value after a
    /// failure; the player has already seen the error then.
    using DataHandler = Action<const Value&>;
    /// Called with the error's text before any other handler. True means handled: no other handler is called, and the
    /// session goes on.
    using ErrorFilter = Function<bool, const std::string&>;
    /// Takes the error, "" on success, and the server's result.
    using Callback = Action<std::string, Value>;

    /// On the hub's endpoint.
    LumoxAPI();
    explicit LumoxAPI(EndPoint& endPoint) : endPoint(&endPoint) {}

    /// Handlers for errors of this object's requests, and after them those for the requests of all objects.
    ErrorHandlers ErrorHandler;
    static ErrorHandlers& GlobalErrorHandler();
    /// The same for results.
    Action<Response&> ResultHandler;
    static Action<Response&>& GlobalResultHandler();

    /// Called with true when a request begins that the player waits for, and with false when it is answered.
    static Action<bool>& BusyHandler();

    /// Passes the response to the handlers. True if it was a success whose result the caller should use.
    virtual bool ProcessResponse(Response& response);
    /// True when a handler has dealt with the error.
    virtual bool ProcessError(Response& response, eResponseCode code);
    virtual bool ProcessResult(Response& response);

    /// The number in an error: 0 for none, -1 for a text.
    static int CheckError(const Value& error);

protected:
    /// Posts the fields while the player waits. Gives the request's id.
    int Post(std::string_view path, const Table& fields, const DataHandler& done = {}, const ErrorFilter& filter = {});
    /// The same without the busy spinner.
    int PostQuietly(std::string_view path, const Table& fields, const DataHandler& done = {},
                    const ErrorFilter& filter = {});

    /// For requests that need more than that: with retries of their own, for example.
    int BlockService(std::shared_ptr<Request> request, const DataHandler& done = {}, const ErrorFilter& filter = {});
    int Service(std::shared_ptr<Request> request, const DataHandler& done = {}, const ErrorFilter& filter = {});
    /// For managers that deal with errors themselves: calls no handlers.
    int Send(std::shared_ptr<Request> request, const Callback& callback);

    /// True if the filter has dealt with the response's error.
    static bool IsHandled(Response& response, const ErrorFilter& filter);

    EndPoint& GetEndPoint() const { return *endPoint; }

private:
    void Finish(Response& response, const DataHandler& done, const ErrorFilter& filter);

    Ref<EndPoint> endPoint;
};

}  // namespace QZ::Lumox
