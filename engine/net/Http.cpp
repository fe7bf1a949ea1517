#include "engine/net/Http.h"

#include <curl/curl.h>

#include <csignal>
#include <cstdlib>
#include <exception>
#include <mutex>

#include "engine/base/Bytes.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"

namespace engine {

static std::mutex transportMutex;
static Http::Transport chosenTransport;

namespace {

// What the library's callbacks see of a request.
struct Transfer {
    const HttpRequest& request;
    const std::atomic<bool>* abort;
    std::atomic<float>* progress;
    HttpReply reply = {};
    bool tooLong = false;
};

size_t TakeBody(char* bytes, size_t, size_t count, void* user) {
    auto& transfer = *static_cast<Transfer*>(user);
    transfer.tooLong = transfer.reply.body.size() + count > transfer.request.mostBytes;
    if (transfer.tooLong) return 0;
    transfer.reply.body.append(bytes, count);
    return count;
}

int ShouldAbort(void* user, curl_off_t length, curl_off_t received, curl_off_t, curl_off_t) {
    const auto& transfer = *static_cast<Transfer*>(user);
    if (transfer.progress && length > 0) *transfer.progress = static_cast<float>(received) / static_cast<float>(length);
    return Workers::IsQuitting() || (transfer.abort && *transfer.abort);
}

std::string FormText(const HttpRequest& request) {
    std::string text;
    for (const auto& [name, value] : request.form)
        text += Str(text.empty() ? "" : "&", PercentEncode(name), "=", PercentEncode(value));
    return text;
}

HttpReply SendOverNetwork(const HttpRequest& request, const std::atomic<bool>* abort, std::atomic<float>* progress) {
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    std::signal(SIGPIPE, SIG_IGN);  // writing to a closed connection is an ordinary failure
    std::unique_ptr<CURL, void (*)(CURL*)> handle(ready == CURLE_OK ? curl_easy_init() : nullptr, curl_easy_cleanup);
    if (!handle) return {.error = "The network library can't be used."};

    CURL* curl = handle.get();
    Transfer transfer{request, abort, progress};
    char reason[CURL_ERROR_SIZE] = "";
    std::string form = FormText(request);
    bool secure = SameIgnoringCase(std::string_view(request.url).substr(0, 6), "https:");

    curl_easy_setopt(curl, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, secure ? "https" : "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request.connectSeconds * 1000));
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, static_cast<long>(request.totalSeconds * 1000));
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1000L);  // bytes a second
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, static_cast<long>(request.stallSeconds));
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, reason);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, TakeBody);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, ShouldAbort);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &transfer);
    if (const char* roots = std::getenv("SSL_CERT_FILE")) curl_easy_setopt(curl, CURLOPT_CAINFO, roots);
    if (request.method == HttpMethod::Head) curl_easy_setopt(curl, CURLOPT_NOBODY, 1L);
    if (request.method == HttpMethod::Post) {
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, form.c_str());
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(form.size()));
    }

    CURLcode result = curl_easy_perform(curl);
    HttpReply& reply = transfer.reply;
    long status = 0;
    curl_off_t length = -1;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    reply.status = static_cast<int>(status);
    reply.announcedLength = length;
    if (transfer.tooLong)
        reply.error = Str("The answer is longer than ", request.mostBytes, " bytes.");
    else if (result != CURLE_OK)
        reply.error = reason[0] ? reason : curl_easy_strerror(result);
    else if (status >= 400)
        reply.error = Str("HTTP status ", status);
    if (result != CURLE_OK) reply.status = 0;
    return std::move(reply);
}

}  // namespace

HttpReply Http::Send(const HttpRequest& request, const std::atomic<bool>* abort, std::atomic<float>* progress) {
    Transport transport;
    {
        std::lock_guard lock(transportMutex);
        transport = chosenTransport;
    }
    try {
        return transport ? transport(request) : SendOverNetwork(request, abort, progress);
    } catch (const std::exception& failure) {
        return {.error = failure.what()};
    }
}

void Http::SetTransport(Transport transport) {
    std::lock_guard lock(transportMutex);
    chosenTransport = std::move(transport);
}

struct HttpCall::Shared {
    HttpReply reply;
    std::atomic<bool> done = false, abort = false;
    std::atomic<float> progress = 0;
};

HttpCall::HttpCall(HttpRequest request) : shared_(std::make_shared<Shared>()) {
    Workers::Run([request = std::move(request), shared = shared_] {
        shared->reply = Http::Send(request, &shared->abort, &shared->progress);
        shared->done = true;
    });
}

bool HttpCall::IsDone() const {
    return shared_->done;
}
float HttpCall::Progress() const {
    return IsDone() ? 1 : shared_->progress.load();
}
const HttpReply& HttpCall::Reply() const {
    return shared_->reply;
}
void HttpCall::Abort() {
    shared_->abort = true;
}

}  // namespace engine
