#pragma once
// Knows the scene's enabled tokens, and finds those under a point: a first one by a cast against their boxes, unless
// the caller knows one, and from there along the links, nearest first.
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

    // Where a search begins, and what it takes.
    struct Search {
        Token* startToken = nullptr;
        const TrackBranch* trackBranch = nullptr;  // only tokens of this one
        int branchMask = -1;                       // only those of branches that share a bit with it, or of none
        Vector3 worldUp = Vector3::Up();
        bool exitAtFirstHit = false;
    };

    engine::LayerMask tokensMask;                          // of the tokens' boxes
    float longitudinalExt = 1e-5f, trasversalExt = 1e-5f;  // how far past ends and edges a point still counts

    static TokensManager* Instance() { return Get(); }
    const Core::IntrusiveList<Token>& Tokens() const { return tokens_; }
    void AddToken(Token& token) { tokens_.Add(&token); }
    void RemoveToken(Token& token) { tokens_.Remove(&token); }

    int GetTokens(const Vector3& worldPos, const Search& search, std::span<TokenHit> hits);  // how many it has filled
    int GetTokens(const Vector3& worldPos, std::span<TokenHit> hits) { return GetTokens(worldPos, {}, hits); }
    bool GetToken(const Vector3& worldPos, const Search& search, TokenHit& hitInfo);  // resets it when there is none
    bool GetToken(const Vector3& worldPos, TokenHit& hitInfo) { return GetToken(worldPos, {}, hitInfo); }

private:
    Token* FirstToken(const Vector3& worldPos, const Search& search) const;
    bool Test(Token& token, const Vector3& worldPos, const Search& search, TokenHit& hit) const;
    void Enqueue(Token* token);

    Core::IntrusiveList<Token> tokens_;
    std::vector<int> visitedTokens_;  // sorted; these two keep their memory from one search to the next
    std::vector<Token*> queue_;
};

}  // namespace Vosk::Tracks
