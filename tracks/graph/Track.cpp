#include "tracks/graph/Track.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "tracks/graph/BranchNode.h"
#include "tracks/graph/TokensManager.h"

namespace Vosk::Tracks {

DESCRIBE(Track) {
    FIELDS(startTransforms);
}

void Track::OnCreate() {
    for (engine::SceneObject* child : Owner().Children())
        if (BranchNode* node = child->IsActiveSelf() ? child->Get<BranchNode>() : nullptr)
            branchNodes_.emplace_back(node);
}

// --- Building

void Track::Build(bool isDynamic) {
    startOffsets_.clear();
    rootNodes_.clear();
    if (!isDynamic) return BuildAuthored();
    rootNodes_.emplace_back(CreateBranch(nullptr));
    maxLength_ = 0;
}

void Track::BuildAuthored() {
    std::vector<TokensManager::TokenHit> starts(startTransforms.size());
    for (size_t i = 0; i < starts.size(); ++i) {
        TokensManager::Instance()->GetToken(startTransforms[i]->Position(), starts[i]);
        BranchNode* node = starts[i].token ? GetNodeFromBranch(starts[i].token->TrackBranch()) : nullptr;
        if (!node) return engine::Log::Error(startTransforms[i]->Path() + " stands over no branch of its track");
        rootNodes_.emplace_back(node);
    }
    for (BranchNode* node : branchNodes_) node->Initialize();
    if (!rootNodes_.empty()) LayOut(*rootNodes_[0]);
    for (const TokensManager::TokenHit& start : starts)
        startOffsets_.push_back(start.token->TrackBranch()->GetTrackPosition(*start.token, start.longitudinal));
    UpdateLength();
}

// Depth first. After a fork, all branches are stretched to the length of the longest.
void Track::LayOut(BranchNode& root) {
    root.Branch().startLength = 0;
    std::vector<BranchNode*> stack{&root}, done{&root};
    while (!stack.empty()) {
        const BranchNode& node = *stack.back();
        stack.pop_back();
        float longest = 0;
        for (BranchNode* next : node.NextLinks())
            if (next) longest = std::max(longest, next->Branch().Length());
        for (BranchNode* next : node.NextLinks()) {
            if (!next || std::ranges::count(done, next)) continue;
            next->Branch().SetLengthScale(longest / next->Branch().Length());
            next->Branch().startLength = std::max(next->StartTrackPosition(), node.EndTrackPosition());
            done.push_back(next);
            stack.push_back(next);
        }
    }
}

BranchNode* Track::CreateBranch(BranchNode* parent) {
    auto* node = engine::World::Create("Branch", &Owner())->AddComponent<BranchNode>();
    node->Initialize(true, parent);
    branchNodes_.emplace_back(node);
    return node;
}

void Track::RemoveBranch(const BranchNode& node) {
    std::erase_if(branchNodes_, [&](const BranchNode* known) { return !known || known == &node; });
}

void Track::Clear() {
    branchNodes_.clear();
    rootNodes_.clear();
    startOffsets_.clear();
    maxLength_ = 0;
}

void Track::UpdateLength() {
    maxLength_ = 0;
    for (const BranchNode* node : branchNodes_) maxLength_ = std::max(maxLength_, node->EndTrackPosition());
}

// --- Getters

BranchNode* Track::GetRootNode(int index) const {
    return rootNodes_.at(index);
}

TrackBranch* Track::GetRootBranch(int index) const {
    return &rootNodes_.at(index)->Branch();
}

BranchNode* Track::GetNodeFromBranch(const TrackBranch* branch) const {
    for (BranchNode* node : branchNodes_)
        if (&node->Branch() == branch) return node;
    return nullptr;
}

Token* Track::EvaluateAt(const TrackBranch& firstBranch, float trackPos, float trasversal, int mask,
                         engine::Vector3& pos, engine::Vector3& tang) const {
    float at = trackPos + GetStartOffset();
    at += at > maxLength_ ? -maxLength_ : at < 0 ? maxLength_ : 0;

    std::vector<const TrackBranch*> stack{&firstBranch}, seen{&firstBranch};
    while (!stack.empty()) {
        const TrackBranch* branch = stack.back();
        stack.pop_back();
        if (branch->Count() > 0 && at >= branch->startLength && at <= branch->EndLength())
            return branch->EvaluateAt(at, trasversal, pos, tang);
        const BranchNode* node = GetNodeFromBranch(branch);
        if (!node) continue;
        for (const BranchNode::Links* links : {&node->PrevLinks(), &node->NextLinks()})
            for (const BranchNode* link : *links) {
                if (!link || !(link->Mask() & mask) || std::ranges::count(seen, &link->Branch())) continue;
                stack.push_back(&link->Branch());
                seen.push_back(&link->Branch());
            }
    }
    pos = tang = {};
    return nullptr;
}

}  // namespace Vosk::Tracks
