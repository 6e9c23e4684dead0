#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/frame/Task.h"

#include <string>

/// The requests to the publisher's account server. They tell the player what went wrong in a floating text.
///
/// One is under way at a time: a call made meanwhile is dropped, and never calls back.
namespace game::UIAccountController {

bool IsRequesting();

/// Has a reset code sent to the phone. Calls back with "OK" or the server's refusal; not after a network failure.
void Forgetpassword(const std::string& phone, const QZ::Action<const std::string&>& callback, bool isShowSuccessTips);
/// Calls back with whether the code was accepted.
void ForgetpasswordVerify(const std::string& phone, const std::string& rcode, const QZ::Action<bool>& callback,
                          bool isShowSuccessTips);
/// The old password is empty after a verified code. Calls back only on success.
void Modifypassword(const std::string& phone, const std::string& originpwd, const std::string& securepwd,
                    const QZ::Action<>& callback, bool isShowSuccessTips);

/// The address of the account server, without a trailing slash.
std::string GetServerAddress();

}  // namespace game::UIAccountController
