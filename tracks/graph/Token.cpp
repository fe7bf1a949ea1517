#include "tracks/graph/Token.h"

#include <algorithm>
#include <cmath>

#include "core/math/Matrix4x4Extensions.h"
#include "engine/draw/Mesh.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "tracks/graph/TokensManager.h"

namespace Vosk::Tracks {

using engine::kDegToRad;
using engine::Vector3;
using Matrices = Math::Matrix4x4Extensions;

DESCRIBE(Token) {
    type.Field("type", &Self::type);
    FIELDS(lengthOrRadius, width, arcAngle, curveDir, prevLinks, nextLinks);
    type.Needs<engine::BoxCollider>();
}

void Token::OnCreate() {
    OnMove();
    RecalculateBounds();
}

void Token::OnEnable() {
    if (TokensManager* manager = TokensManager::Instance()) manager->AddToken(*this);
}

void Token::OnDisable() {
    if (TokensManager* manager = TokensManager::Instance()) manager->RemoveToken(*this);
}

void Token::LinkToTrack(Tracks::TrackBranch* trackBranch, int trackBranchIndex) {
    trackBranch_ = trackBranch;
    trackBranchIndex_ = trackBranchIndex;
}

// --- Shape

float Token::Length() const {
    return type == TokenType::Rect ? lengthOrRadius : arcAngle * kDegToRad * lengthOrRadius;
}

void Token::SetLength(float length) {
    if (type == TokenType::Rect)
        lengthOrRadius = length;
    else
        arcAngle = length / (lengthOrRadius * kDegToRad);
}

Vector3 Token::Center() const {
    return matWorld_.Translation() - Matrices::GetXAxis(matWorld_) * (lengthOrRadius * curveDir);
}

Vector3 Token::Normal() const {
    return Matrices::GetYAxis(matWorld_);
}

Vector3 Token::LocalPoint(float longitudinal, float trasversal) const {
    const float across = width * trasversal / 2;
    if (type == TokenType::Rect) return {across, 0, lengthOrRadius * longitudinal};
    const float angle = arcAngle * longitudinal * kDegToRad, fromCenter = curveDir * lengthOrRadius + across;
    return {fromCenter * std::cos(angle) - curveDir * lengthOrRadius, 0, curveDir * fromCenter * std::sin(angle)};
}

Vector3 Token::WorldPoint(float longitudinal, float trasversal) const {
    return matWorld_.Point(LocalPoint(longitudinal, trasversal));
}

void Token::TokenToWorld(float longitudinal, float trasversal, Vector3& pos, Vector3& tang) const {
    const float angle = type == TokenType::Rect ? 0 : arcAngle * longitudinal * kDegToRad;
    pos = WorldPoint(longitudinal, trasversal);
    tang = matWorld_.Direction({-curveDir * std::sin(angle), 0, std::cos(angle)});
}

void Token::WorldToToken(const Vector3& worldPos, const Vector3& worldUp, float& longitudinal,
                         float& trasversal) const {
    const Vector3 fromOrigin = worldPos - matWorld_.Translation();
    const Vector3 local =
        matInvWorld_.Direction(fromOrigin - worldUp * (Dot(fromOrigin, Normal()) / Dot(worldUp, Normal())));
    if (type == TokenType::Rect) {
        longitudinal = local.z / lengthOrRadius;
        trasversal = 2 * local.x / width;
        return;
    }
    const float towardsStart = lengthOrRadius + curveDir * local.x;  // from the centre; up to half a turn either way
    longitudinal = std::atan2(local.z, towardsStart) / (arcAngle * kDegToRad);
    trasversal = 2 * curveDir * (std::hypot(towardsStart, local.z) - lengthOrRadius) / width;
}

// --- Bounds

void Token::OnMove() {
    matWorld_ = Owner().WorldMatrix();
    matInvWorld_ = Matrices::GetFastInverse(matWorld_);
    bounds_ = ComputeBounds(matWorld_);
}

void Token::RecalculateBounds() {
    const engine::Bounds local = ComputeBounds({});
    auto* box = Get<engine::BoxCollider>();
    box->SetCenter(local.center);
    box->SetSize(local.Size());
}

// The farthest points of a curve are at its ends, and where it is parallel to an axis of the frame.
engine::Bounds Token::ComputeBounds(const engine::Matrix4& frame) const {
    const Vector3 start = frame.Translation(), ahead = Matrices::GetZAxis(frame);
    engine::Bounds bounds{{start.x, 0, start.z}, {}};
    auto include = [&](float longitudinal) {
        for (float edge : {-1.0f, 1.0f}) {
            const Vector3 point = frame.Point(LocalPoint(longitudinal, edge));
            bounds.Include(Vector3{point.x, 0, point.z});
        }
    };
    include(0);
    include(1);
    if (type == TokenType::Curve) {
        const float heading = std::atan2(ahead.x, ahead.z) * engine::kRadToDeg;
        const float first = std::fmod(curveDir * heading + 360, 90.0f);
        for (int quarter = 0; quarter < 4; ++quarter) include(engine::Clamp01((first + 90 * quarter) / arcAngle));
    }
    return bounds;
}

// --- Meshes and colliders

void Token::CreateMesh(int numSegments, std::shared_ptr<engine::Mesh>& mesh, bool append) {
    OnMove();
    if (!mesh) mesh = std::make_shared<engine::Mesh>();
    if (!append) {
        mesh->positions.clear();
        mesh->subMeshes.clear();
    }
    if (mesh->subMeshes.empty()) mesh->subMeshes.emplace_back();
    for (int i = 0; i <= numSegments; ++i) {
        const auto k = static_cast<uint32_t>(mesh->positions.size());
        const float along = static_cast<float>(i) / std::max(numSegments, 1);
        mesh->positions.insert(mesh->positions.end(), {WorldPoint(along, -1), WorldPoint(along, 1)});
        if (i < numSegments) mesh->subMeshes[0].insert(mesh->subMeshes[0].end(), {k, k + 3, k + 1, k + 3, k, k + 2});
    }
    mesh->MakeNormals();
    mesh->Changed();
}

static void AddBox(engine::SceneObject& parent, const char* name, const Vector3& position, const Vector3& direction,
                   const Vector3& size) {
    engine::SceneObject* object = engine::World::Create(name, &parent);
    object->SetPosition(position);
    object->SetRotation(engine::Quaternion::FromTo(Vector3::Forward(), direction));
    object->AddComponent<engine::BoxCollider>()->SetSize(size);
}

void Token::CreateBoxColliders(int numSegments, float trasversalOffset, float wallsHeight, float depth) {
    constexpr float kOverlap = 0.2f;
    if (numSegments < 1) return;
    const auto found = Owner().GetAllBelow<engine::BoxCollider>();
    for (const auto& box : std::vector<engine::Ref<engine::BoxCollider>>(found.begin(), found.end()))
        if (box && &box->Owner() != &Owner()) box->Owner().DestroyNow();

    const float edge = 1 + trasversalOffset;
    const Vector3 up = Vector3::Up();
    for (int i = 0; i < numSegments; ++i) {
        const float from = static_cast<float>(i) / numSegments, to = static_cast<float>(i + 1) / numSegments;
        const Vector3 left0 = WorldPoint(from, -edge), left1 = WorldPoint(to, -edge);
        const Vector3 right0 = WorldPoint(from, edge), right1 = WorldPoint(to, edge);
        const Vector3 left = left1 - left0, right = right1 - right0, across = right0 - left0;
        const Vector3 outwards = across.Normalized() * depth;
        AddBox(Owner(), "Ground", (left0 + left1 + right0 + right1) / 4 - up * (depth / 2), left,
               {across.Length(), depth, std::max(left.Length(), right.Length()) + kOverlap});
        AddBox(Owner(), "WallLeft", (left0 + left1 + up * wallsHeight - outwards) / 2, left,
               {depth, wallsHeight, left.Length() + kOverlap});
        AddBox(Owner(), "WallRight", (right0 + right1 + up * wallsHeight + outwards) / 2, right,
               {depth, wallsHeight, right.Length() + kOverlap});
    }
}

}  // namespace Vosk::Tracks
