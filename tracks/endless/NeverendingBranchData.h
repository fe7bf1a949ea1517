#pragma once
// The two versions of branch data; see BranchDataBase.h.
#include "tracks/endless/BranchDataBase.h"
#include "tracks/endless/NeverendingBlock.h"

namespace Vosk::Neverending {

template <class Types>
class NeverendingBranchData : public BranchDataBase<NeverendingBlock<Types>, typename Types::EnvID> {
public:
    using Block = NeverendingBlock<Types>;

    // Called by a block to add its tokens before the first one.
    void BeginPushTokensInBack(Block& block, int anchorIndex) {
        if (Block* first = this->GetFirstBlock()) {
            block.nextBlocksInBranch[anchorIndex] = first;
            first->prevBlockInBranch = &block;
            this->Link(*block.GetLastToken(anchorIndex), *this->Tokens()[0]);
        }
        this->firstAnchorIndex_ = anchorIndex;
        this->blocks_.emplace_front(&block);
    }
    void PushTokenInBack(Tracks::Token& token) {
        this->Tokens().PushFrontToken(token);
        this->blocksByToken_[token.UniqueId()] = this->blocks_.front();
    }
    void EndPushTokensInBack() {}

    // Both remove a block from the branch, and return it for the caller to free; nullptr if no block is that far away.
    Block* GetBackBlockToDelete(float minTrackPos) {
        const Block* first = this->GetFirstBlock();
        return first && minTrackPos > first->GetEndTrackPosition(this->firstAnchorIndex_) ? this->RemoveFirstBlock()
                                                                                          : nullptr;
    }
    Block* GetFrontBlockToDelete(float maxTrackPos) {
        const Block* last = this->GetLastBlock();
        if (!last || last->GetBeginTrackPosition() < maxTrackPos) return nullptr;
        const bool isShared =
            !this->node->NextLinks().empty() || (this->blocks_.size() == 1 && !this->node->PrevLinks().empty());
        return isShared ? nullptr : this->RemoveLastBlock();  // removing a shared one would cut the track
    }
};

}  // namespace Vosk::Neverending

namespace Vosk::Neverending2 {

template <class Types>
class NeverendingBranchData2 : public Neverending::BranchDataBase<NeverendingBlock2<Types>, typename Types::EnvID> {
public:
    int setIndex = 0;  // index of the set from which its blocks are chosen

    // Removes its oldest block, which the caller must free. Does nothing if something leads into it, unless forced.
    void PopBackBlock(bool forceUnlink = false) {
        if (this->blocks_.empty()) return;
        Tracks::Token& first = *this->GetFirstBlock()->firstToken;
        if (!forceUnlink && (!this->node->PrevLinks().empty() || !first.prevLinks.empty())) return;
        this->UnlinkFromBefore(first);
        while (!this->node->PrevLinks().empty()) {
            Tracks::BranchNode* before = this->node->PrevLinks().back();
            before->RemoveNextLink(this->node);
            this->node->RemovePrevLink(before);
        }
        this->RemoveFirstBlock();
    }
};

}  // namespace Vosk::Neverending2
