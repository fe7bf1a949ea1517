#pragma once
#include <functional>

#include "engine/base/Log.h"

namespace engine {

// Receives every line of the log during its lifetime, on the thread that writes it. It must not log itself.
class LogListener {
public:
    // `captured`: a LogCapture has taken the line, so a test expects it.
    using Handler = std::function<void(LogLevel level, std::string_view line, bool captured)>;

    explicit LogListener(Handler handler);
    ~LogListener();
    LogListener(const LogListener&) = delete;

private:
    friend class Log;
    Handler handler_;
};

}  // namespace engine
