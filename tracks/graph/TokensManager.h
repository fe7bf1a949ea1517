#pragma once
// Knows the scene's enabled tokens, and finds those under a point. It finds the first one by a sphere cast against
// their boxes, unless the caller gives one, and from there follows the links, nearest first.
#include <span>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Layers.h"
#include "tracks/graph/Token.h"

namespace Vosk::Tracks {

class TokensManager : public Manager<TokensManager> {
public:
    using Vector3 = engine::Vector3;

    struct TokenHit {
        engine::Ref<Token> token;
        Vector3 position, tangent;
        float longitudinal = 0, trasversal = 0;

        void Reset() { *this = {}; }
    };

    // Where a search begins, and which tokens it finds.
    struct Search {
        Token* startToken = nullptr;
        const TrackBranch* trackBranch = nullptr;  // if set, only tokens of this branch
        int branchMask = -1;                       // only tokens whose branch shares a bit with it, or without branch
        Vector3 worldUp = Vector3::Up();
        bool exitAtFirstHit = false;
    };

    engine::LayerMask tokensMask;                          // layers of the tokens' boxes
    float longitudinalExt = 1e-5f, trasversalExt = 1e-5f;  // how far outside the strip a point still counts

    static TokensManager* Instance() { return Get(); }
    const Core::IntrusiveList<Token>& Tokens() const { return tokens_; }
    void AddToken(Token& token) { tokens_.Add(&token); }
    void RemoveToken(Token& token) { tokens_.Remove(&token); }

    int GetTokens(const Vector3& worldPos, const Search& search, std::span<TokenHit> hits);  // returns their number
    int GetTokens(const Vector3& worldPos, std::span<TokenHit> hits) { return GetTokens(worldPos, {}, hits); }
    bool GetToken(const Vector3& worldPos, const Search& search, TokenHit& hitInfo);  // if none, resets `hitInfo`
    bool GetToken(const Vector3& worldPos, TokenHit& hitInfo) { return GetToken(worldPos, {}, hitInfo); }

private:
    Token* FirstToken(const Vector3& worldPos, const Search& search) const;
    bool Test(Token& token, const Vector3& worldPos, const Search& search, TokenHit& hit) const;
    void Enqueue(Token* token);

    Core::IntrusiveList<Token> tokens_;
    std::vector<int> visitedTokens_;  // sorted; members only to keep their memory between searches
    std::vector<Token*> queue_;
};

}  // namespace Vosk::Tracks
