#pragma once
// Knows where its object is on the track. Off the road, it keeps the last branch and position.
#include "engine/scene/Component.h"
#include "tracks/graph/TokensManager.h"

namespace Vosk::Tracks {

class Track;

class TrackData : public engine::Component {
public:
    engine::Ref<Track> track;  // nullptr: positions ignore its start offset, and don't wrap
    int branchesMask = -1;
    bool alwaysUpdate = true;
    bool useRigidbodyPosition = false;
    engine::Ref<engine::SceneObject> anchor;  // if set, followed instead of its own object

    bool IsOnToken() const { return lastTokenHit_.token; }
    bool IsOnTrack() const { return trackBranch_ != nullptr; }
    const Tracks::TrackBranch* TrackBranch() const { return trackBranch_; }  // only to compare: may be destroyed
    float TrackPosition() const { return trackPos_; }
    Tracks::Token* Token() const { return lastTokenHit_.token; }
    float Longitudinal() const { return lastTokenHit_.longitudinal; }
    float Trasversal() const { return lastTokenHit_.trasversal; }
    const engine::Vector3& TokenPosition() const { return lastTokenHit_.position; }
    const engine::Vector3& TokenTangent() const { return lastTokenHit_.tangent; }

    void ForceUpdate();
    void ResetData();

    void OnStart() override { ForceUpdate(); }
    void OnFrame() override;

private:
    engine::Vector3 FollowedPoint() const;

    const Tracks::TrackBranch* trackBranch_ = nullptr;
    float trackPos_ = 0;
    TokensManager::TokenHit lastTokenHit_;
};

}  // namespace Vosk::Tracks
