#pragma once
// A piece of road: a flat strip, straight or curved, that starts at its object's origin and runs along its z axis.
// `longitudinal` goes from 0 at the start to 1 at the end, `trasversal` from -1 (left edge) to 1 (right).
#include <memory>
#include <vector>

#include "core/collections/IntrusiveList.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/scene/PerRun.h"

namespace engine {
class Mesh;
}

namespace Vosk::Tracks {

class TrackBranch;

enum class TokenType { Rect, Curve };

class Token : public Core::IntrusiveListNode<Token> {
public:
    using Vector3 = engine::Vector3;
    using Links = std::vector<engine::Ref<Token>>;

    TokenType type = TokenType::Rect;
    float lengthOrRadius = 10;  // radius of the centre line
    float width = 4;
    float arcAngle = 90;         // degrees
    float curveDir = 1;          // 1: to the left; -1: to the right
    Links prevLinks, nextLinks;  // a branch goes on with the first next one

    int UniqueId() const { return uniqueId_; }
    float Length() const;
    void SetLength(float length);  // an arc keeps its radius
    Vector3 Center() const;        // of a curve's circle
    Vector3 Normal() const;

    // Outside 0 to 1, the strip is continued in the same shape.
    void TokenToWorld(float longitudinal, float trasversal, Vector3& pos, Vector3& tang) const;
    // Projects the point onto the strip along `worldUp`.
    void WorldToToken(const Vector3& worldPos, const Vector3& worldUp, float& longitudinal, float& trasversal) const;
    void WorldToToken(const Vector3& worldPos, float& longitudinal, float& trasversal) const {
        WorldToToken(worldPos, Vector3::Up(), longitudinal, trasversal);
    }

    // Its index in a branch; only the branch sets it.
    bool IsTrackToken() const { return trackBranchIndex_ != -1; }
    Tracks::TrackBranch* TrackBranch() const { return trackBranch_; }
    int TrackBranchIndex() const { return trackBranchIndex_; }
    void LinkToTrack(Tracks::TrackBranch* trackBranch, int trackBranchIndex);
    void RemoveFromTrack() { LinkToTrack(nullptr, -1); }

    void OnMove();  // must be called when the object has moved, because its matrix is cached
    const engine::Bounds& GetWorldBounds() const { return bounds_; }  // flat, at height 0
    void RecalculateBounds();                                         // fits its box collider to the strip

    // In world coordinates. If `mesh` is nullptr, creates one.
    void CreateMesh(int numSegments, std::shared_ptr<engine::Mesh>& mesh, bool append);
    // Replaces the boxes below its object by a ground and two walls for each segment. `trasversalOffset` makes them
    // wider, and `depth` is their thickness.
    void CreateBoxColliders(int numSegments, float trasversalOffset, float wallsHeight, float depth);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Vector3 LocalPoint(float longitudinal, float trasversal) const;
    Vector3 WorldPoint(float longitudinal, float trasversal) const;
    engine::Bounds ComputeBounds(const engine::Matrix4& frame) const;

    static inline engine::PerRun<int> uniqueIdCounter;
    const int uniqueId_ = (*uniqueIdCounter)++;
    engine::Matrix4 matWorld_, matInvWorld_;
    engine::Bounds bounds_;
    Tracks::TrackBranch* trackBranch_ = nullptr;
    int trackBranchIndex_ = -1;
};

}  // namespace Vosk::Tracks

template <>
struct engine::EnumNames<Vosk::Tracks::TokenType> {
    using T = Vosk::Tracks::TokenType;
    static constexpr EnumName<T> names[] = {{"Rect", T::Rect}, {"Curve", T::Curve}};
};
