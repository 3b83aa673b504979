/*
 * Makes a key and a self-signed certificate for one host, writes the certificate to a file as PEM,
 * and then serves HTTPS with it from a thread of its own. A client that loads that file as its
 * authority accepts the server under that host name. The constructor returns once the server is
 * running, so Port() can be used at once.
 */
#pragma once

#define CPPHTTPLIB_OPENSSL_SUPPORT
#include <memory>
#include <string>
#include <thread>

#include <httplib.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

/// Speaks TLS with a fresh certificate that nobody trusts yet, and answers everything alike.
class SecureServer {
public:
    SecureServer(const std::string& host, const std::string& authorityFile, std::string answer = "secret")
        : key_(EVP_EC_gen("P-256")) {
        // The number 2 means X.509 version 3, which the extension below needs.
        X509_set_version(certificate_, 2);
        ASN1_INTEGER_set(X509_get_serialNumber(certificate_), 1);
        X509_gmtime_adj(X509_getm_notBefore(certificate_), -3600);
        X509_gmtime_adj(X509_getm_notAfter(certificate_), 3600);
        X509_set_pubkey(certificate_, key_);
        X509_NAME* name = X509_get_subject_name(certificate_);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
        // Issuer and subject are the same name, so the certificate vouches for itself and can
        // serve as its own authority.
        X509_set_issuer_name(certificate_, name);
        X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, ("DNS:" + host).c_str());
        X509_add_ext(certificate_, names, -1);
        X509_EXTENSION_free(names);
        X509_sign(certificate_, key_, EVP_sha256());
        std::FILE* file = std::fopen(authorityFile.c_str(), "w");
        PEM_write_X509(file, certificate_);
        std::fclose(file);

        server_ = std::make_unique<httplib::SSLServer>(certificate_, key_);
        auto reply = [answer](const httplib::Request&, httplib::Response& response) {
            response.set_content(answer, "text/plain");
        };
        server_->Get(".*", reply).Post(".*", reply);
        // Each connection serves one request, so a later request has to connect anew.
        server_->set_keep_alive_max_count(1);
        port_ = server_->bind_to_any_port("127.0.0.1");
        thread_ = std::thread([this] { server_->listen_after_bind(); });
        while (!server_->is_running()) std::this_thread::yield();
    }
    ~SecureServer() {
        // listen_after_bind() returns after stop(), so the thread can be joined; only then may the
        // server go.
        server_->stop();
        thread_.join();
        server_.reset();
        X509_free(certificate_);
        EVP_PKEY_free(key_);
    }
    int Port() const { return port_; }

private:
    X509* certificate_ = X509_new();
    EVP_PKEY* key_;
    std::unique_ptr<httplib::SSLServer> server_;
    std::thread thread_;
    int port_ = 0;
};
