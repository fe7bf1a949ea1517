#pragma once
// A row of tokens with a position on the track: it begins at `startLength`, and is as long as its tokens times its
// scale. With the scale, parallel branches of different lengths end at the same track position.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Ref.h"

namespace Vosk::Tracks {

class Token;

class TrackBranch {
public:
    struct BranchToken {
        engine::Ref<Token> token;
        float startLength = 0;  // from the start of the branch, unscaled
    };

    float startLength = 0;
    int mask = -1;  // searches use only branches that share a bit with their mask

    TrackBranch() = default;
    TrackBranch(const TrackBranch&) = delete;  // its tokens point to it
    ~TrackBranch() { Clear(); }

    float Length() const { return length_; }  // unscaled
    float LengthScale() const { return lenScale_; }
    void SetLengthScale(float scale) { lenScale_ = scale; }
    float EndLength() const { return startLength + length_ * lenScale_; }
    int Count() const { return static_cast<int>(branchTokens_.size()); }
    Token* operator[](int tokenIndex) const;

    // Adding or removing a token keeps the track positions of the others.
    void PushBackToken(Token& token);
    void PushFrontToken(Token& token);
    Token* PopBackToken();
    Token* PopFrontToken();
    void PopFrontTokens(int count);
    void Clear();

    // A position between two tokens belongs to the first; one outside extends the nearest. The branch needs a token.
    Token* EvaluateAt(float offset, float trasversal, engine::Vector3& pos, engine::Vector3& tang) const;
    float GetTrackPosition(const Token& token, float longitudinal) const;
    int CompareTo(const TrackBranch& other) const {
        return (startLength > other.startLength) - (startLength < other.startLength);
    }

private:
    void Relink();

    float lenScale_ = 1, length_ = 0;
    std::vector<BranchToken> branchTokens_;
};

}  // namespace Vosk::Tracks
