#pragma once
// The second version of the generator; see GeneratorBase.h. All its sets of blocks are ready at the same time, and each
// branch has the index of its set. It removes blocks only from the player's branch, and removes other branches when
// nothing leads into them.
#include "tracks/endless/GeneratorBase.h"

namespace Vosk::Neverending2 {

template <class Types>
class NeverendingTrack2 : public Neverending::GeneratorBase<NeverendingTrack2<Types>, NeverendingBlock2<Types>,
                                                            NeverendingBlocksSet2<Types>, Types> {
public:
    using Block = NeverendingBlock2<Types>;
    using Branch = typename Types::BranchData;

    bool updateTrack = true;  // false: no blocks are added or removed
    engine::Vector3 trackStartPosition;
    engine::Quaternion trackStartRotation;

    static void Describe(auto& type) {
        using Self = NeverendingTrack2;
        Self::GeneratorBase::Describe(type);
        type.Field("updateTrack", &Self::updateTrack).Field("trackStartPosition", &Self::trackStartPosition);
        type.Field("trackStartRotation", &Self::trackStartRotation);
    }

    std::shared_ptr<Branch> GetBranchDataFromBranch(const Tracks::TrackBranch* branch) const {
        return this->GetBranchDataFromNode(this->track->GetNodeFromBranch(branch));
    }

protected:
    void Initialize(typename Types::WorldID world = {}) {
        Clear(false);
        this->SwitchWorld(world);
        for (int i = 0; i < std::ssize(this->blocks); ++i) this->blocks[i]->Setup(world, i);
        this->initialized_ = true;
    }
    void EndRunning(bool onDestroy) { this->StopRunning(onDestroy); }
    void Clear(bool onDestroy) { this->Release(onDestroy); }

    // Called for each new branch before it gets its environment. The first branch has no block, and the anchor -1.
    virtual void SetupNewBranch(Branch& /*newBranch*/, Block* /*firstBlock*/, int /*anchorIndex*/) {}

    // Add a random block, or one of this template. Return nullptr if no template suits, or no set has it.
    Block* PushBlock(Branch& openBranch, int wantedFlags, int invalidFlags, int anchorIndex = 0) {
        return this->PushRandomBlock(SetFor(openBranch), openBranch, wantedFlags, invalidFlags, anchorIndex);
    }
    Block* PushBlock(const Block& source, int confIndex, Branch& openBranch, int anchorIndex = 0) {
        for (const auto& set : this->blocks)
            if (Block* block = set->HasBlock(source) ? set->GetBlock(source) : nullptr)
                return this->InsertBlockAfter(openBranch, anchorIndex, block, confIndex);
        return nullptr;
    }

    void ClearBranches() {
        if (!updateTrack) return;
        const float behind = this->player->GetTrackPosition() - this->distanceForDeletion;
        if (Branch* active = this->player->GetActiveBranch()) TrimBranch(*active, behind);
        auto isLeftBehind = [&](const Branch& branch) {
            return branch.node->PrevLinks().empty() && branch.node->StartTrackPosition() < behind;
        };
        this->Drop(this->closedBranches, isLeftBehind);
        this->Drop(this->openBranches, isLeftBehind);
    }

private:
    static void TrimBranch(Branch& branch, float minTrackPos) {
        Block* block = branch.GetFirstBlock();
        if (!block || minTrackPos <= block->GetEndTrackPosition(branch.GetAnchorIndex())) return;
        branch.PopBackBlock();
        Neverending::FreeUnlessLinked(block);
    }

    NeverendingBlocksSet2<Types>& SetFor(const Branch& branch) const final { return *this->blocks.at(branch.setIndex); }
    void DestroySets() final {
        for (const auto& set : this->blocks) set->Destroy();
    }
    bool MayExtend(const Branch& branch) const final {
        return updateTrack && (!branch.node->PrevLinks().empty() || &branch == this->player->GetActiveBranch());
    }
    void PlaceFirstBlock(Block& block) const final { block.MoveTo(trackStartPosition, trackStartRotation); }
    void PassFlagsOn(Branch& pushed, const Neverending::NeverendingBlockConf& conf) final {
        this->TakeFlags(pushed, conf);
    }
    void OnBranchOpened(Branch& branch, Block* firstBlock, int anchorIndex) final {
        SetupNewBranch(branch, firstBlock, anchorIndex);
    }
};

}  // namespace Vosk::Neverending2
