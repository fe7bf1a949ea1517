#pragma once
// A graph of branches, which may fork and join, on the children of its object. A track position is a point's distance
// from the start.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace Vosk::Tracks {

class BranchNode;
class Token;
class TrackBranch;

class Track : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> startTransforms;  // authored tracks: start points, each above a token

    // Dynamic: creates one empty branch for a generator to fill. Otherwise: links the authored branches and sets their
    // track positions.
    void Build(bool isDynamic);
    void Clear();  // removes all branches, but not their objects
    BranchNode* CreateBranch(BranchNode* parent);
    void RemoveBranch(const BranchNode& node);

    float Length() const { return maxLength_; }
    void UpdateLength();
    float GetStartOffset(int index) const { return startOffsets_.at(index); }
    float GetStartOffset() const { return startOffsets_.empty() ? 0 : startOffsets_[0]; }
    TrackBranch* GetRootBranch(int index = 0) const;
    BranchNode* GetRootNode(int index = 0) const;
    BranchNode* GetNodeFromBranch(const TrackBranch* branch) const;  // nullptr if it isn't part of this track

    // The point at this distance from the start, which may be one track length too high or too low. Searches from
    // `firstBranch` through branches that share a bit with `mask`. If it finds nothing, returns nullptr, and zeros in
    // `pos` and `tang`.
    Token* EvaluateAt(const TrackBranch& firstBranch, float trackPos, float trasversal, int mask, engine::Vector3& pos,
                      engine::Vector3& tang) const;

    void OnCreate() override;

private:
    void BuildAuthored();
    static void LayOut(BranchNode& root);

    std::vector<engine::Ref<BranchNode>> branchNodes_, rootNodes_;
    std::vector<float> startOffsets_;
    float maxLength_ = 0;
};

}  // namespace Vosk::Tracks
