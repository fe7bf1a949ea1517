#pragma once
// The medals that a chapter's lock asks for. Its parts are found by name below "medals".
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

struct CareerChapterData;

class UICareerChapterRequirements : public engine::Component {
public:
    void Setup(const CareerChapterData& chapter);  // nothing for one that asks for none

    void OnCreate() override;

private:
    engine::Vector3 requiresScaleOrig_;
};
