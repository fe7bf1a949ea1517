#include "stage/render/RenderTextureGenerator.h"

#include <algorithm>

#include "engine/device/DeviceProfile.h"

using engine::RenderTexture;
using engine::Texture;
using Generator = RenderTextureGenerator;
using Size = Generator::SizeModifier;

template <>
struct engine::EnumNames<Size> {
    static constexpr EnumName<Size> names[] = {
        {"FullSize", Size::FullSize},         {"FullSizeOrMax", Size::FullSizeOrMax},
        {"HalfSize", Size::HalfSize},         {"HalfSizeOrMin", Size::HalfSizeOrMin},
        {"HalfHalfSize", Size::HalfHalfSize}, {"HalfHalfSizeOrMin", Size::HalfHalfSizeOrMin}};
};
template <>
struct engine::EnumNames<Texture::Wrap> {
    using Wrap = Texture::Wrap;
    static constexpr EnumName<Wrap> names[] = {
        {"Repeat", Wrap::Repeat}, {"Clamp", Wrap::Clamp}, {"Mirror", Wrap::Mirror}};
};
template <>
struct engine::EnumNames<Texture::Filter> {
    using Filter = Texture::Filter;
    static constexpr EnumName<Filter> names[] = {
        {"Point", Filter::Point}, {"Linear", Filter::Linear}, {"Smooth", Filter::Smooth}};
};

DESCRIBE_RECORD(Generator::RTGroup) {
    FIELDS(sizeModifier, defaultMaxSize, defaultMinSize, useMipMaps, wrapMode, filterMode, anisoLevel);
}

DESCRIBE_RECORD(Generator::RTPerfGroup) {
    FIELDS(groupName, groups);
}

DESCRIBE_AS("RenderTextureGenerator", Generator) {
    FIELDS(RTPerfGroups);
}

static constexpr int kLittleMemory = 1000;  // megabytes

static int SizeFor(Size modifier, int desired, int min, int max) {
    switch (modifier) {
        case Size::FullSize:
            return desired;
        case Size::FullSizeOrMax:
            return std::min(desired, max);
        case Size::HalfSize:
            return desired / 2;
        case Size::HalfSizeOrMin:
            return std::max(desired / 2, min);
        case Size::HalfHalfSize:
            return desired / 4;
        case Size::HalfHalfSizeOrMin:
            return std::max(desired / 4, min);
    }
    return desired;
}

std::shared_ptr<RenderTexture> Generator::GenerateRenderTexture(int desiredSize) {
    return std::make_shared<RenderTexture>(desiredSize, desiredSize);
}

std::shared_ptr<RenderTexture> Generator::GenerateRenderTexture(int desiredSize, std::string_view rtGroup, int minSize,
                                                                int maxSize) const {
    const RTGroup* group = FindGroup(rtGroup);
    if (!group) return GenerateRenderTexture(desiredSize);
    const int size = SizeFor(group->sizeModifier, desiredSize, minSize < 0 ? group->defaultMinSize : minSize,
                             maxSize < 0 ? group->defaultMaxSize : maxSize);
    auto texture = std::make_shared<RenderTexture>(
        size, size, false,
        Texture::Options{.wrap = group->wrapMode, .mipmaps = group->useMipMaps ? Texture::kAllSizes : 0});
    texture->SetFilter(group->filterMode, group->anisoLevel);
    return texture;
}

static int LevelByMemory() {
    return engine::DeviceProfile::Current().memoryMegabytes < kLittleMemory ? 1 : 0;
}

void Generator::Initialize() {
    if (!perfLevel_) perfLevel_ = LevelByMemory();
}

const Generator::RTGroup* Generator::FindGroup(std::string_view name) const {
    const int wanted = perfLevel_.value_or(LevelByMemory());
    for (const RTPerfGroup& entry : RTPerfGroups)
        if (!name.empty() && entry.groupName == name && !entry.groups.empty())
            return &entry.groups[std::clamp(wanted, 0, static_cast<int>(entry.groups.size()) - 1)];
    return nullptr;
}
