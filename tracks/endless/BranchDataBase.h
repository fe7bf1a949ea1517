#pragma once
// A generator's data of one branch, for both versions: its blocks from the oldest to the newest, and the conditions for
// the next one. "Front" is where the track grows, "back" is behind the player.
//
// A block with a fork is the last one of the branch before the fork, and the first one of each branch after it. Links
// within a block are never removed. The block returns to its pool when no branch uses it any more.
#include <deque>
#include <unordered_map>

#include "tracks/graph/BranchNode.h"
#include "tracks/graph/Token.h"
#include "tracks/graph/Track.h"

namespace Vosk::Neverending {

template <class Block>
void FreeUnlessLinked(Block* block) {
    if (block && !block->IsLinked()) block->poolCollection.Free(*block);
}

template <class Block, class EnvID>
class BranchDataBase {
public:
    using Token = Tracks::Token;

    EnvID currentEnvironment{};            // for the next blocks
    engine::Ref<Tracks::BranchNode> node;  // nullptr after Clear
    int wantedFlags = 0, invalidFlags = 0;

    int GetAnchorIndex() const { return firstAnchorIndex_; }  // the anchor of its first block to which it leads
    Block* GetFirstBlock() const { return blocks_.empty() ? nullptr : blocks_.front().Get(); }
    Block* GetLastBlock() const { return blocks_.empty() ? nullptr : blocks_.back().Get(); }
    EnvID GetCurrentEnvironment() const { return currentEnvironment; }
    int GetNextAnchorIndex() const { return blocks_.size() == 1 ? firstAnchorIndex_ : 0; }  // of its last block
    Block* GetBlockFromToken(const Token& token) const { return blocksByToken_.at(token.UniqueId()); }

    // Called by a block to add its tokens.
    void BeginPushTokensInFront(Block& block, int anchorIndex) {
        if (Block* last = GetLastBlock()) {
            block.prevBlockInBranch = last;
            last->nextBlocksInBranch[GetNextAnchorIndex()] = &block;
            Link(*Tokens()[Tokens().Count() - 1], *block.firstToken);
        } else {
            firstAnchorIndex_ = anchorIndex;
        }
        blocks_.emplace_back(&block);
    }
    void PushTokenInFront(Token& token) {
        Tokens().PushBackToken(token);
        blocksByToken_[token.UniqueId()] = blocks_.back();
    }
    void EndPushTokensInFront() {}

    // Removes all its blocks, and the branch from the graph.
    void Clear() {
        while (!blocks_.empty()) FreeUnlessLinked(RemoveFirstBlock());
        LeaveGraph();
    }

protected:
    Tracks::TrackBranch& Tokens() const { return node->Branch(); }

    static void Link(Token& from, Token& to) {
        from.nextLinks.emplace_back(&to);
        to.prevLinks.emplace_back(&from);
    }
    static void UnlinkFromBefore(Token& token) {
        for (Token* before : token.prevLinks) std::erase(before->nextLinks, engine::Ref<Token>(&token));
        token.prevLinks.clear();
    }

    // These two don't free the block. A branch that loses its only block is removed from the graph.
    Block* RemoveFirstBlock() {
        Block* block = blocks_.front();
        int count = 0;
        while (count < Tokens().Count() && Forget(*Tokens()[count], block)) ++count;
        Tokens().PopFrontTokens(count);
        blocks_.pop_front();
        firstAnchorIndex_ = 0;
        if (blocks_.empty())
            LeaveGraph();
        else
            UnlinkFromBefore(*blocks_.front()->firstToken);
        return block;
    }
    Block* RemoveLastBlock() {
        if (blocks_.size() == 1) return RemoveFirstBlock();
        Block* block = blocks_.back();
        while (Forget(*Tokens()[Tokens().Count() - 1], block)) Tokens().PopBackToken();
        blocks_.pop_back();
        UnlinkFromBefore(*block->firstToken);
        return block;
    }

    std::deque<engine::Ref<Block>> blocks_;
    std::unordered_map<int, Block*> blocksByToken_;
    int firstAnchorIndex_ = 0;

private:
    bool Forget(const Token& token, const Block* owner) {
        return GetBlockFromToken(token) == owner && blocksByToken_.erase(token.UniqueId());
    }

    void LeaveGraph() {
        if (!node) return;
        for (Tracks::BranchNode* before : node->PrevLinks()) before->RemoveNextLink(node);
        for (Tracks::BranchNode* after : node->NextLinks()) after->RemovePrevLink(node);
        node->Owner().DestroyNow();
        wantedFlags = invalidFlags = 0;
    }
};

}  // namespace Vosk::Neverending
