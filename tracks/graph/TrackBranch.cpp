#include "tracks/graph/TrackBranch.h"

#include <algorithm>

#include "tracks/graph/Token.h"

namespace Vosk::Tracks {

Token* TrackBranch::operator[](int tokenIndex) const {
    return branchTokens_.at(tokenIndex).token;
}

void TrackBranch::PushBackToken(Token& token) {
    token.LinkToTrack(this, Count());
    branchTokens_.push_back({&token, length_});
    length_ += token.Length();
}

void TrackBranch::PushFrontToken(Token& token) {
    branchTokens_.insert(branchTokens_.begin(), {&token, 0});
    startLength -= token.Length();
    Relink();
}

Token* TrackBranch::PopBackToken() {
    Token* token = (*this)[Count() - 1];
    token->RemoveFromTrack();
    length_ = branchTokens_.back().startLength;
    branchTokens_.pop_back();
    return token;
}

Token* TrackBranch::PopFrontToken() {
    Token* token = (*this)[0];
    PopFrontTokens(1);
    return token;
}

void TrackBranch::PopFrontTokens(int count) {
    count = std::clamp(count, 0, Count());
    for (int i = 0; i < count; ++i) branchTokens_[i].token->RemoveFromTrack();
    startLength += count < Count() ? branchTokens_[count].startLength : length_;
    branchTokens_.erase(branchTokens_.begin(), branchTokens_.begin() + count);
    Relink();
}

void TrackBranch::Clear() {
    for (const BranchToken& entry : branchTokens_)
        if (entry.token) entry.token->RemoveFromTrack();
    branchTokens_.clear();
    length_ = 0;
}

// Renumbers and measures all tokens again, so that rounding errors don't add up on an endless track.
void TrackBranch::Relink() {
    length_ = 0;
    for (int i = 0; i < Count(); ++i) {
        branchTokens_[i].token->LinkToTrack(this, i);
        branchTokens_[i].startLength = length_;
        length_ += branchTokens_[i].token->Length();
    }
}

Token* TrackBranch::EvaluateAt(float offset, float trasversal, engine::Vector3& pos, engine::Vector3& tang) const {
    const float local = (offset - startLength) / lenScale_;
    const auto after = std::ranges::lower_bound(branchTokens_, local, {}, &BranchToken::startLength);
    const BranchToken& entry = branchTokens_.at(std::max<ptrdiff_t>(after - branchTokens_.begin() - 1, 0));
    entry.token->TokenToWorld((local - entry.startLength) / entry.token->Length(), trasversal, pos, tang);
    return entry.token;
}

float TrackBranch::GetTrackPosition(const Token& token, float longitudinal) const {
    return startLength +
           lenScale_ * (branchTokens_.at(token.TrackBranchIndex()).startLength + token.Length() * longitudinal);
}

}  // namespace Vosk::Tracks
