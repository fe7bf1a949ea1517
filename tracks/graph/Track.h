#pragma once
// A graph of branches, which may fork and join, on the children of its object. Every point of it has a track position:
// its distance from the start.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace Vosk::Tracks {

class BranchNode;
class Token;
class TrackBranch;

class Track : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> startTransforms;  // of an authored track: each stands over a token

    // Dynamic: one empty branch, for a generator to fill. Else: links the authored branches and gives them their
    // places.
    void Build(bool isDynamic);
    void Clear();  // drops all branches; their objects stay
    BranchNode* CreateBranch(BranchNode* parent);
    void RemoveBranch(const BranchNode& node);

    float Length() const { return maxLength_; }
    void UpdateLength();
    float GetStartOffset(int index) const { return startOffsets_.at(index); }
    float GetStartOffset() const { return startOffsets_.empty() ? 0 : startOffsets_[0]; }
    TrackBranch* GetRootBranch(int index = 0) const;
    BranchNode* GetRootNode(int index = 0) const;
    BranchNode* GetNodeFromBranch(const TrackBranch* branch) const;  // none when it isn't of this track

    // The point so far from the start, which wraps around once. The search goes from `firstBranch` through branches
    // that share a bit with `mask`. None, and zeros, when it finds none.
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
