#pragma once
// Templates of blocks. A set has a pool for each template of the current world, and chooses among the suitable ones.
#include <array>
#include <span>
#include <vector>

#include "tracks/endless/NeverendingBlock.h"
#include "tracks/endless/NeverendingPoolObject.h"

namespace Vosk::Neverending {

template <class Block, class Types>
class BlocksSetBase {
public:
    using WorldID = typename Types::WorldID;

    std::array<int, 3> poolsCapacity{2, 4, 6};  // number of blocks created in advance, by BlockCacheSize
    int poolsMinimumGrowth = 1;                 // this and the next are for all sets of this type; the last Setup wins
    float poolsGrowFactor = 1.25f;
    std::vector<engine::Ref<engine::SceneObject>> blocks;  // each has a Block and a unique name

    virtual ~BlocksSetBase() = default;

    virtual void Destroy() {
        DestroyWithInstances(pools_);
        blockIdsLRU_.Clear();
        templates_.clear();
    }

    // nullptr if no template suits. `confsMask` gets the suitable configurations of the chosen one.
    Block* GetRandomBlock(WorldID worldId, typename Types::EnvID envId, int wantedFlags, int invalidFlags,
                          int difficulty, int randomSetSize, int& confsMask) {
        auto maskOf = [&](int id) {
            return templates_[id]->data->GetValidConfigurationsMask(worldId, envId, wantedFlags, invalidFlags,
                                                                    difficulty);
        };
        const std::optional<int> id = blockIdsLRU_.Choose(randomSetSize, maskOf);
        confsMask = id ? maskOf(*id) : 0;
        return id ? pools_.Instantiate(static_cast<uint32_t>(*id)) : nullptr;
    }

    Block* GetBlock(const Block& source) const { return pools_.Instantiate(source.Owner().Name()); }  // or nullptr

    void SetConfigurationsFlagsAndCount(WorldID worldId, std::span<const FlagsAndCount> flagsAndCounts) {
        for (engine::SceneObject* object : blocks)
            if (auto& data = *object->Get<Block>()->data; data.IsValidForWorld(worldId))
                data.Initialize(flagsAndCounts);
    }

protected:
    void SetupPools(WorldID worldId) {
        constexpr int countInQueue[] = {0, 1, 3, 5, 7, 9, 0};  // by BlockFrequency, which starts with None
        BlocksSetBase::Destroy();
        Pool::Pool<Block>::SetMinimumGrowth(poolsMinimumGrowth);
        Pool::Pool<Block>::SetGrowFactor(poolsGrowFactor);
        pools_.Initialize();
        for (engine::SceneObject* object : blocks) {
            Block& block = *object->Get<Block>();
            BlockFrequency frequency;
            BlockCacheSize cacheSize;
            if (!block.data->GetFrequencyAndCacheSize(worldId, frequency, cacheSize)) continue;
            block.data->Initialize();
            const int capacity = cacheSize == BlockCacheSize::None ? 1 : poolsCapacity[static_cast<int>(cacheSize)];
            if (pools_.RegisterPrefab(block, capacity) == pools_.kNoID) continue;
            blockIdsLRU_.Add(std::ssize(templates_), countInQueue[static_cast<int>(frequency) + 1]);
            templates_.emplace_back(&block);
        }
        blockIdsLRU_.Shuffle();
    }

    Pool::PoolCollection<Block> pools_;
    LeastRecentlyUsed blockIdsLRU_;
    std::vector<engine::Ref<Block>> templates_;  // of the current world, by pool id
};

template <class Types>
class NeverendingBlocksSet : public BlocksSetBase<NeverendingBlock<Types>, Types> {
public:
    virtual void Setup(typename Types::WorldID worldId) { this->SetupPools(worldId); }
};

}  // namespace Vosk::Neverending

namespace Vosk::Neverending2 {

template <class Types>
class NeverendingBlocksSet2 : public Neverending::BlocksSetBase<NeverendingBlock2<Types>, Types> {
public:
    using Block = NeverendingBlock2<Types>;

    virtual void Setup(typename Types::WorldID worldId, int setIndex) {
        indexInTrack_ = setIndex;
        for (engine::SceneObject* object : this->blocks) object->Get<Block>()->setIndex = setIndex;
        this->SetupPools(worldId);
    }

    int GetIndexInTrack() const { return indexInTrack_; }
    virtual bool HasBlock(const Block& source) const {
        return std::ranges::any_of(this->blocks,
                                   [&](engine::SceneObject* object) { return object == &source.Owner(); });
    }
    Core::IntrusiveList<Block>* GetActiveBlocks(const Block& source) const {
        return this->pools_.GetActiveList(source.Owner().Name());
    }
    Core::IntrusiveList<Block>* GetInactiveBlocks(const Block& source) const {
        return this->pools_.GetInactiveList(source.Owner().Name());
    }
    int GetBlocksUsed() const {  // each block counts as often as the queue has its template
        int used = 0;
        for (int id : this->blockIdsLRU_.Queue())
            used += this->pools_.GetActiveList(static_cast<uint32_t>(id))->Count();
        return used;
    }

private:
    int indexInTrack_ = 0;
};

}  // namespace Vosk::Neverending2
