#pragma once

#include "core/runtime/Action.h"
#include "service/ResponseCode.h"

#include <string>

namespace QZ::Lumox {
class EndPoint;
class Response;
}  // namespace QZ::Lumox

/// Tells the player what went wrong with requests. Request classes come here by themselves; screens with requests of
/// their own ask CheckAndShowModal.
namespace game::eResponseCodeUIExtensions {

using QZ::Lumox::eResponseCode;
using QZ::Lumox::Response;

std::string TranslateToUIText(eResponseCode response);

/// True when all is well. Otherwise the player learns why not, and a fatal error ends the session.
bool CheckAndShowModal(eResponseCode code);
bool CheckAndShowModal(const Response& response);

void ShowErrorDialogue(const std::string& message, const QZ::Action<>& callback = {});
void ShowErrorModal(eResponseCode code);
void ShowErrorModal(const Response& response, const QZ::Action<>& callback = {});

/// The text for an error that is a number; any other one as it is.
std::string ErrorTranslateHandler(const std::string& error);
/// Shows the error, and leaves it to others as well.
bool GlobalErrorHandler(Response& response, eResponseCode errCode);
/// Answers a request that was given up when the program went to the background, as if the server had nothing to say.
void SuspendHandler(Response& response);

/// Lets these and the busy spinner serve all requests; the game does so at its start.
void Install(QZ::Lumox::EndPoint& endPoint);

}  // namespace game::eResponseCodeUIExtensions
