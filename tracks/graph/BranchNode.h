#pragma once
// Owns a branch, and links it to the branches before and after it. It is on a child of the track's object. An authored
// node has a first and a last token; a generated one has neither, and is filled later.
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
    bool NoThrough() const { return noThrough_; }  // its last token has no next one
    bool Loop() const { return loop_; }            // its last token leads back to its first

    // Dynamic: an empty branch, linked to the parent, if any. Otherwise: linked as its first and last token are.
    void Initialize(bool isDynamic = false, BranchNode* parent = nullptr);

    const Links& PrevLinks() const { return prevLinks_; }
    const Links& NextLinks() const { return nextLinks_; }
    void AddPrevLink(BranchNode* node) { prevLinks_.emplace_back(node); }
    void AddNextLink(BranchNode* node) { nextLinks_.emplace_back(node); }
    bool RemovePrevLink(const BranchNode* node) { return RemoveLink(prevLinks_, node); }  // moves the last link there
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
