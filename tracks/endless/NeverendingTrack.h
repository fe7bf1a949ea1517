#pragma once
// The first version of the generator; see GeneratorBase.h. A scene has only one. It uses one set of blocks at a time,
// and adds and removes blocks on every branch, even if the player isn't on it.
#include "core/Manager.h"
#include "tracks/endless/GeneratorBase.h"

namespace Vosk::Neverending {

template <class Types>
class NeverendingTrack
    : public Manager<NeverendingTrack<Types>, GeneratorBase<NeverendingTrack<Types>, NeverendingBlock<Types>,
                                                            NeverendingBlocksSet<Types>, Types>> {
public:
    using Block = NeverendingBlock<Types>;
    using Branch = typename Types::BranchData;

    static NeverendingTrack* Instance() {
        return Manager<NeverendingTrack, typename NeverendingTrack::GeneratorBase>::Get();
    }

protected:
    void Initialize(int setIndex, typename Types::WorldID world = {}) {
        Clear();
        this->SwitchWorld(world);
        this->blocks.at(setIndex)->Setup(world);
        currentSet = setIndex;
        this->initialized_ = true;
    }
    void EndRunning() { this->StopRunning(false); }
    void Clear() {  // the environments keep their pools
        this->Release(false);
        currentSet = -1;
    }

    // Adds a random block. Returns nullptr if no template suits.
    Block* PushBlock(int setIndex, Branch& openBranch, int wantedFlags, int invalidFlags, int anchorIndex = 0) {
        return this->PushRandomBlock(*this->blocks.at(setIndex), openBranch, wantedFlags, invalidFlags, anchorIndex);
    }
    // Add a block of this template: after the branch's last block, or before its first.
    Block* PushBlock(int setIndex, const Block& source, int confIndex, Branch& openBranch, int anchorIndex = 0) {
        return this->InsertBlockAfter(openBranch, anchorIndex, this->blocks.at(setIndex)->GetBlock(source), confIndex);
    }
    Block* EnqueueBlock(int setIndex, const Block& source, int confIndex, Branch& openBranch, int anchorIndex = 0) {
        Block* next = openBranch.GetFirstBlock();
        Block* block = next ? this->blocks.at(setIndex)->GetBlock(source) : nullptr;
        if (!block) return nullptr;
        engine::Vector3 pivot;
        engine::Quaternion rotation;
        next->GetPivot(pivot, rotation);
        rotation = rotation * block->GetAnchorLocalRotation(anchorIndex).Inverse();
        block->Owner().SetRotation(rotation);
        block->Owner().SetPosition(pivot - rotation * block->GetAnchorLocalPosition(anchorIndex));
        next->lastAnchorIndex = anchorIndex;
        block->lastAnchorIndex = 0;
        block->AddToBranchInBack(openBranch, *this, anchorIndex);
        this->track->UpdateLength();
        block->SetupForConfiguration(confIndex, -1);
        return block;
    }

    // Don't call this before the player is on the track, because a first branch without him is removed.
    void ClearBranches() {
        const float at = this->player->GetTrackPosition(), behind = at - this->distanceForDeletion;
        for (const auto* branches : {&this->closedBranches, &this->openBranches})
            for (const auto& branch : *branches) {
                FreeUnlessLinked(branch->GetBackBlockToDelete(behind));
                FreeUnlessLinked(branch->GetFrontBlockToDelete(at + this->trackLenght));
            }
        this->Drop(this->closedBranches, [&](const Branch& branch) {
            return behind > branch.node->EndTrackPosition() || IsOutOfReach(*branch.node);
        });
        this->Drop(this->openBranches,
                   [](const Branch& branch) { return branch.GetFirstBlock() && branch.node->PrevLinks().empty(); });
    }

    int currentSet = -1;

private:
    // True for a branch that the player didn't take: nothing leads into it any more, and it doesn't lead to him. It
    // would otherwise grow for ever.
    bool IsOutOfReach(const Tracks::BranchNode& node) const {
        const Branch* active = this->player->GetActiveBranch();
        return active && node.PrevLinks().empty() && !LeadsTo(node, active->node);
    }
    static bool LeadsTo(const Tracks::BranchNode& node, const Tracks::BranchNode* goal) {
        return &node == goal || std::ranges::any_of(node.NextLinks(), [&](const Tracks::BranchNode* next) {
            return LeadsTo(*next, goal);
        });
    }

    NeverendingBlocksSet<Types>& SetFor(const Branch&) const final { return *this->blocks.at(currentSet); }
    void DestroySets() final { this->blocks.at(currentSet)->Destroy(); }
    bool MayExtend(const Branch&) const final { return true; }
    void PlaceFirstBlock(Block& block) const final { block.MoveTo({}, {}); }
    void PassFlagsOn(Branch&, const NeverendingBlockConf& conf) final {
        for (const auto& branch : this->openBranches) this->TakeFlags(*branch, conf);
    }
};

}  // namespace Vosk::Neverending
