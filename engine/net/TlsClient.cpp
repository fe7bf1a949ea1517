#include "engine/net/TlsClient.h"

#include <netdb.h>
#include <netinet/tcp.h>
#include <openssl/err.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <system_error>
#include <thread>

#include "engine/base/Text.h"

namespace engine {

using Clock = std::chrono::steady_clock;
constexpr std::chrono::seconds kPatience{10};
constexpr Clock::time_point kNever = Clock::time_point::max();

static bool Fail(std::string* error, std::string reason) {
    if (error) *error = std::move(reason);
    return false;
}
static std::string SystemReason(int code = errno) {
    return std::generic_category().message(code);
}

TlsClient::TlsClient() : wake_(eventfd(0, EFD_CLOEXEC)) {
    std::signal(SIGPIPE, SIG_IGN);  // writing to a closed connection is an ordinary failure
}

TlsClient::~TlsClient() {
    SSL_free(tls_);
    SSL_CTX_free(context_);
    if (socket_ >= 0) close(socket_);
    close(wake_);
}

void TlsClient::Close() {
    connected_ = false;
    eventfd_write(wake_, 1);
    std::lock_guard lock(mutex_);
    if (tls_ && SSL_is_init_finished(tls_)) SSL_shutdown(tls_);  // tells the other side
}

static int MillisecondsUntil(Clock::time_point deadline) {
    using std::chrono::milliseconds;
    if (deadline == kNever) return -1;
    return static_cast<int>(
        std::max(std::chrono::ceil<milliseconds>(deadline - Clock::now()), milliseconds(0)).count());
}

// Waits until the socket is ready for one of the events.
bool TlsClient::Wait(int socket, short events, Clock::time_point deadline, std::string& reason) {
    pollfd watched[] = {{socket, events, 0}, {wake_, POLLIN, 0}};
    int ready;
    do ready = poll(watched, 2, MillisecondsUntil(deadline));
    while (ready < 0 && errno == EINTR);
    if (watched[1].revents)
        reason = "the connection was closed";
    else if (ready == 0)
        reason = SystemReason(ETIMEDOUT);
    else if (ready < 0)
        reason = SystemReason();
    else
        return true;
    return false;
}

namespace {

// Looks up a host name. That can't be interrupted, so it has a thread of its own, for which nobody waits.
struct LookUp {
    std::atomic<int> result = 0;
    addrinfo* found = nullptr;
    const int done = eventfd(0, EFD_CLOEXEC);  // readable at the end

    ~LookUp() {
        if (found) freeaddrinfo(found);
        close(done);
    }

    static std::shared_ptr<LookUp> Start(const std::string& host, int port) {
        auto lookUp = std::make_shared<LookUp>();
        std::thread([lookUp, host, service = ToText(port)] {
            addrinfo wanted = {};
            wanted.ai_socktype = SOCK_STREAM;
            lookUp->result = getaddrinfo(host.c_str(), service.c_str(), &wanted, &lookUp->found);
            eventfd_write(lookUp->done, 1);
        }).detach();
        return lookUp;
    }
};

}  // namespace

bool TlsClient::Connect(const std::string& host, int port, std::string* error) {
    std::string reason = "no address";
    const std::shared_ptr<LookUp> lookUp = LookUp::Start(host, port);
    if (!Wait(lookUp->done, POLLIN, Clock::now() + kPatience, reason)) return Fail(error, reason);
    if (lookUp->result != 0) return Fail(error, gai_strerror(lookUp->result));

    for (addrinfo* address = lookUp->found; address && !connected_; address = address->ai_next) {
        int candidate = socket(address->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, address->ai_protocol);
        int code = connect(candidate, address->ai_addr, address->ai_addrlen) == 0 ? 0 : errno;
        if (code == EINPROGRESS && Wait(candidate, POLLOUT, Clock::now() + kPatience, reason)) {
            socklen_t size = sizeof code;
            getsockopt(candidate, SOL_SOCKET, SO_ERROR, &code, &size);
        }
        if (code == 0) {
            const int on = 1;  // sends a shot at once, instead of waiting for more to fill a packet
            setsockopt(candidate, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
            socket_ = candidate;
            connected_ = true;
        } else {
            if (code != EINPROGRESS) reason = SystemReason(code);
            close(candidate);
        }
    }
    return connected_ || Fail(error, reason);
}

// Repeats a non-blocking OpenSSL call until it has succeeded or failed.
template <class Step>
bool TlsClient::Repeat(Step step, Clock::time_point deadline, std::string* error) {
    std::string reason = "the connection was closed";
    while (connected_ && tls_) {
        int result;
        {
            std::lock_guard lock(mutex_);
            ERR_clear_error();
            errno = 0;
            int returned = step();
            if (returned > 0) return true;
            result = SSL_get_error(tls_, returned);
            if (result == SSL_ERROR_SYSCALL && errno) reason = SystemReason();
            if (result == SSL_ERROR_SSL) {
                long verified = SSL_get_verify_result(tls_);
                const char* text = ERR_reason_error_string(ERR_peek_last_error());
                reason = verified != X509_V_OK ? X509_verify_cert_error_string(verified)
                         : text                ? text
                                               : "broken encryption";
            }
        }
        bool reads = result == SSL_ERROR_WANT_READ, writes = result == SSL_ERROR_WANT_WRITE;
        if ((!reads && !writes) || !Wait(socket_, reads ? POLLIN : POLLOUT, deadline, reason)) break;
    }
    connected_ = false;
    return Fail(error, reason);
}

bool TlsClient::Secure(const std::string& host, std::string* error) {
    {
        std::lock_guard lock(mutex_);
        context_ = SSL_CTX_new(TLS_client_method());
        SSL_CTX_set_min_proto_version(context_, TLS1_2_VERSION);
        SSL_CTX_set_default_verify_paths(context_);
        SSL_CTX_set_verify(context_, SSL_VERIFY_PEER, nullptr);
        tls_ = SSL_new(context_);
        bool isAddress = X509_VERIFY_PARAM_set1_ip_asc(SSL_get0_param(tls_), host.c_str());
        if (!isAddress && (!SSL_set1_host(tls_, host.c_str()) || !SSL_set_tlsext_host_name(tls_, host.c_str())))
            return Fail(error, "not a host name: " + host);
        SSL_set_fd(tls_, socket_);
    }
    return Repeat([this] { return SSL_connect(tls_); }, Clock::now() + kPatience, error);
}

bool TlsClient::Read(char* bytes, size_t count, std::string* error) {
    while (count > 0) {
        size_t read = 0;
        if (!Repeat([&] { return SSL_read_ex(tls_, bytes, count, &read); }, kNever, error)) return false;
        bytes += read;
        count -= read;
    }
    return true;
}

bool TlsClient::Write(std::string_view bytes, std::string* error) {
    size_t written = 0;
    return bytes.empty() || Repeat([&] { return SSL_write_ex(tls_, bytes.data(), bytes.size(), &written); },
                                   Clock::now() + kPatience, error);
}

}  // namespace engine
