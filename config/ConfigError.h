#pragma once
#include <exception>
#include <string>

// Thrown by a parse step if the configuration can't be used. It ends the whole parse, and the built-in configuration is
// used instead.
class ConfigError : public std::exception {
public:
    explicit ConfigError(std::string problem, std::string key = {}) : key(std::move(key)), problem(std::move(problem)) {
        Describe();
    }

    // Adds the place of the error. If called again by an outer section, the first place is kept.
    void At(const std::string& where, int number = -1) {
        if (!section.empty()) return;
        section = where;
        entry = number;
        Describe();
    }
    const char* what() const noexcept override { return text_.c_str(); }  // "ballsList, entry 3, 'level': ..."

    std::string section;
    int entry = -1;  // index in the section's list, from 0; -1: none
    std::string key;
    std::string problem;

private:
    void Describe();
    std::string text_;
};
