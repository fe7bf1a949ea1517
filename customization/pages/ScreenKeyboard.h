#pragma once
// The keyboard that a phone shows on its screen. It types into the focused field, and closes when this object is
// destroyed.
#include <functional>
#include <memory>
#include <string>

#include "engine/scene/PerRun.h"

class ScreenKeyboard {
public:
    enum class Kind { Default, NumberPad };
    enum class Status { Active, Done, Canceled };
    using Opener = std::function<std::unique_ptr<ScreenKeyboard>(const std::string& text, Kind kind)>;

    static inline engine::PerRun<Opener> open;  // set by a platform that has one; a desktop has none

    virtual ~ScreenKeyboard() = default;
    virtual Status GetStatus() const noexcept = 0;
};
