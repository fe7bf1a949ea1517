#include "tracks/graph/BranchNode.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "tracks/graph/Token.h"
#include "tracks/graph/Track.h"

namespace Vosk::Tracks {

DESCRIBE(BranchNode) {
    FIELDS(startToken, endToken);
    PROPERTIES(Mask);
}

Track* BranchNode::ParentTrack() const {
    return Owner().Parent() ? Owner().Parent()->Get<Track>() : nullptr;
}

void BranchNode::OnCreate() {
    if (!startToken && !endToken) return;
    for (Token* token = startToken;; token = token->nextLinks.empty() ? nullptr : token->nextLinks[0].Get()) {
        if (!token || token->IsTrackToken())
            return engine::Log::Error(Description() + ": its first token doesn't lead to its last");
        branch_.PushBackToken(*token);
        if (token == endToken.Get()) break;
    }
    noThrough_ = endToken->nextLinks.empty();
    loop_ = std::ranges::count(startToken->prevLinks, endToken) && std::ranges::count(endToken->nextLinks, startToken);
}

void BranchNode::OnEnd() {
    if (Track* track = ParentTrack()) track->RemoveBranch(*this);
    branch_.Clear();
}

void BranchNode::Initialize(bool isDynamic, BranchNode* parent) {
    prevLinks_.clear();
    nextLinks_.clear();
    if (!isDynamic) {
        if (branch_.Count() == 0) return;
        const Track* track = ParentTrack();
        for (Token* token : branch_[0]->prevLinks) AddPrevLink(track->GetNodeFromBranch(token->TrackBranch()));
        for (Token* token : branch_[branch_.Count() - 1]->nextLinks)
            AddNextLink(track->GetNodeFromBranch(token->TrackBranch()));
        return;
    }
    branch_.Clear();
    noThrough_ = loop_ = false;
    if (!parent) return;
    AddPrevLink(parent);
    parent->AddNextLink(this);
    branch_.startLength = parent->EndTrackPosition();
}

bool BranchNode::RemoveLink(Links& links, const BranchNode* node) {
    const auto found = std::ranges::find_if(links, [&](const BranchNode* link) { return link == node; });
    if (found == links.end()) return false;
    *found = links.back();
    links.pop_back();
    return true;
}

}  // namespace Vosk::Tracks
