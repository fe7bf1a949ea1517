#pragma once
// A chapter of the career: one stadium on the map, with its stages.
#include <memory>
#include <string>
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"

struct CareerStageData;

struct CareerChapterData {
    int ID = 0;
    std::vector<std::shared_ptr<CareerStageData>> stages;
    float chapterPosition = 0;
    int requiredStars = 0;
    int thisSessionRequiredStars = 0;
    int stars = 0;     // won by the player in this chapter
    int maxStars = 0;  // three for each match; mini-games don't count

    void Init();
};

// How the map shows a chapter. Each view has a position of the camera and one for the drag handler.
struct CareerChapterUiData {
    enum class OrientationConfiguration { Left, Right };

    int ID = 0;
    std::string chapterName;
    std::string FlagUiId, TextUiId;
    engine::Color tierLogoColor;
    int configurationId = 0;  // the look of its stadium
    OrientationConfiguration stadiumOrientation = OrientationConfiguration::Left;
    engine::Vector3 stadiumPosition, stadiumEulerAngles;
    engine::Vector3 lowerViewPosition, mainViewPosition, nextStadiumViewPosition, comingSoonViewPosition;
    float lowerViewDragPosition = 0, mainViewDragPosition = 0;
    float nextStadiumDragPosition = 0, comingSoonDragPosition = 0;
};

template <>
struct engine::EnumNames<CareerChapterUiData::OrientationConfiguration> {
    using Orientation = CareerChapterUiData::OrientationConfiguration;
    static constexpr EnumName<Orientation> names[] = {{"Left", Orientation::Left}, {"Right", Orientation::Right}};
};
