#pragma once
// The special events' small types, which others need by name.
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
