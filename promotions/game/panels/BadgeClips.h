#pragma once
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"

// Seconds of a badge's first clip with "exit" in its name; 0 without one.
inline float ExitClipLength(const engine::Animator* animator) {
    if (!animator) return 0;
    for (const auto& clip : animator->Clips())
        if (engine::Lower(clip->Name()).find("exit") != std::string::npos) return clip->Length();
    return 0;
}
