#pragma once
// Base of both versions of generators: the current world and its environments, the branches, and how a block is
// attached to a branch. Open branches still grow; closed ones have ended at a fork or a join.
//
// A generator does nothing by itself. A game derives from it, and calls Initialize and StartRunning, then ExtendTrack
// and ClearBranches in each frame, and finally EndRunning.
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "core/Signal.h"
#include "tracks/endless/NeverendingBlocksSet.h"
#include "tracks/endless/NeverendingBranchData.h"
#include "tracks/endless/NeverendingPlayer.h"
#include "tracks/endless/NeverendingWorldData.h"

namespace Vosk::Neverending {

template <class Generator, class Block, class Set, class Types>
class GeneratorBase : public engine::Component {
public:
    using WorldID = typename Types::WorldID;
    using EnvID = typename Types::EnvID;
    using ObjectID = typename Types::ObjectID;
    using Branch = typename Types::BranchData;
    using World = NeverendingWorldData<WorldID, EnvID, ObjectID>;
    using Environment = NeverendingEnvData<EnvID, ObjectID>;

    Core::Signal onWorldChanged, onEnvironmentChanged, onStartRunning, onEndRunning;
    std::vector<std::shared_ptr<Environment>> environments;
    std::vector<std::shared_ptr<World>> worlds;
    std::vector<std::shared_ptr<Set>> blocks;
    float trackLenght = 30;          // kept ready in front of the player
    float distanceForDeletion = 10;  // kept behind the player
    int randomSetSizeForBlocks = 5, randomSetSizeForConfigurations = 5;
    bool resetFlagsForEveryBlock = true;                      // false: blocks' conditions for the next ones add up
    engine::Ref<PlayerBase<Generator, Block, Types>> player;  // sets itself

    static void Describe(auto& type) {
        using Self = GeneratorBase;
        type.Field("onWorldChanged", &Self::onWorldChanged).Field("onEnvironmentChanged", &Self::onEnvironmentChanged);
        type.Field("onStartRunning", &Self::onStartRunning).Field("onEndRunning", &Self::onEndRunning);
        type.Field("trackLenght", &Self::trackLenght).Field("distanceForDeletion", &Self::distanceForDeletion);
        type.Field("randomSetSizeForBlocks", &Self::randomSetSizeForBlocks);
        type.Field("randomSetSizeForConfigurations", &Self::randomSetSizeForConfigurations);
        type.Field("resetFlagsForEveryBlock", &Self::resetFlagsForEveryBlock);
    }

    bool IsInitialized() const { return initialized_; }
    bool IsRunning() const { return !openBranches.empty(); }

    std::shared_ptr<Branch> GetBranchDataFromNode(const Tracks::BranchNode* node) const {
        for (const Branches* branches : {&closedBranches, &openBranches})
            for (const auto& branch : *branches)
                if (node && branch->node.Get() == node) return branch;
        return nullptr;
    }

    // Creates an object from the world's pools, but first looks in the pools of the environment, if one is given.
    // nullptr if no template has the id.
    NeverendingPoolObject<ObjectID>* Instantiate(ObjectID objectId) const {
        return currentWorldData ? currentWorldData->Instantiate(objectId) : nullptr;
    }
    NeverendingPoolObject<ObjectID>* Instantiate(EnvID currentEnvironment, ObjectID objectId) const {
        const auto found = std::ranges::find(environments, currentEnvironment, &Environment::id);
        auto* object = found == environments.end() ? nullptr : (*found)->Instantiate(objectId);
        return object ? object : Instantiate(objectId);
    }

    void OnCreate() override { track = Owner().template Get<Tracks::Track>(); }
    void OnEnd() override { Release(true); }

protected:
    using Branches = std::vector<std::shared_ptr<Branch>>;

    virtual void SwitchEnvironmentOnBranch(Branch& branch, EnvID environment) {
        if (initialized_ && branch.currentEnvironment == environment) return;
        branch.currentEnvironment = environment;
        onEnvironmentChanged.Invoke();
    }

    // Calls `pushBlock` until the track is long enough, or until a call has added nothing.
    void StartRunning(EnvID environment, const std::function<void()>& pushBlock) {
        if (IsRunning()) StopRunning(false);
        track->Build(true);
        Open(*track->GetRootNode(), nullptr, -1, environment);
        for (int pushes = -1; track->Length() < trackLenght && pushes != pushes_;) {
            pushes = pushes_;
            pushBlock();
        }
        onStartRunning.Invoke();
    }
    void StartRunning(EnvID environment = {}, int wantedFlags = 0, int invalidFlags = 0) {
        StartRunning(environment, [&] {
            Branch& branch = *openBranches[0];
            PushRandomBlock(SetFor(branch), branch, wantedFlags, invalidFlags, branch.GetNextAnchorIndex());
        });
    }

    // Adds a block to each branch that ends too near to the player. Returns their number; `newBlocks` gets the first.
    int ExtendTrack(std::span<Block*> newBlocks = {}) {
        int count = 0;
        for (size_t i = openBranches.size(); i-- > 0;) {
            Branch& branch = *openBranches[i];
            if (!branch.node || !MayExtend(branch)) continue;
            const Block* last = branch.GetLastBlock();
            if (last && player->GetTrackPosition() <= last->GetMaxEndTrackPosition() - trackLenght) continue;
            Block* block = PushRandomBlock(SetFor(branch), branch, branch.wantedFlags, branch.invalidFlags,
                                           branch.GetNextAnchorIndex());
            if (block && count < std::ssize(newBlocks)) newBlocks[count] = block;
            count += block != nullptr;
        }
        return count;
    }

    engine::Ref<Tracks::Track> track;
    Branches openBranches, closedBranches;
    WorldID currentWorld{};
    std::shared_ptr<World> currentWorldData;

private:
    friend Generator;
    friend BlockBase<Block, Types>;

    // Where the two versions differ.
    virtual Set& SetFor(const Branch& branch) const = 0;
    virtual void DestroySets() = 0;
    virtual bool MayExtend(const Branch& branch) const = 0;
    virtual void PlaceFirstBlock(Block& block) const = 0;
    virtual void PassFlagsOn(Branch& pushed, const NeverendingBlockConf& conf) = 0;
    virtual void OnBranchOpened(Branch& /*branch*/, Block* /*firstBlock*/, int /*anchorIndex*/) {}

    // Only environments of this world have pools.
    void SwitchWorld(WorldID world) {
        currentWorld = world;
        const auto found = std::ranges::find(worlds, world, &World::id);
        currentWorldData = found == worlds.end() ? nullptr : *found;
        if (currentWorldData) currentWorldData->Setup();
        for (const auto& environment : environments) {
            const bool isValid = currentWorldData && currentWorldData->EnvironmentIsValid(environment->id);
            if (isValid && !environment->IsInitialized()) environment->Setup();
            if (!isValid && environment->IsInitialized()) environment->Destroy();
        }
        onWorldChanged.Invoke();
    }

    void StopRunning(bool onDestroy) {
        onEndRunning.Invoke();
        for (Branches* branches : {&closedBranches, &openBranches}) {
            if (!onDestroy)
                for (const auto& branch : *branches) branch->Clear();
            branches->clear();
        }
        if (track) track->Clear();
    }

    void Release(bool onDestroy) {
        if (!initialized_) return;
        if (IsRunning()) StopRunning(onDestroy);
        DestroySets();
        if (currentWorldData) currentWorldData->Destroy();
        currentWorldData = nullptr;
        initialized_ = false;
    }

    // --- Branches

    Branch& Open(Tracks::BranchNode& node, Block* firstBlock, int anchorIndex, EnvID environment) {
        Branch& branch = *openBranches.emplace_back(std::make_shared<Branch>());
        branch.node = &node;
        OnBranchOpened(branch, firstBlock, anchorIndex);
        SwitchEnvironmentOnBranch(branch, environment);
        return branch;
    }
    Branch& OpenBranch(Branch& parent, Block& firstBlock, int anchorIndex) {
        return Open(*track->CreateBranch(parent.node), &firstBlock, anchorIndex, parent.currentEnvironment);
    }
    void CloseBranch(const Branch& branch) {
        const auto found = std::ranges::find(openBranches, &branch, &std::shared_ptr<Branch>::get);
        closedBranches.push_back(*found);
        openBranches.erase(found);
    }

    // Removes branches that are `due` or already cleared, except the player's.
    template <class Due>
    void Drop(Branches& branches, const Due& due) {
        for (size_t i = branches.size(); i-- > 0;) {
            Branch& branch = *branches[i];
            if (&branch == player->GetActiveBranch() || (branch.node && !due(branch))) continue;
            branch.Clear();
            branches.erase(branches.begin() + i);
        }
    }

    // --- Blocks

    Block* PushRandomBlock(Set& set, Branch& branch, int wantedFlags, int invalidFlags, int anchorIndex) {
        int confsMask = 0;
        Block* block = set.GetRandomBlock(currentWorld, branch.currentEnvironment, wantedFlags, invalidFlags,
                                          player->GetDifficulty(), randomSetSizeForBlocks, confsMask);
        if (!block) return nullptr;
        const int confIndex = block->data->GetRandomConfigurationIndex(confsMask, randomSetSizeForConfigurations);
        if (confIndex >= 0) return InsertBlockAfter(branch, anchorIndex, block, confIndex);
        block->poolCollection.Free(*block);
        return nullptr;
    }

    Block* InsertBlockAfter(Branch& branch, int anchorIndex, Block* block, int confIndex) {
        if (!block) return nullptr;
        const Block* before = branch.GetLastBlock();
        if (before) {
            engine::Vector3 position;
            engine::Quaternion rotation;
            before->GetAnchor(anchorIndex, position, rotation);
            block->MoveTo(position, rotation);
        } else {
            PlaceFirstBlock(*block);
        }
        block->lastAnchorIndex = anchorIndex;
        block->AddToBranchInFront(branch, *this);
        track->UpdateLength();
        block->SetupForConfiguration(confIndex, before ? before->GetActiveCofiguration()->flags : -1);
        PassFlagsOn(branch, block->data->configurations.at(confIndex));
        ++pushes_;
        return block;
    }

    void TakeFlags(Branch& branch, const NeverendingBlockConf& conf) const {
        if (resetFlagsForEveryBlock) branch.wantedFlags = branch.invalidFlags = 0;
        branch.wantedFlags = (branch.wantedFlags | conf.flagsOn) & ~conf.flagsOff;
        branch.invalidFlags = (branch.invalidFlags | conf.flagsOff) & ~conf.flagsOn;
    }

    bool initialized_ = false;
    int pushes_ = 0;
};

}  // namespace Vosk::Neverending
