#pragma once
// What all blocks of one kind share: the worlds in which they appear, how often, and their configurations, which are
// different looks. Masks of configurations have a bit for each, so there can be 32.
#include <algorithm>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "tracks/endless/LeastRecentlyUsed.h"

namespace Vosk::Neverending {

enum class BlockFrequency { None = -1, Lowest, Low, Medium, High, Highest, UsedByTimedEvent };
enum class BlockCacheSize { None = -1, Small, Medium, Big };
enum class ConfigurationFrequency { Lowest, Low, Medium, High, Highest };

constexpr int Bit(int index) {
    return static_cast<int>(1u << (index & 31));
}

struct NeverendingBlockSettings {
    BlockFrequency frequency = BlockFrequency::Lowest;
    BlockCacheSize cacheSize = BlockCacheSize::Small;
};

struct NeverendingBlockConf {
    std::string name;
    int minDifficulty = 0, maxDifficulty = 0;
    ConfigurationFrequency frequency = ConfigurationFrequency::Lowest;
    int validEnvsIndex = 0, validEnvsCount = 0;  // its range in the block data's `validEnvs`
    int layersMask = 0;                          // the visible layers
    int flags = -1;                              // features that it has
    int flagsOn = 0, flagsOff = 0;               // features that the next block must have, and must not have
};

using FlagsAndCount = std::pair<int, int>;  // if a configuration has all these flags, the count is added to its weight

template <class WorldID, class EnvID>
class NeverendingBlockData {
public:
    std::vector<WorldID> validWorlds;
    std::vector<NeverendingBlockSettings> settings;  // one for each of `validWorlds`
    std::vector<EnvID> validEnvs;
    std::vector<std::string> layers = std::vector<std::string>(32);
    std::vector<NeverendingBlockConf> configurations;

    virtual ~NeverendingBlockData() = default;

    bool IsValidForWorld(WorldID worldId) const { return std::ranges::count(validWorlds, worldId) > 0; }

    virtual bool GetFrequencyAndCacheSize(WorldID worldId, BlockFrequency& frequency, BlockCacheSize& cacheSize) const {
        const size_t index = std::ranges::find(validWorlds, worldId) - validWorlds.begin();
        const bool isListed = index < validWorlds.size();
        frequency = isListed ? settings.at(index).frequency : BlockFrequency::None;
        cacheSize = isListed ? settings.at(index).cacheSize : BlockCacheSize::None;
        return isListed;
    }

    int GetLayerIndex(std::string_view layerName) const {  // -1 if there is none
        const auto found = std::ranges::find(layers, layerName);
        return found == layers.end() ? -1 : static_cast<int>(found - layers.begin());
    }

    int GetValidConfigurationsMask(WorldID, EnvID envId, int wantedFlags, int invalidFlags, int difficulty) const {
        int mask = 0;
        for (int i = 0; i < std::ssize(configurations); ++i) {
            const NeverendingBlockConf& conf = configurations[i];
            if (std::ranges::count(std::span(validEnvs).subspan(conf.validEnvsIndex, conf.validEnvsCount), envId) &&
                (conf.flags & wantedFlags) == wantedFlags && !(conf.flags & invalidFlags) &&
                conf.minDifficulty <= difficulty && difficulty <= conf.maxDifficulty)
                mask |= Bit(i);
        }
        return mask;
    }

    // Fills the queue from which configurations are chosen.
    virtual void Initialize(std::span<const FlagsAndCount> flagsAndCounts = {}) {
        constexpr int confCountInQueue[] = {1, 3, 5, 7, 9};
        confsLRU_.Clear();
        for (int i = 0; i < std::ssize(configurations); ++i) {
            int weight = confCountInQueue[static_cast<int>(configurations[i].frequency)];
            for (const auto& [flags, count] : flagsAndCounts)
                if (!(flags & ~configurations[i].flags)) weight += count;
            confsLRU_.Add(i, weight);
        }
        confsLRU_.Shuffle();
    }

    // -1 if the queue has none of the mask
    int GetRandomConfigurationIndex(int confsMask, int randomSetSize) {
        return confsLRU_.Choose(randomSetSize, [&](int index) { return confsMask & Bit(index); }).value_or(-1);
    }

private:
    LeastRecentlyUsed confsLRU_;
};

}  // namespace Vosk::Neverending
