#pragma once
// The branch records of the two generations; see BranchDataBase.h.
#include "tracks/endless/BranchDataBase.h"
#include "tracks/endless/NeverendingBlock.h"

namespace Vosk::Neverending {

template <class Types>
class NeverendingBranchData : public BranchDataBase<NeverendingBlock<Types>, typename Types::EnvID> {
public:
    using Block = NeverendingBlock<Types>;

    // A block lays its tokens before the first with these.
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

    // They take the block out of the branch, for the caller to free; none when it isn't so far away.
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
        return isShared ? nullptr : this->RemoveLastBlock();  // without a fork, nothing would lead on
    }
};

}  // namespace Vosk::Neverending

namespace Vosk::Neverending2 {

template <class Types>
class NeverendingBranchData2 : public Neverending::BranchDataBase<NeverendingBlock2<Types>, typename Types::EnvID> {
public:
    int setIndex = 0;  // of the set that its blocks are chosen from

    // Takes its oldest block out, for the caller to free. Unless forced, nothing happens while something leads into it.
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
