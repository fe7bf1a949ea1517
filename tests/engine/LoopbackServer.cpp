#include "tests/engine/LoopbackServer.h"

#include <netinet/in.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <poll.h>
#include <sys/socket.h>

#include <cstdio>

namespace engine {

// A context with a fresh certificate for "localhost", which is also written to the file.
static SSL_CTX* MakeContext(const std::string& path) {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    X509_set_version(certificate, 2);
    X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    X509_NAME* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>("localhost"), -1, -1, 0);
    X509_set_issuer_name(certificate, name);
    X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost");
    X509_add_ext(certificate, names, -1);
    X509_sign(certificate, key, EVP_sha256());

    FILE* file = std::fopen(path.c_str(), "w");
    PEM_write_X509(file, certificate);
    std::fclose(file);

    SSL_CTX* context = SSL_CTX_new(TLS_server_method());
    SSL_CTX_use_certificate(context, certificate);
    SSL_CTX_use_PrivateKey(context, key);
    X509_EXTENSION_free(names);
    X509_free(certificate);
    EVP_PKEY_free(key);
    return context;
}

LoopbackServer::LoopbackServer(std::function<void(LoopbackServer&)> serve, const std::string& folder) {
    listener_ = BIO_new_accept("127.0.0.1:0");
    BIO_set_bind_mode(listener_, BIO_SOCK_NODELAY);
    if (!folder.empty()) {
        context_ = MakeContext(folder + "/certificate");
        BIO_set_accept_bios(listener_, BIO_new_ssl(context_, 0));
    }
    BIO_do_accept(listener_);  // the first call only listens
    sockaddr_in address;
    socklen_t size = sizeof address;
    getsockname(static_cast<int>(BIO_get_fd(listener_, nullptr)), reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this, serve] {
        while (BIO_do_accept(listener_) > 0) {
            connection_ = BIO_pop(listener_);
            serve(*this);
            BIO_free_all(connection_);
        }
    });
}

LoopbackServer::~LoopbackServer() {
    shutdown(static_cast<int>(BIO_get_fd(listener_, nullptr)), SHUT_RDWR);
    thread_.join();
    BIO_free_all(listener_);
    SSL_CTX_free(context_);
}

std::string LoopbackServer::ReadUntil(const std::string& end) {
    std::string text;
    char byte;
    while (!text.ends_with(end) && BIO_read(connection_, &byte, 1) == 1) text += byte;
    return text;
}

std::string LoopbackServer::Read(size_t count) {
    std::string bytes;
    char byte;
    while (bytes.size() < count && BIO_read(connection_, &byte, 1) == 1) bytes += byte;
    return bytes;
}

void LoopbackServer::ShakeHands() {
    BIO_do_handshake(connection_);
}

bool LoopbackServer::HasArrived() {
    pollfd line{static_cast<int>(BIO_get_fd(connection_, nullptr)), POLLIN, 0};
    return BIO_pending(connection_) > 0 || poll(&line, 1, 0) > 0;
}

void LoopbackServer::Write(const std::string& bytes) {
    BIO_write(connection_, bytes.data(), static_cast<int>(bytes.size()));
}

}  // namespace engine
