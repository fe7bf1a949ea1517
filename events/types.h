#pragma once
// Small types of the special events. They are here so that headers needn't include a whole class for them.
#include "engine/base/EnumNames.h"

enum class SpecialEventCup { None, Bronze, Silver, Gold };
enum class EventNoticeTimeAnchor { AfterStart, BeforeEnd };

template <>
struct engine::EnumNames<SpecialEventCup> {
    static constexpr EnumName<SpecialEventCup> names[] = {{"None", SpecialEventCup::None},
                                                          {"Bronze", SpecialEventCup::Bronze},
                                                          {"Silver", SpecialEventCup::Silver},
                                                          {"Gold", SpecialEventCup::Gold}};
};
template <>
struct engine::EnumNames<EventNoticeTimeAnchor> {
    static constexpr EnumName<EventNoticeTimeAnchor> names[] = {{"AfterStart", EventNoticeTimeAnchor::AfterStart},
                                                                {"BeforeEnd", EventNoticeTimeAnchor::BeforeEnd}};
};
