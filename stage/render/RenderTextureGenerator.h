#pragma once
// Makes square render textures, as large as the device can afford for their purpose.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "engine/draw/RenderTexture.h"

class RenderTextureGenerator : public Manager<RenderTextureGenerator> {
public:
    enum class SizeModifier { FullSize, FullSizeOrMax, HalfSize, HalfSizeOrMin, HalfHalfSize, HalfHalfSizeOrMin };

    struct RTGroup {
        SizeModifier sizeModifier = SizeModifier::FullSize;
        int defaultMaxSize = 0, defaultMinSize = 0;
        bool useMipMaps = false;
        engine::Texture::Wrap wrapMode = engine::Texture::Wrap::Repeat;
        engine::Texture::Filter filterMode = engine::Texture::Filter::Linear;
        int anisoLevel = 1;
    };
    struct RTPerfGroup {
        std::string groupName;
        std::vector<RTGroup> groups;  // one for each level, the best devices' first
    };

    std::vector<RTPerfGroup> RTPerfGroups;

    static std::shared_ptr<engine::RenderTexture> GenerateRenderTexture(int desiredSize);
    // A negative limit stands for the group's own. An unknown group gives a texture of the desired size.
    std::shared_ptr<engine::RenderTexture> GenerateRenderTexture(int desiredSize, std::string_view rtGroup, int minSize,
                                                                 int maxSize) const;
    void Initialize();  // takes the level from the device's memory, unless one is set
    void SetPerfLevel(int perfLevel) { perfLevel_ = perfLevel; }

private:
    const RTGroup* FindGroup(std::string_view name) const;

    std::optional<int> perfLevel_;  // none: by the device's memory
};
