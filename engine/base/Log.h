#pragma once
// The program's log. Lines go to standard error; a test can take them instead.
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class LogLevel { Info, Warning, Error };

class Log {
public:
    static void Info(std::string_view line) { Write(LogLevel::Info, line); }
    static void Warning(std::string_view line) { Write(LogLevel::Warning, line); }
    static void Error(std::string_view line) { Write(LogLevel::Error, line); }
    static void Write(LogLevel level, std::string_view line);  // from any thread
    static void SetLeast(LogLevel level);                      // less important lines are dropped
};

// During its lifetime the log's lines are kept here instead of being printed.
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    std::vector<std::string> Lines(LogLevel least = LogLevel::Info) const;
    bool Has(std::string_view part, LogLevel least = LogLevel::Info) const;

private:
    LogCapture* before_;
    friend class Log;
    std::vector<std::pair<LogLevel, std::string>> lines_;
};

}  // namespace engine
