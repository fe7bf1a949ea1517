#pragma once
// Owns one branch, on a child of the track's object, and links it to the branches before and after it. An authored
// one names its first and last token; a generated one names none, and is filled later.
#include <vector>

#include "engine/scene/Component.h"
#include "tracks/graph/TrackBranch.h"

namespace Vosk::Tracks {

class Track;

class BranchNode : public engine::Component {
public:
    using Links = std::vector<engine::Ref<BranchNode>>;

    engine::Ref<Token> startToken, endToken;

    int Mask() const { return branch_.mask; }
    void SetMask(int mask) { branch_.mask = mask; }
    Track* ParentTrack() const;
    TrackBranch& Branch() { return branch_; }
    const TrackBranch& Branch() const { return branch_; }
    float StartTrackPosition() const { return branch_.startLength; }
    float EndTrackPosition() const { return branch_.EndLength(); }
    bool NoThrough() const { return noThrough_; }  // its last token leads nowhere
    bool Loop() const { return loop_; }            // or back to its first

    // Dynamic: empty, and after the parent if there is one. Else: linked as its first and last token are.
    void Initialize(bool isDynamic = false, BranchNode* parent = nullptr);

    const Links& PrevLinks() const { return prevLinks_; }
    const Links& NextLinks() const { return nextLinks_; }
    void AddPrevLink(BranchNode* node) { prevLinks_.emplace_back(node); }
    void AddNextLink(BranchNode* node) { nextLinks_.emplace_back(node); }
    bool RemovePrevLink(const BranchNode* node) { return RemoveLink(prevLinks_, node); }  // the last takes its place
    bool RemoveNextLink(const BranchNode* node) { return RemoveLink(nextLinks_, node); }

    void OnCreate() override;
    void OnEnd() override;

private:
    static bool RemoveLink(Links& links, const BranchNode* node);

    TrackBranch branch_;
    bool noThrough_ = false, loop_ = false;
    Links prevLinks_, nextLinks_;
};

}  // namespace Vosk::Tracks
