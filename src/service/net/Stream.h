#pragma once

#include "core/Names.h"

#include <memory>
#include <openssl/bio.h>
#include <string>
#include <string_view>

namespace QZ::Net {

/// A plain or encrypted connection, used with BIO_read and BIO_write.
using Stream = std::unique_ptr<BIO, void (*)(BIO*)>;

/// Takes over a connected socket, and closes it at the end.
Stream MakeSocketStream(int socket);

/// Adds TLS to another stream. BIO_do_handshake fails unless the server is trusted: either its own certificate is in
/// the store, or its chain leads to one that is, all certificates are valid today, and its own names this server.
Stream MakeTlsStream(Stream stream, const std::string& serverName);

/// Why the last call on this thread failed.
std::string TakeStreamError();

/// Adds a DER certificate to the store. Call it before the first connection is made.
void TrustCertificate(std::string_view data);

}  // namespace QZ::Net
