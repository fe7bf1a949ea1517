#pragma once
#include <exception>
#include <string>

// What a parse step throws when the configuration cannot be used. It ends the whole parse; the built-in configuration
// is taken then.
class ConfigError : public std::exception {
public:
    explicit ConfigError(std::string problem, std::string key = {}) : key(std::move(key)), problem(std::move(problem)) {
        Describe();
    }

    // Where it happened; the innermost place is kept.
    void At(const std::string& where, int number = -1) {
        if (!section.empty()) return;
        section = where;
        entry = number;
        Describe();
    }
    const char* what() const noexcept override { return text_.c_str(); }  // "ballsList, entry 3, 'level': ..."

    std::string section;
    int entry = -1;  // in the section's list, from 0
    std::string key;
    std::string problem;

private:
    void Describe();
    std::string text_;
};
