#pragma once
#include "engine/base/EnumNames.h"

// Stands for a random ball, skill or item in a deal.
struct FakeProductData {
    enum class FakeProductType { ball, skill, item };
    enum class FakeProductFilter { none, vip, premium, common };  // the rarity that it is drawn from; none: any

    int id = 0;
    FakeProductType type = FakeProductType::item;
    FakeProductFilter filter = FakeProductFilter::none;

    bool operator==(const FakeProductData& other) const { return type == other.type && filter == other.filter; }
};

template <>
struct engine::EnumNames<FakeProductData::FakeProductType> {
    using Type = FakeProductData::FakeProductType;
    static constexpr EnumName<Type> names[] = {{"ball", Type::ball}, {"skill", Type::skill}, {"item", Type::item}};
};
template <>
struct engine::EnumNames<FakeProductData::FakeProductFilter> {
    using Filter = FakeProductData::FakeProductFilter;
    static constexpr EnumName<Filter> names[] = {
        {"none", Filter::none}, {"vip", Filter::vip}, {"premium", Filter::premium}, {"common", Filter::common}};
};
