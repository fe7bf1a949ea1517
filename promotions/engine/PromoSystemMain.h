#pragma once
// The engine's start and its log.
#include <string>

namespace tessaron::promotionsystem {

class PromoSystemMain {
public:
    static void initRuntime() { tracesToLog_ = true; }  // once, before the first promotion system
    static void trace(const std::string& line);         // dropped until then
    static void warn(const std::string& line);          // for errors that don't stop the rest

private:
    static inline bool tracesToLog_ = false;
};

}  // namespace tessaron::promotionsystem
