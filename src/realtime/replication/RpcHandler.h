#pragma once

#include "core/runtime/Action.h"
#include "realtime/replication/RpcArgument.h"

namespace QZ::Replication {

/// Receives a remote call. It throws if the arguments don't fit.
using RpcHandler = Action<const RpcArguments&>;

/// Throws std::invalid_argument unless the two are equal.
void CheckArgumentCount(size_t given, size_t expected);

/// A handler for a function that takes exactly these parameters.
template <class... Parameters>
RpcHandler MakeRpcHandler(Action<Parameters...> function) {
    return [function](const RpcArguments& arguments) {
        CheckArgumentCount(arguments.size(), sizeof...(Parameters));
        [&]<size_t... i>(std::index_sequence<i...>) {
            function(arguments[i].template Get<std::remove_cvref_t<Parameters>>()...);
        }(std::index_sequence_for<Parameters...>());
    };
}

/// Only for decltype: the callback type that fits a function or a lambda.
template <class... Parameters>
Action<Parameters...> ActionFor(void (*)(Parameters...));
template <class Lambda, class... Parameters>
Action<Parameters...> ActionFor(void (Lambda::*)(Parameters...) const);
template <class Lambda>
decltype(ActionFor(&Lambda::operator())) ActionFor(const Lambda&);

}  // namespace QZ::Replication
