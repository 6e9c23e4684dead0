/*
 * Makes X.509 certificates in memory with OpenSSL, for tests that need a TLS server. The
 * constructor does the work: it fills in the fields, then signs with the issuer's key or with its
 * own. After that the const methods hand the result out as DER, as PEM or within a server's TLS
 * context. An issuer must be complete before the certificates that it signs, because its name and
 * key are read while they are constructed.
 */
#pragma once

#include "engine/testing/TcpServer.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <string>
#include <vector>

namespace engine {

/// A certificate and its key, made on the spot:
///
///     const TestCertificate authority({.name = "Test Authority", .isAuthority = true});
///     const TestCertificate own({.name = "game", .host = "DNS:localhost", .issuer = &authority});
///     HttpServer server(answer, own.MakeTlsContext({&authority}));
class TestCertificate {
public:
    struct Options {
        std::string name;
        /// The address that it is valid for: "DNS:localhost" or "IP:127.0.0.1".
        std::string host = {};
        bool isAuthority = false;
        /// Null for a certificate that signs itself.
        const TestCertificate* issuer = nullptr;
        // Both count days from now, so the defaults reach from yesterday to tomorrow; -3 and -1
        // give a certificate that has already expired.
        int firstDay = -1;
        int lastDay = 1;
    };

    explicit TestCertificate(const Options& options) {
        static int serial = 0;
        X509_set_version(certificate.get(), X509_VERSION_3);
        ASN1_INTEGER_set(X509_get_serialNumber(certificate.get()), ++serial);
        X509_time_adj_ex(X509_getm_notBefore(certificate.get()), options.firstDay, 0, nullptr);
        X509_time_adj_ex(X509_getm_notAfter(certificate.get()), options.lastDay, 0, nullptr);
        X509_set_pubkey(certificate.get(), key.get());

        const auto* name = reinterpret_cast<const unsigned char*>(options.name.c_str());
        X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate.get()), "CN", MBSTRING_UTF8, name, -1, -1, 0);
        // The subject must be set by now: a certificate that signs itself takes its issuer's name
        // from there.
        const TestCertificate& issuer = options.issuer ? *options.issuer : *this;
        X509_set_issuer_name(certificate.get(), X509_get_subject_name(issuer.certificate.get()));

        if (!options.host.empty()) Extend(NID_subject_alt_name, options.host);
        Extend(NID_basic_constraints, options.isAuthority ? "critical,CA:TRUE" : "critical,CA:FALSE");
        // The signature covers the fields and extensions above, so it has to come last.
        X509_sign(certificate.get(), issuer.key.get(), EVP_sha256());
    }

    std::string GetDer() const {
        // The first call only measures. The second writes and moves `end` past the last byte, so
        // it gets a pointer of its own.
        std::string der(i2d_X509(certificate.get(), nullptr), '\0');
        auto* end = reinterpret_cast<unsigned char*>(der.data());
        i2d_X509(certificate.get(), &end);
        return der;
    }

    /// As text: "-----BEGIN CERTIFICATE-----…".
    std::string GetPem() const {
        const std::unique_ptr<BIO, int (*)(BIO*)> text(BIO_new(BIO_s_mem()), BIO_free);
        PEM_write_bio_X509(text.get(), certificate.get());
        const char* start = nullptr;
        const long size = BIO_get_mem_data(text.get(), &start);
        return {start, static_cast<size_t>(size)};
    }

    /// For a server that shows this certificate and then the others.
    TlsContext MakeTlsContext(const std::vector<const TestCertificate*>& chain = {}) const {
        TlsContext context(SSL_CTX_new(TLS_server_method()), SSL_CTX_free);
        SSL_CTX_use_certificate(context.get(), certificate.get());
        SSL_CTX_use_PrivateKey(context.get(), key.get());
        // The context takes its own reference, so it may outlive the certificates in the chain.
        for (const TestCertificate* next : chain) SSL_CTX_add1_chain_cert(context.get(), next->certificate.get());
        return context;
    }

private:
    void Extend(int kind, const std::string& value) {
        X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value.c_str());
        // This adds a copy, which is why the extension is still freed here.
        X509_add_ext(certificate.get(), extension, -1);
        X509_EXTENSION_free(extension);
    }

    const std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> key{EVP_EC_gen("P-256"), EVP_PKEY_free};
    const std::unique_ptr<X509, void (*)(X509*)> certificate{X509_new(), X509_free};
};

}  // namespace engine
