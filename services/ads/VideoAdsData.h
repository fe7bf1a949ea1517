#pragma once
#include "engine/base/EnumNames.h"

enum class VideoAdsType { freeCoin, lifeRefill };

// A place where the player may watch a video for a reward.
struct VideoAdsData {
    using VideoAdsType = ::VideoAdsType;

    int ID = 0;
    VideoAdsType Type = VideoAdsType::freeCoin;
    bool IsEnabled = false;
    int Prize = 0;
    int Chance = 0;
    int DailyMax = 0;
    int MinDay = 0;
    int TimeFromLast = 0;
};

template <>
struct engine::EnumNames<VideoAdsType> {
    static constexpr EnumName<VideoAdsType> names[] = {{"freeCoin", VideoAdsType::freeCoin},
                                                       {"lifeRefill", VideoAdsType::lifeRefill}};
};
