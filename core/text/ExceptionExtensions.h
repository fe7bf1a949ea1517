#pragma once
// An exception's type and message, with those of the exceptions inside it.
#include <exception>
#include <string>

class ExceptionExtensions {
public:
    static std::string Log(const std::exception* ex);
};
