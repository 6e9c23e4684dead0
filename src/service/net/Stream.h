#pragma once

#include "core/Names.h"

#include <memory>
#include <openssl/bio.h>
#include <string>
#include <string_view>

namespace QZ::Net {

/// Bytes to and from a server, plain or encrypted; BIO_read and BIO_write move them.
using Stream = std::unique_ptr<BIO, void (*)(BIO*)>;

/// Through a connected socket, which is closed at the end.
Stream MakeSocketStream(int socket);

/// Encrypts what goes through another stream. BIO_do_handshake fails unless the server is trusted: its own certificate
/// is in the store, or its chain leads to one that is, all of it is valid today, and it is made out to the name.
Stream MakeTlsStream(Stream stream, const std::string& serverName);

/// What went wrong in the last call that failed on this thread.
std::string TakeStreamError();

/// Adds a certificate, in its binary form, to the store. It must be there before anybody connects.
void TrustCertificate(std::string_view data);

}  // namespace QZ::Net
