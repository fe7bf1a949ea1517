#include "config/ConfigError.h"

#include "engine/base/Text.h"

void ConfigError::Describe() {
    text_ = section;
    if (entry >= 0) text_ += engine::Str(", entry ", entry);
    if (!key.empty()) text_ += engine::Str(text_.empty() ? "'" : ", '", key, "'");
    text_ += (text_.empty() ? "" : ": ") + problem;
}
