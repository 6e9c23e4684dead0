#include "service/net/Stream.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"

#include <cerrno>
#include <cstring>
#include <openssl/err.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <set>
#include <stdexcept>
#include <sys/socket.h>

namespace QZ::Net {

namespace {

using Certificate = std::unique_ptr<X509, void (*)(X509*)>;

/// Makes writing to a closed connection an ordinary error. By default, the signal SIGPIPE would end the program.
int WriteToSocket(BIO* stream, const char* bytes, int count) {
    BIO_clear_retry_flags(stream);
    const ssize_t sent = send(static_cast<int>(BIO_get_fd(stream, nullptr)), bytes, count, MSG_NOSIGNAL);
    if (sent < 0 && BIO_sock_should_retry(-1)) BIO_set_retry_write(stream);
    return static_cast<int>(sent);
}

/// The library's socket methods with our own write function. Never freed, since streams may be closed at any time.
const BIO_METHOD* SocketMethod() {
    static const BIO_METHOD* const method = [] {
        const BIO_METHOD* usual = BIO_s_socket();
        BIO_METHOD* own = BIO_meth_new(BIO_TYPE_SOCKET, "socket");
        BIO_meth_set_read(own, BIO_meth_get_read(usual));
        BIO_meth_set_write(own, WriteToSocket);
        BIO_meth_set_ctrl(own, BIO_meth_get_ctrl(usual));
        BIO_meth_set_create(own, BIO_meth_get_create(usual));
        BIO_meth_set_destroy(own, BIO_meth_get_destroy(usual));
        return own;
    }();
    return method;
}

std::string GetDer(const X509* certificate) {
    std::string der(std::max(0, i2d_X509(certificate, nullptr)), '\0');
    auto* end = reinterpret_cast<unsigned char*>(der.data());
    i2d_X509(certificate, &end);
    return der;
}

int CheckServer(X509_STORE_CTX* chain, void*);

void LogAlert(const SSL*, int where, int alert) {
    const int level = alert >> 8;
    const int description = alert & 0xFF;
    if (!(where & SSL_CB_ALERT) || description == SSL_AD_CLOSE_NOTIFY) return;
    if (where & SSL_CB_READ) return Debug::LogError("NotifyAlertReceived,{0},{1}", level, description);
    const char* cause = ERR_reason_error_string(ERR_peek_last_error());
    Debug::LogError("NotifyAlertRaised,{0},{1},{2},{3}", level, description, SSL_alert_desc_string_long(alert),
                    cause ? cause : "");
}

/// The TLS settings and trusted certificates that all connections share.
class Settings {
public:
    Settings() {
        SSL_CTX_set_verify(context.get(), SSL_VERIFY_PEER, nullptr);
        SSL_CTX_set_cert_verify_callback(context.get(), CheckServer, nullptr);
        SSL_CTX_set_info_callback(context.get(), LogAlert);
        // Many servers close the connection without the alert that TLS demands.
        SSL_CTX_set_options(context.get(), SSL_OP_IGNORE_UNEXPECTED_EOF);
        SSL_CTX_set_mode(context.get(), SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
        // Accept every certificate of the store as an anchor, also intermediate ones.
        X509_VERIFY_PARAM_set_flags(SSL_CTX_get0_param(context.get()), X509_V_FLAG_PARTIAL_CHAIN);
    }

    void Trust(X509* certificate) {
        trusted.insert(GetDer(certificate));
        X509_STORE_add_cert(SSL_CTX_get_cert_store(context.get()), certificate);
    }
    bool Trusts(const X509* certificate) const { return trusted.contains(GetDer(certificate)); }

    const std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> context{SSL_CTX_new(TLS_client_method()), SSL_CTX_free};

private:
    std::set<std::string> trusted;
};
Global<Settings> settings;

int CheckServer(X509_STORE_CTX* chain, void*) {
    if (settings->Trusts(X509_STORE_CTX_get0_cert(chain))) {
        X509_STORE_CTX_set_error(chain, X509_V_OK);
        return 1;
    }
    if (X509_verify_cert(chain) == 1) return 1;

    const char* reason = X509_verify_cert_error_string(X509_STORE_CTX_get_error(chain));
    ERR_raise_data(ERR_LIB_X509, ERR_R_X509_LIB, "%s", reason);
    // Sends the alert bad_certificate, whatever the reason is.
    X509_STORE_CTX_set_error(chain, X509_V_ERR_CERT_REJECTED);
    return 0;
}

}  // namespace

Stream MakeSocketStream(int socket) {
    Stream stream(BIO_new(SocketMethod()), BIO_free_all);
    BIO_set_fd(stream.get(), socket, BIO_CLOSE);
    return stream;
}

Stream MakeTlsStream(Stream stream, const std::string& serverName) {
    Stream encrypted(BIO_new_ssl(settings->context.get(), 1), BIO_free_all);
    SSL* session = nullptr;
    BIO_get_ssl(encrypted.get(), &session);
    SSL_set1_host(session, serverName.c_str());
    // Null if the name is an IP address, which must not be sent.
    SSL_set_tlsext_host_name(session, X509_VERIFY_PARAM_get0_host(SSL_get0_param(session), 0));
    BIO_push(encrypted.get(), stream.release());
    return encrypted;
}

std::string TakeStreamError() {
    std::string text;
    const char* detail = nullptr;
    int flags = 0;
    while (const unsigned long error = ERR_get_error_all(nullptr, nullptr, nullptr, &detail, &flags)) {
        if (!text.empty()) text += ": ";
        const char* reason = ERR_reason_error_string(error);
        text += flags & ERR_TXT_STRING ? detail : reason ? reason : "unknown";
    }
    return text.empty() ? std::strerror(errno) : text;
}

void TrustCertificate(std::string_view data) {
    if (data.empty()) return;
    const auto* bytes = reinterpret_cast<const unsigned char*>(data.data());
    const Certificate certificate(d2i_X509(nullptr, &bytes, static_cast<long>(data.size())), X509_free);
    if (!certificate) return LogError("Failed to load certificate! " + TakeStreamError());
    char name[256];
    X509_NAME_oneline(X509_get_subject_name(certificate.get()), name, sizeof name);
    Debug::Log("Adding cert {0}", name);
    settings->Trust(certificate.get());
}

}  // namespace QZ::Net
