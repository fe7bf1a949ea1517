#pragma once
// A TCP connection and the encryption over it. One thread may read while another writes, and any thread may close it.
#include <atomic>
#include <chrono>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

struct ssl_ctx_st;
struct ssl_st;

namespace engine {

class TlsClient {
public:
    TlsClient();
    ~TlsClient();
    TlsClient(const TlsClient&) = delete;

    // Connect() comes first, then Secure(). Both block, and fail if the server needs more than ten seconds for a step.
    // Secure() checks the server's certificate, and that it was issued for `host`.
    bool Connect(const std::string& host, int port, std::string* error = nullptr);
    bool Secure(const std::string& host, std::string* error = nullptr);

    bool Read(char* bytes, size_t count, std::string* error = nullptr);  // blocks until all have come
    bool Write(std::string_view bytes, std::string* error = nullptr);

    void Close();  // makes calls that block on other threads fail; can't connect again
    bool IsConnected() const { return connected_; }  // false after any failure

private:
    using Deadline = std::chrono::steady_clock::time_point;
    bool Wait(int socket, short events, Deadline deadline, std::string& reason);
    template <class Step>
    bool Repeat(Step step, Deadline deadline, std::string* error);

    int socket_ = -1;
    int wake_;  // becomes readable when the connection is closed
    std::atomic<bool> connected_ = false;
    std::mutex mutex_;  // guards `tls_`
    ssl_ctx_st* context_ = nullptr;
    ssl_st* tls_ = nullptr;
};

}  // namespace engine
