#pragma once

#include "service/net/ITcpClient.h"

#include <memory>
#include <string_view>

/// Creates connections, and holds the server certificates that they trust.
namespace QZ::Net::TcpClientFactory {

std::unique_ptr<ITcpClient> Create(bool secure);

/// Trusts a certificate in its binary form. All must be there before anybody connects.
void AddCertificate(std::string_view data);

/// Trusts the first certificate of each packaged text below a folder ("-----BEGIN CERTIFICATE-----…").
void LoadCertStore(std::string_view path);

}  // namespace QZ::Net::TcpClientFactory
