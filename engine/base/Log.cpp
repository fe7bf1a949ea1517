#include "engine/base/Log.h"

#include <cstdio>
#include <mutex>

#include "engine/base/LogListener.h"

namespace engine {

static std::mutex mutex;
static LogCapture* capture = nullptr;
static std::vector<LogListener*> logListeners;
static LogLevel least = LogLevel::Info;

void Log::Write(LogLevel level, std::string_view line) {
    std::lock_guard lock(mutex);
    for (LogListener* listener : logListeners) listener->handler_(level, line, capture != nullptr);
    if (capture) {
        capture->lines_.emplace_back(level, line);
        return;
    }
    if (level < least) return;
    const char* mark = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
    std::fprintf(stderr, "%s%.*s\n", mark, static_cast<int>(line.size()), line.data());
}

void Log::SetLeast(LogLevel level) {
    std::lock_guard lock(mutex);
    least = level;
}

LogListener::LogListener(Handler handler) : handler_(std::move(handler)) {
    std::lock_guard lock(mutex);
    logListeners.push_back(this);
}

LogListener::~LogListener() {
    std::lock_guard lock(mutex);
    std::erase(logListeners, this);
}

LogCapture::LogCapture() {
    std::lock_guard lock(mutex);
    before_ = capture;
    capture = this;
}

LogCapture::~LogCapture() {
    std::lock_guard lock(mutex);
    capture = before_;
}

std::vector<std::string> LogCapture::Lines(LogLevel level) const {
    std::lock_guard lock(mutex);
    std::vector<std::string> result;
    for (const auto& [lineLevel, text] : lines_)
        if (lineLevel >= level) result.push_back(text);
    return result;
}

bool LogCapture::Has(std::string_view part, LogLevel level) const {
    for (const std::string& line : Lines(level))
        if (line.find(part) != line.npos) return true;
    return false;
}

}  // namespace engine
