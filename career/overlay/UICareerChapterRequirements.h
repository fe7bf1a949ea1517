#pragma once
// The number of medals that a locked chapter requires. Its parts are found by name below "medals".
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

struct CareerChapterData;

class UICareerChapterRequirements : public engine::Component {
public:
    void Setup(const CareerChapterData& chapter);  // does nothing for a chapter that requires none

    void OnCreate() override;

private:
    engine::Vector3 requiresScaleOrig_;
};
