#include "tracks/graph/TokensManager.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "tracks/graph/TrackBranch.h"

namespace Vosk::Tracks {

DESCRIBE(TokensManager) {
    FIELDS(tokensMask, longitudinalExt, trasversalExt);
}

int TokensManager::GetTokens(const Vector3& worldPos, const Search& search, std::span<TokenHit> hits) {
    visitedTokens_.clear();
    queue_.clear();
    Enqueue(FirstToken(worldPos, search));
    const size_t most = search.exitAtFirstHit ? std::min<size_t>(1, hits.size()) : hits.size();
    size_t count = 0;
    for (size_t next = 0; next < queue_.size() && count < most; ++next) {
        Token& token = *queue_[next];
        count += Test(token, worldPos, search, hits[count]);
        for (Token* link : token.nextLinks) Enqueue(link);
        for (Token* link : token.prevLinks) Enqueue(link);
    }
    return static_cast<int>(count);
}

bool TokensManager::GetToken(const Vector3& worldPos, const Search& search, TokenHit& hitInfo) {
    hitInfo.Reset();
    return GetTokens(worldPos, search, {&hitInfo, 1}) > 0;
}

Token* TokensManager::FirstToken(const Vector3& worldPos, const Search& search) const {
    constexpr float kRadius = 0.01f, kStartDistance = 2, kReach = 200;
    if (search.startToken) return search.startToken;
    if (search.trackBranch) return search.trackBranch->Count() > 0 ? (*search.trackBranch)[0] : nullptr;
    for (const Vector3& direction : {-search.worldUp, search.worldUp}) {
        const engine::Ray ray{worldPos - direction * kStartDistance, direction.Normalized()};
        for (const engine::RayHit& hit : engine::Physics::SphereCastAll(ray, kRadius, kReach, tokensMask))
            if (Token* token = hit.collider->Get<Token>()) return token;
    }
    return nullptr;
}

bool TokensManager::Test(Token& token, const Vector3& worldPos, const Search& search, TokenHit& hit) const {
    const TrackBranch* branch = token.TrackBranch();
    if ((search.trackBranch && branch != search.trackBranch) || (branch && !(branch->mask & search.branchMask)))
        return false;
    float along, across;
    token.WorldToToken(worldPos, search.worldUp, along, across);
    if (!(along >= -longitudinalExt && along <= 1 + longitudinalExt && std::abs(across) <= 1 + trasversalExt))
        return false;
    hit = {.token = &token, .longitudinal = along, .trasversal = across};
    token.TokenToWorld(along, across, hit.position, hit.tangent);
    return true;
}

void TokensManager::Enqueue(Token* token) {
    if (!token) return;
    const auto place = std::ranges::lower_bound(visitedTokens_, token->UniqueId());
    if (place != visitedTokens_.end() && *place == token->UniqueId()) return;
    visitedTokens_.insert(place, token->UniqueId());
    queue_.push_back(token);
}

}  // namespace Vosk::Tracks
