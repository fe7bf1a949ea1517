#pragma once
// The two versions of blocks; see BlockBase.h.
#include "tracks/endless/BlockBase.h"

namespace Vosk::Neverending {

template <class Types>
class NeverendingBlock : public BlockBase<NeverendingBlock<Types>, Types> {
public:
    // Inserts the tokens of the path to this anchor before the branch's first token.
    void AddToBranchInBack(auto& openBranch, auto& track, int anchorIndex) {
        this->generator_ = &track;
        this->activeEnvironment_ = openBranch.currentEnvironment;
        this->anchors_.at(anchorIndex).endTrackPosition = openBranch.node->StartTrackPosition();
        openBranch.BeginPushTokensInBack(*this, anchorIndex);
        for (Tracks::Token* token = this->GetLastToken(anchorIndex); token;
             token = token->prevLinks.empty() ? nullptr : token->prevLinks[0].Get())
            openBranch.PushTokenInBack(this->Moved(*token));
        this->beginTrackPosition_ = openBranch.node->StartTrackPosition();
        openBranch.EndPushTokensInBack();
    }
};

}  // namespace Vosk::Neverending

namespace Vosk::Neverending2 {

template <class Types>
class NeverendingBlock2 : public Neverending::BlockBase<NeverendingBlock2<Types>, Types> {
    using Base = Neverending::BlockBase<NeverendingBlock2, Types>;
    using Anchor = typename Base::Anchor;

public:
    int setIndex = 0;  // index of its set in the generator

    bool HasBranch() const { return this->AnchorCount() > 1; }
    float GetLength(int index) const { return this->anchors_.at(index).length; }  // from the pivot to this anchor
    float GetMinLength() const {
        return this->anchors_.empty() ? 0 : std::ranges::min(this->anchors_, {}, &Anchor::length).length;
    }
    float GetMaxLength() const {
        return this->anchors_.empty() ? 0 : std::ranges::max(this->anchors_, {}, &Anchor::length).length;
    }

    void OnInstantiation() override {
        Base::OnInstantiation();
        setIndex = this->pool.Original()->setIndex;
    }
};

}  // namespace Vosk::Neverending2
