#pragma once
// Base of both versions of blocks. A block is a reusable piece of an endless track: a tree of tokens from its pivot
// (the start) to its anchors (the ends), and objects that its configuration shows or hides.
//
// Anchors are numbered depth first, in the order of the tokens' links. Paths may join again, but only in an anchor's
// token.
#include <algorithm>
#include <memory>
#include <string_view>
#include <vector>

#include "core/pool/PoolCollection.h"
#include "tracks/endless/NeverendingBlockData.h"
#include "tracks/endless/NeverendingBlockObject.h"
#include "tracks/graph/BranchNode.h"
#include "tracks/graph/Token.h"
#include "tracks/graph/TokenIBL.h"
#include "tracks/graph/Track.h"

namespace Vosk::Neverending {

template <class Block, class Types>
class BlockBase : public Core::IntrusiveListNode<Block>, public Pool::IPoolCollectionObject<Block> {
public:
    using Token = Tracks::Token;
    using Vector3 = engine::Vector3;
    using Quaternion = engine::Quaternion;

    std::shared_ptr<typename Types::BlockData> data;  // set in the template, and shared by its copies
    engine::Ref<Token> firstToken;
    bool keepPivotRotation = true;    // MoveTo gives the rotation to the block, not to its first token
    bool keepAnchorRotation = false;  // anchors point where their tokens do; needed if the block turns the track

    // Set by the generator and its branches.
    int lastAnchorIndex = 0;  // the anchor of the previous block to which it is attached
    engine::Ref<Block> prevBlockInBranch;
    std::vector<engine::Ref<Block>> nextBlocksInBranch;  // by anchor

    static void Describe(auto& type) {
        type.Field("firstToken", &BlockBase::firstToken);
        type.Field("keepPivotRotation", &BlockBase::keepPivotRotation);
        type.Field("keepAnchorRotation", &BlockBase::keepAnchorRotation);
    }

    // ==== Position

    void MoveTo(const Vector3& position, const Quaternion& rotation) {
        this->Owner().SetPosition(position - rotation * pivot_.position);
        this->Owner().SetRotation(keepPivotRotation ? rotation : rotation * pivot_.rotation.Inverse());
    }
    void GetPivot(Vector3& p, Quaternion& r) const { ToWorld(pivot_, p, r); }
    void GetAnchor(int index, Vector3& p, Quaternion& r) const { ToWorld(anchors_.at(index).place, p, r); }
    Vector3 GetAnchorLocalPosition(int index) const { return anchors_.at(index).place.position; }
    Quaternion GetAnchorLocalRotation(int index) const { return anchors_.at(index).place.rotation; }
    Token* GetLastToken(int index) const { return Clamped(index).token; }
    int AnchorCount() const { return static_cast<int>(anchors_.size()); }

    float GetBeginTrackPosition() const { return beginTrackPosition_; }
    float GetEndTrackPosition(int index) const { return Clamped(index).endTrackPosition; }
    float GetMaxEndTrackPosition() const {
        return anchors_.empty() ? 0 : std::ranges::max(anchors_, {}, &Anchor::endTrackPosition).endTrackPosition;
    }

    // ==== On the track

    // Appends its tokens to the branch. At a fork or a join, the generator closes this branch and opens others.
    void AddToBranchInFront(auto& openBranch, auto& track) {
        generator_ = &track;
        beginTrackPosition_ = openBranch.node->EndTrackPosition();
        activeEnvironment_ = openBranch.currentEnvironment;
        FillBranchInFront(openBranch, track, *firstToken);
    }

    engine::Component* Generator() const { return generator_; }  // the last one that added this block

    // True if a branch still has one of its tokens, or a token of another block is linked to it.
    bool IsLinked() const {
        return !firstToken->prevLinks.empty() || firstToken->IsTrackToken() ||
               std::ranges::any_of(anchors_, [](const Anchor& anchor) {
                   return !anchor.token->nextLinks.empty() || anchor.token->IsTrackToken();
               });
    }

    // ==== Appearance

    int GetActiveConfigurationIndex() const { return activeConfiguration_; }  // -1: none
    const NeverendingBlockConf* GetActiveCofiguration() const {
        return activeConfiguration_ == -1 ? nullptr : &data->configurations.at(activeConfiguration_);
    }
    typename Types::EnvID GetActiveEnvironment() const { return activeEnvironment_; }

    bool ShouldShowObjectWithConfiguration(int confIndex, int prevBlockFlags, const NeverendingBlockObject& obj) const {
        return (data->configurations.at(confIndex).layersMask & Bit(obj.blockLayer)) && obj.Follows(prevBlockFlags);
    }
    virtual void SetupForConfiguration(int confIndex, int prevBlockFlags) {
        activeConfiguration_ = confIndex;
        addedLayersMask_ = removedLayersMask_ = 0;
        for (NeverendingBlockObject* object : objects_)
            object->Owner().SetActive(ShouldShowObjectWithConfiguration(confIndex, prevBlockFlags, *object));
    }
    virtual void HideAllConfigurations() { ShowAll(false); }
    virtual void ShowAllConfigurations() { ShowAll(true); }

    bool IsLayerVisible(int layerIndex) const {
        const int configured = activeConfiguration_ >= 0 ? GetActiveCofiguration()->layersMask : 0;
        return (configured | addedLayersMask_) & ~removedLayersMask_ & Bit(layerIndex);
    }
    virtual void ShowLayer(int layerIndex, int prevBlockFlags = 0) {
        if (IsLayerVisible(layerIndex)) return;
        for (NeverendingBlockObject* object : objects_)
            if (!object->Owner().IsActive())
                object->Owner().SetActive(object->blockLayer == layerIndex && object->Follows(prevBlockFlags));
        addedLayersMask_ |= Bit(layerIndex);
        removedLayersMask_ &= ~Bit(layerIndex);
    }
    virtual void HideLayer(int layerIndex) {
        if (!IsLayerVisible(layerIndex)) return;
        for (NeverendingBlockObject* object : objects_)
            if (object->Owner().IsActive() && object->blockLayer == layerIndex) object->Owner().SetActive(false);
        addedLayersMask_ &= ~Bit(layerIndex);
        removedLayersMask_ |= Bit(layerIndex);
    }
    bool IsLayerVisible(std::string_view layerName) const {
        const int index = data->GetLayerIndex(layerName);
        return index >= 0 && IsLayerVisible(index);
    }
    void ShowLayer(std::string_view layerName, int prevBlockFlags = 0) {
        ShowLayer(data->GetLayerIndex(layerName), prevBlockFlags);
    }
    void HideLayer(std::string_view layerName) { HideLayer(data->GetLayerIndex(layerName)); }

    virtual void ResetBlock() {
        activeConfiguration_ = -1;
        addedLayersMask_ = removedLayersMask_ = 0;
        ShowAll(false);
        prevBlockInBranch = nullptr;
        std::ranges::fill(nextBlocksInBranch, nullptr);
    }

    // ==== Creation and end

    void OnCreate() override {
        for (auto* object : this->Owner().template GetAllBelow<NeverendingBlockObject>(true))
            objects_.emplace_back(object);
        ShowAll(false);
    }
    void OnInstantiation() override {
        data = this->pool.Original()->data;
        pivot_ = PlaceOn(*firstToken, 0, true);
        ComputeAnchorPoints(*firstToken, 0);
        nextBlocksInBranch.resize(anchors_.size());
    }
    void OnFreed() override { ResetBlock(); }
    void OnEnd() override { this->pool.OnDestroyed(Self()); }

protected:
    struct Place {  // relative to the block
        Vector3 position;
        Quaternion rotation;
    };
    struct Anchor {
        Place place;
        engine::Ref<Token> token;
        float length = 0;  // of the path from the pivot
        float endTrackPosition = 0;
    };

    Block& Self() { return static_cast<Block&>(*this); }

    // Tells the token that its block has moved.
    static Token& Moved(Token& token) {
        token.OnMove();
        if (auto* probe = token.Get<Tracks::TokenIBL>()) probe->OnMove();
        return token;
    }

    engine::Ref<engine::Component> generator_;
    std::vector<Anchor> anchors_;
    float beginTrackPosition_ = 0;
    typename Types::EnvID activeEnvironment_{};

private:
    const Anchor& Clamped(int index) const { return anchors_.at(std::clamp(index, 0, AnchorCount() - 1)); }

    void ShowAll(bool shown) {
        for (NeverendingBlockObject* object : objects_)
            if (object) object->Owner().SetActive(shown);
    }

    void ToWorld(const Place& place, Vector3& p, Quaternion& r) const {
        p = this->Owner().ToWorld(place.position);
        r = this->Owner().Rotation() * place.rotation;
    }

    Place PlaceOn(Token& token, float longitudinal, bool withRotation) const {
        Vector3 position, tangent;
        Moved(token).TokenToWorld(longitudinal, 0, position, tangent);
        const Quaternion rotation = Quaternion::LookRotation(tangent) * this->Owner().Rotation().Inverse();
        return {this->Owner().ToLocal(position), withRotation ? rotation : Quaternion()};
    }

    void ComputeAnchorPoints(Token& token, float lengthBefore) {
        const float length = lengthBefore + token.Length();
        for (Token* next : token.nextLinks) ComputeAnchorPoints(*next, length);
        if (token.nextLinks.empty() && AnchorAt(token) == AnchorCount())
            anchors_.push_back({PlaceOn(token, 1, keepAnchorRotation), &token, length});
    }

    int AnchorAt(const Token& token) const {  // returns the number of anchors if there is none
        auto isThere = [&](const Anchor& anchor) { return anchor.token.Get() == &token; };
        return static_cast<int>(std::ranges::find_if(anchors_, isThere) - anchors_.begin());
    }

    int FirstAnchorAfter(const Token& token) const {
        return token.nextLinks.empty() ? AnchorAt(token) : FirstAnchorAfter(*token.nextLinks[0]);
    }

    void FillBranchInFront(auto& branch, auto& track, Token& start) {
        branch.BeginPushTokensInFront(Self(), FirstAnchorAfter(start));
        Token* token = &start;
        for (; token->nextLinks.size() == 1; token = token->nextLinks[0]) branch.PushTokenInFront(Moved(*token));
        const bool isJoin = token->nextLinks.empty() && token->prevLinks.size() > 1;
        const bool isOnThisBranch = !isJoin || branch.node->Branch().Count() == 0;
        if (isOnThisBranch && !token->IsTrackToken()) {
            branch.PushTokenInFront(Moved(*token));
            branch.EndPushTokensInFront();
            if (token->nextLinks.empty()) {
                anchors_[AnchorAt(*token)].endTrackPosition = branch.node->EndTrackPosition();
                return;
            }
            track.CloseBranch(branch);
            for (Token* exit : token->nextLinks)
                FillBranchInFront(track.OpenBranch(branch, Self(), FirstAnchorAfter(*exit)), track, *exit);
            return;
        }

        // Paths join here. The first to arrive opens the next branch; the others are linked to that.
        branch.EndPushTokensInFront();
        track.CloseBranch(branch);
        if (!token->IsTrackToken())
            return FillBranchInFront(track.OpenBranch(branch, Self(), AnchorAt(*token)), track, *token);
        Tracks::BranchNode* joined = branch.node->ParentTrack()->GetNodeFromBranch(token->TrackBranch());
        joined->AddPrevLink(branch.node);
        branch.node->AddNextLink(joined);
    }

    Place pivot_;
    int activeConfiguration_ = -1;
    int addedLayersMask_ = 0, removedLayersMask_ = 0;  // changes to the layers of the configuration
    std::vector<engine::Ref<NeverendingBlockObject>> objects_;
};

}  // namespace Vosk::Neverending
