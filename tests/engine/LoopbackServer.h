#pragma once
#include <cstdlib>
#include <functional>
#include <string>
#include <thread>

typedef struct bio_st BIO;
typedef struct ssl_ctx_st SSL_CTX;

namespace engine {

// A server on this machine, for tests. It serves one connection after the other, each by a call of `serve`, which
// returns at the connection's end.
class LoopbackServer {
public:
    // With a folder, the server uses TLS as "localhost", and writes its certificate to the file "certificate" there.
    LoopbackServer(std::function<void(LoopbackServer&)> serve, const std::string& folder = {});
    ~LoopbackServer();
    int Port() const { return port_; }

    // For the current connection.
    void ShakeHands();                              // otherwise the first read does this
    std::string ReadUntil(const std::string& end);  // or until the other side closes
    std::string Read(size_t count);                 // fewer if it closes
    bool HasArrived();                              // true if there is something to read, or the other side has closed
    void Write(const std::string& bytes);

private:
    SSL_CTX* context_ = nullptr;
    BIO* listener_;
    BIO* connection_ = nullptr;
    int port_ = 0;
    std::thread thread_;
};

// While it exists, clients trust the certificate in this folder.
class Trust {
public:
    explicit Trust(const std::string& folder) { setenv("SSL_CERT_FILE", (folder + "/certificate").c_str(), 1); }
    ~Trust() { unsetenv("SSL_CERT_FILE"); }
};

}  // namespace engine
