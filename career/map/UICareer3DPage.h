#pragma once
// The map of the career.
#include <memory>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

struct CareerChapterUiData;

class UICareer3DPage : public engine::Component {
public:
    static inline engine::PerRun<bool> canTap{true};  // the map takes taps
    static inline engine::PerRun<bool> fromMain;
    static inline engine::PerRun<bool> FromReward;
    std::shared_ptr<CareerChapterUiData> GetCurrentVisualizedChapter() const;  // or none
    static inline engine::PerRun<bool> LifeLostQuitting;
    static inline engine::PerRun<bool> NoEnterAnim;
};
