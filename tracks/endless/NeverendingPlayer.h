#pragma once
// Connects a player to the track's generator, and knows his branch and block. The player's object needs a TrackData,
// whose track is on the generator's object. A game derives from this class, and returns the difficulty.
#include <memory>

#include "core/Signal.h"
#include "engine/base/EnumNames.h"
#include "tracks/endless/NeverendingBlock.h"
#include "tracks/graph/TrackData.h"

namespace Vosk::Neverending {

template <class Generator, class Block, class Types>
class PlayerBase : public engine::Component {
public:
    using Branch = typename Types::BranchData;

    // The handlers' argument is the player's object.
    Core::Signal onBranchChanged = Core::Signal::Create<engine::SceneObject*>();
    Core::Signal onBlockChanged = Core::Signal::Create<engine::SceneObject*>();

    static void Describe(auto& type) {
        type.Field("onBranchChanged", &PlayerBase::onBranchChanged)
            .Field("onBlockChanged", &PlayerBase::onBlockChanged);
    }

    virtual int GetDifficulty() const = 0;  // decides which blocks are chosen
    float GetTrackPosition() const { return trackData_->TrackPosition(); }
    Branch* GetPreviousBranch() const { return prevBranch_.get(); }
    Branch* GetActiveBranch() const { return activeBranch_.get(); }
    Block* GetPreviousBlock() const { return prevBlock_; }
    Block* GetActiveBlock() const { return activeBlock_; }

    void OnCreate() override {
        trackData_ = Get<Tracks::TrackData>();
        generator_ = engine::Ref<Generator>(trackData_->track->template Get<Generator>());
        generator_->player = this;
    }

protected:
    void UpdateTrackData() {
        trackData_->ForceUpdate();
        if (!trackData_->IsOnTrack() || !trackData_->IsOnToken() || !trackData_->Token()->IsTrackToken()) return;
        prevBranch_ = activeBranch_;
        activeBranch_ =
            generator_->GetBranchDataFromNode(trackData_->track->GetNodeFromBranch(trackData_->TrackBranch()));
        if (activeBranch_ != prevBranch_) onBranchChanged.Invoke(&Owner());
        if (!activeBranch_) return;
        prevBlock_ = activeBlock_;
        activeBlock_ = activeBranch_->GetBlockFromToken(*trackData_->Token());
        if (activeBlock_.Get() != prevBlock_.Get()) AnnounceBlock();
    }
    virtual void AnnounceBlock() { onBlockChanged.Invoke(&Owner()); }

    void Forget() {
        if (trackData_) trackData_->ResetData();
        prevBranch_ = activeBranch_ = nullptr;
        prevBlock_ = activeBlock_ = nullptr;
    }

private:
    engine::Ref<Tracks::TrackData> trackData_;
    engine::Ref<Generator> generator_;
    std::shared_ptr<Branch> prevBranch_, activeBranch_;
    engine::Ref<Block> prevBlock_, activeBlock_;
};

template <class Types>
class NeverendingTrack;

template <class Types>
class NeverendingPlayer : public PlayerBase<NeverendingTrack<Types>, NeverendingBlock<Types>, Types> {
public:
    void OnLateFrame() override { this->UpdateTrackData(); }
};

}  // namespace Vosk::Neverending

namespace Vosk::Neverending2 {

template <class Types>
class NeverendingTrack2;

enum class UpdateEvent { None, PerFrame, PerFrameLate, PerFixedStep };

template <class Types>
class NeverendingPlayer2 : public Neverending::PlayerBase<NeverendingTrack2<Types>, NeverendingBlock2<Types>, Types> {
    using Base = Neverending::PlayerBase<NeverendingTrack2<Types>, NeverendingBlock2<Types>, Types>;

public:
    UpdateEvent updateEvent = UpdateEvent::PerFrameLate;

    static void Describe(auto& type) {
        Base::Describe(type);
        type.Field("updateEvent", &NeverendingPlayer2::updateEvent);
    }

    void ForceUpdateTrackData() { this->UpdateTrackData(); }

    void OnFrame() override { UpdateOn(UpdateEvent::PerFrame); }
    void OnLateFrame() override { UpdateOn(UpdateEvent::PerFrameLate); }
    void OnFixedStep() override { UpdateOn(UpdateEvent::PerFixedStep); }
    void OnDisable() override { this->Forget(); }

private:
    void UpdateOn(UpdateEvent event) {
        if (updateEvent == event) this->UpdateTrackData();
    }
    void AnnounceBlock() override {
        this->Owner().Send("OnBlockChanged");
        Base::AnnounceBlock();
    }
};

}  // namespace Vosk::Neverending2

template <>
struct engine::EnumNames<Vosk::Neverending2::UpdateEvent> {
    using T = Vosk::Neverending2::UpdateEvent;
    static constexpr EnumName<T> names[] = {{"None", T::None},
                                            {"PerFrame", T::PerFrame},
                                            {"PerFrameLate", T::PerFrameLate},
                                            {"PerFixedStep", T::PerFixedStep}};
};
