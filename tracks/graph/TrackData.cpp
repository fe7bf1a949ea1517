#include "tracks/graph/TrackData.h"

#include "tracks/graph/Track.h"
#include "tracks/graph/TrackBranch.h"

namespace Vosk::Tracks {

DESCRIBE(TrackData) {
    FIELDS(track, branchesMask, alwaysUpdate, useRigidbodyPosition, anchor);
}

void TrackData::OnFrame() {
    if (alwaysUpdate) ForceUpdate();
}

engine::Vector3 TrackData::FollowedPoint() const {
    if (anchor) return anchor->Position();
    return Owner().Position();  // its rigid body has the same position
}

void TrackData::ForceUpdate() {
    const bool isStillThere = Token() && Token()->Owner().IsActive();  // otherwise its block has returned to the pool
    const TokensManager::Search search{.startToken = isStillThere ? Token() : nullptr, .branchMask = branchesMask};
    if (!TokensManager::Instance()->GetToken(FollowedPoint(), search, lastTokenHit_) || !Token()->IsTrackToken())
        return;
    trackBranch_ = Token()->TrackBranch();
    trackPos_ = trackBranch_->GetTrackPosition(*Token(), Longitudinal());
    if (!track) return;
    trackPos_ -= track->GetStartOffset();
    if (!(trackPos_ >= 0)) trackPos_ += track->Length();
    if (trackPos_ > track->Length()) trackPos_ -= track->Length();
}

void TrackData::ResetData() {
    trackBranch_ = nullptr;
    trackPos_ = 0;
    lastTokenHit_.Reset();
}

}  // namespace Vosk::Tracks
